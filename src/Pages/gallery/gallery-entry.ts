import type { Type } from '@angular/core';

/** A piece of the kit. Its small demo component shows all of its states. */
export interface GalleryEntry {
  name: string;
  component: Type<unknown>;
}
