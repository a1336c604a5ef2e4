import { expect, it } from 'vitest';
import type { AlertContent, CollectionsAccount } from '../../../contract/programme.ts';
import { ceilingOf } from './alerts/card-rows';
import { planRows } from './alerts/payment-plan';
import { DismissReasons, dismissalsOf } from './dismiss-reasons';

const account = (...monthlyPayments: number[]) => ({ monthlyPayments }) as CollectionsAccount;

it('a plan says when an account is paid off, and adds up in cents', () =>
  expect(planRows([account(0.1, 0.1, 50), account(0.2)])).toEqual([
    { month: 1, accounts: ['$0.10', '$0.20'], total: '$0.30' },
    { month: 2, accounts: ['$0.10', 'Paid Off'], total: '$0.10' },
    { month: 3, accounts: ['$50.00', ''], total: '$50.00' },
  ]));

it.each([
  [1118.4, 518.4, 600],
  [2400, undefined, 2400],
])('of $%d less %s the balance stays below %d', (originalBalance, amountToPay, ceiling) =>
  expect(ceilingOf({ originalBalance, amountToPay, accountName: '', issuerName: '', tradelineLogicalId: '' })).toBe(
    ceiling,
  ),
);

it.each([
  ['a list', [{ text: 'I already applied', value: '1' }]],
  ['texts by value', { 1: 'I already applied' }],
])('reasons come as %s', (_, dismissOptions) =>
  expect(dismissalsOf({ extraInformation: { dismissOptions } } as AlertContent)).toEqual([
    { act: DismissReasons.APPLIED, reason: 'I already applied' },
  ]),
);
