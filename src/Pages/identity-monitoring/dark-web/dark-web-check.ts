/** How long a member waits for the first search. */
const patience = 15_000;

export type CheckOutcome = 'found' | 'not-found' | 'timeout' | 'again';

/** What the newest data says about an item that was added at `started`; "again" while it says nothing yet. */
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

/** "in 1,204 data breaches"; without a known count only "in data breaches". */
export function breachesText(count: number): string {
  const noun = count === 1 ? 'data breach' : 'data breaches';
  return count ? `${count.toLocaleString('en-US')} ${noun}` : noun;
}
