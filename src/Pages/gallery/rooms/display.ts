import type { GalleryEntry } from '../gallery-entry';
import { charts } from './display/charts';
import { figures } from './display/figures';
import { pieces } from './display/pieces';

export const entries: GalleryEntry[] = [...figures, ...charts, ...pieces];
