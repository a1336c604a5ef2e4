/** What the service knows this visit by: it exists before anybody signs in, and visitors encipher fields too. */
export interface Visit {
  /** The identity value that every POST carries. */
  qfid: string;
  /** The key for single fields. */
  key: string;
}

let visit: Visit | null = null;

export const heldVisit = (): Visit | null => visit;
export const setVisit = (qfid: string, key: string): Visit => (visit = { qfid, key });
export const clearQFID = (): void => void (visit = null);
