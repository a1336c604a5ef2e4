/*
 * Joins the display samples into one list, in the order buttons, figures, rows, charts and pieces.
 */
import type { GalleryEntry } from '../gallery-entry';
import { buttons } from './display/buttons';
import { charts } from './display/charts';
import { figures } from './display/figures';
import { pieces } from './display/pieces';
import { rows } from './display/rows';

export const entries: GalleryEntry[] = [...buttons, ...figures, ...rows, ...charts, ...pieces];
