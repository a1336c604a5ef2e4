/*
 * Maps the room names used in the gallery's address to imports, so opening one room doesn't load
 * the others. The order here is the order of the links, and each module must export entries.
 */
import type { GalleryEntry } from './gallery-entry';

/** Each room of the kit lists its own pieces. */
export const rooms: Record<string, () => Promise<{ entries: GalleryEntry[] }>> = {
  accounts: () => import('./rooms/accounts'),
  calculators: () => import('./rooms/calculators'),
  cards: () => import('./rooms/cards'),
  directives: () => import('./rooms/directives'),
  display: () => import('./rooms/display'),
  experts: () => import('./rooms/experts'),
  forms: () => import('./rooms/forms'),
  native: () => import('./rooms/native'),
  outside: () => import('./rooms/outside'),
  overlay: () => import('./rooms/overlay'),
  premium: () => import('./rooms/premium'),
};
