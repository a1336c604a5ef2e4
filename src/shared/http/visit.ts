import { signal } from '@angular/core';

/** What the service knows this visit by: it exists before anybody signs in, and visitors encipher fields too. */
export interface Visit {
  /** The identity value that every POST carries. */
  qfid: string;
  /** The key for single fields. */
  key: string;
}

const visit = signal<Visit | null>(null);

export const heldVisit = (): Visit | null => visit();
export function setVisit(qfid: string, key: string): Visit {
  const found = { qfid, key };
  visit.set(found);
  return found;
}
export const clearQFID = (): void => visit.set(null);
