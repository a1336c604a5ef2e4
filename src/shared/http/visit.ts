import { signal } from '@angular/core';

/**
 * What identifies this visit to the service. It exists before anybody signs in, because visitors encrypt fields too.
 */
export interface Visit {
  /** The identity value that every POST carries. */
  qfid: string;
  /** The key for encrypting single fields. */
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
