import type { GalleryEntry } from '../gallery-entry';

export const entries: GalleryEntry[] = [];
