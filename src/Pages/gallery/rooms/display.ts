import type { GalleryEntry } from '../gallery-entry';
import { charts } from './display/charts';
import { figures } from './display/figures';

export const entries: GalleryEntry[] = [...figures, ...charts];
