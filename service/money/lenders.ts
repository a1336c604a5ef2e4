import { isRevolving } from '../../contract/account.ts';
import { shiftDays } from '../../contract/days.ts';
import { accountId, hasInterest, interestOn, isInReport } from '../figures/account.ts';
import { balance, daysToPay } from '../figures/balances.ts';
import type { Account, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { lenderOf } from './payments.ts';

// What cards and loans ask for.

/** The rule of the recurring payment to a card or loan. */
export const ruleFor = (member: Member, id: string): Rule | undefined =>
  member.money.rules.find((rule) => {
    const lender = rule.subscription && lenderOf(member, rule);
    return lender ? accountId(lender) === id : false;
  });

/**
 * The balance of a card when the statement closed that is due on this day, in dollars. Loans have no statements. Whoever pays a
 * card regularly also uses it, even if nobody tells us of its purchases.
 */
export function statementOf(member: Member, card: Account, due: string): number | null {
  if (card.Key !== 'credit-card') return null;
  const [id, cents] = [accountId(card), balance(member, card, shiftDays(due, -daysToPay))];
  const is_told = isInReport(card) || member.money.transactions.some((purchase) => purchase.accountId === id);
  return cents || is_told || !ruleFor(member, id) ? cents / 100 : null;
}

/** The last payment to a loan is only what is left of it, with its interest. */
export function atMostOwed(member: Member, lender: Account, amount: number): number {
  const owed = isRevolving(lender) ? 0 : balance(member, lender);
  const interest = hasInterest(lender) ? interestOn(lender, owed) : 0;
  return owed > 0 ? Math.min(amount, (owed + interest) / 100) : amount;
}
