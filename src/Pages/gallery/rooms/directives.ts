/*
 * Joins the directive samples into one list: tips first, then gestures, then attributes.
 */
import type { GalleryEntry } from '../gallery-entry';
import { attributes } from './directives/attributes';
import { gestures } from './directives/gestures';
import { tips } from './directives/tips';

export const entries: GalleryEntry[] = [...tips, ...gestures, ...attributes];
