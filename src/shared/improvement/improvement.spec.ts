/*
 * Pins the wording, order and arithmetic of the helpers behind the alerts: payment plans,
 * repayment tips, spending ceilings, dismiss reasons, card names and savings steps. The cases call
 * the helpers directly and compare whole results, so a changed comma in a tip fails too.
 */
import { expect, it } from 'vitest';
import type { AlertContent, CollectionsAccount } from '../../../contract/programme.ts';
import { ceilingOf } from './alerts/card-rows';
import { planRows, repaymentTip } from './alerts/payment-plan';
import { cardName } from './brain-alert';
import { DismissReasons, dismissalsOf, savingsAbove } from './dismiss-reasons';

/**
 * The cast lets a case give the payments alone; a helper that reads another field gets undefined
 * here, not a compile error.
 */
const account = (...monthlyPayments: number[]) => ({ monthlyPayments }) as CollectionsAccount;

// Adding 0.1 and 0.2 as plain numbers gives 0.30000000000000004. The second account has one
// payment, so it says "Paid Off" in month 2 and is blank from month 3.
it('a plan says when an account is paid off, and adds up in cents', () =>
  expect(planRows([account(0.1, 0.1, 50), account(0.2)])).toEqual([
    { month: 1, accounts: ['$0.10', '$0.20'], total: '$0.30' },
    { month: 2, accounts: ['$0.10', 'Paid Off'], total: '$0.10' },
    { month: 3, accounts: ['$50.00', ''], total: '$50.00' },
  ]));

// The term is the number of monthly payments, whatever their amounts. A discounted balance that
// equals the full one, or is 0, means there is no settlement to negotiate.
it.each([
  [184, 138, 3, 'Try to negotiate your current balance of $184 down to $138 with a 3-month repayment term.'],
  [184, 138, 1, 'Try to negotiate your balance of $184 down to $138 and have it paid within the next month.'],
  [184.5, 184.5, 1, 'Pay your current balance of $184.50 within the next month.'],
  [184, 0, 3, 'Pay your current balance of $184 over the next 3 months.'],
])('$%d that may be settled for $%d in %d months', (currentBalance, discountedCurrentBalance, months, tip) =>
  expect(repaymentTip({ ...account(...Array<number>(months).fill(1)), currentBalance, discountedCurrentBalance })).toBe(
    tip,
  ),
);

// Without a payment, the ceiling is the whole original balance.
it.each([
  [1118.4, 518.4, 600],
  [2400, undefined, 2400],
])('$%d minus a payment of %s must stay below %d', (originalBalance, amountToPay, ceiling) =>
  expect(ceilingOf({ originalBalance, amountToPay, accountName: '', issuerName: '', tradelineLogicalId: '' })).toBe(
    ceiling,
  ),
);

// The options come as a list or as an object with keys. The text decides the act: '1' stands for a
// different act in each row. Unknown text stays a reason, with an empty act.
it.each<[string, AlertContent['extraInformation']['dismissOptions'], string]>([
  ['I already applied', [{ text: 'I already applied', value: '1' }], DismissReasons.APPLIED],
  ["I can't afford this", { 1: "I can't afford this" }, DismissReasons.EDIT_MONTHLY],
  ['I want to stay on this account', { 1: 'I want to stay on this account' }, ''],
])('"%s", of %j, leads to "%s"', (reason, dismissOptions, act) =>
  expect(dismissalsOf({ extraInformation: { dismissOptions } } as AlertContent)).toEqual([{ act, reason }]),
);

it.each([
  ['Harbor Rewards Card', 'Harbor Rewards Card'],
  ['Northlight Skies', 'Northlight Skies card'],
])('%s is called %s', (own, called) =>
  expect(cardName({ accountName: own, issuerName: 'Harbor Bank', tradelineLogicalId: '' })).toBe(called),
);

// The amounts are strictly higher than the current savings: 300 starts at 400. From 500 upwards
// there is still one choice left.
it.each([
  [98.16, [100, 200, 300, 400, 500]],
  [300, [400, 500]],
  [500, [600]],
])('members who want to save more than $%d choose from %j', (dollars, more) =>
  expect(savingsAbove(dollars)).toEqual(more),
);
