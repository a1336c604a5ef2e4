import type { GalleryEntry } from '../gallery-entry';
import { tips } from './directives/tips';

export const entries: GalleryEntry[] = [...tips];
