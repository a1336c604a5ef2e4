import { shiftMonths } from '../../contract/days.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { balance, knownDays } from '../figures/balances.ts';
import { dayOf, spent } from '../figures/spending.ts';
import { paymentsToLender } from '../money/payments.ts';
import type { Account } from '../records/money-records.ts';
import type { Member } from '../state.ts';

/**
 * Whether all that was owed on a card two months ago has been paid since. What it owes now is from purchases that may
 * not have been due yet: a month passes until the statement closes, and nearly another until it has to be paid. That
 * goes on for as long as the card is used, so no plan can end it.
 */
export function isOnlyInUse(member: Member, card: Account, day = dayFromNow(0)): boolean {
  const before = shiftMonths(day, -2);
  const [known = day] = knownDays(member, card);
  if (card.Key !== 'credit-card' || known > before) return false;
  const paid = paymentsToLender(member, card).filter((payment) => dayOf(payment) > before && dayOf(payment) <= day);
  return sum(paid, spent) >= balance(member, card, before);
}

/** Whether the member pays a card in full each month: they have told us, or their payments say so. */
export const isPaidInFull = (member: Member, card: Account, day?: string): boolean =>
  card.tradeLineUserData.payInFull ?? isOnlyInUse(member, card, day);

/** Whether the member hasn't said yet if they pay a card in full each month. The credit report doesn't tell. */
export const mayBePaidInFull = ({ Key, tradeLineUserData }: Account): boolean =>
  Key === 'credit-card' && tradeLineUserData.payInFull === undefined;
