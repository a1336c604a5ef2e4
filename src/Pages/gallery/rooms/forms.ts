/*
 * Joins the form samples into one list: fields, pickers, codes and toggles, in that order.
 */
import type { GalleryEntry } from '../gallery-entry';
import { codes } from './forms/codes';
import { fields } from './forms/fields';
import { pickers } from './forms/pickers';
import { toggles } from './forms/toggles';

export const entries: GalleryEntry[] = [...fields, ...pickers, ...codes, ...toggles];
