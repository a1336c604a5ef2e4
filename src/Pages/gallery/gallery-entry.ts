import type { Type } from '@angular/core';

/** One piece of the kit, shown in all its states by a small component of its own. */
export interface GalleryEntry {
  name: string;
  component: Type<unknown>;
}
