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
  const new_visit = { qfid, key };
  visit.set(new_visit);
  return new_visit;
}
export const clearQFID = (): void => visit.set(null);
