/** Milliseconds after which we stop waiting for the first search. */
export const patience = 15_000;

export type CheckOutcome = 'found' | 'not-found' | 'timeout' | 'again';

/**
 * What the latest data says about an item that was added at `started`. "again" means that the search isn't finished.
 */
export function checkOutcome(
  exposed: boolean,
  processed: number | null,
  started: number | null,
  now: number,
): CheckOutcome {
  if (exposed) return 'found';
  if (started !== null && processed !== null && processed > started) return 'not-found';
  return started === null || now - started > patience ? 'timeout' : 'again';
}

/** "1,204 data breaches", or just "data breaches" if the number is unknown. */
export function breachesText(count: number): string {
  const noun = count === 1 ? 'data breach' : 'data breaches';
  return count ? `${count.toLocaleString('en-US')} ${noun}` : noun;
}
