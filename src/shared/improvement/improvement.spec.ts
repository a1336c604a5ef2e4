import { expect, it } from 'vitest';
import type { AlertContent, CollectionsAccount, OfferCard } from '../../../contract/programme.ts';
import { ceilingOf } from './alerts/card-rows';
import { planRows } from './alerts/payment-plan';
import { DismissReasons, dismissalsOf } from './dismiss-reasons';
import { offerAddress } from './offer-address';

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

const card = (more: Partial<OfferCard>) => ({ id: 'c1', ...more }) as OfferCard;
it.each([
  ['its own address', { applylink: 'https://a.test/?x=1' }, 'https://a.test/?x=1&vlm=1'],
  ['a plain tracking address', { tracking_url: 'https://t.test/go' }, 'https://t.test/go?quorlan_ptid=QIc1_K'],
  [
    'a prequalified offer',
    { tracking_url: 'https://t.test/go?a=b', quorlanId: 'q 8' },
    'https://t.test/go?a=b&quorlan_id=q%208&quorlan_ptid=QIc1_K',
  ],
])('a member applies at %s', (_, more, address) =>
  expect(offerAddress(card(more), 'Q', 'K', { vlm: 1 })).toBe(address),
);

it.each([
  ['a list', [{ text: 'I already applied', value: '1' }]],
  ['texts by value', { 1: 'I already applied' }],
])('reasons come as %s', (_, dismissOptions) =>
  expect(dismissalsOf({ extraInformation: { dismissOptions } } as AlertContent)).toEqual([
    { act: DismissReasons.APPLIED, reason: 'I already applied' },
  ]),
);
