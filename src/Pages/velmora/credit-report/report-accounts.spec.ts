/*
 * Checks how the parts of a credit report are sorted, worded and completed for display. The
 * helpers build fragments of a report with just the fields that the tested functions read, and
 * cast them to the full types. Several cases also make sure that the source data isn't modified.
 */
import { expect, it } from 'vitest';
import type { BureauReport, ReportAddress, TradelineRecord } from '../../../../contract/report.ts';
import {
  _mapAccountsToView,
  accountFacts,
  addressLines,
  fullName,
  orderEmployerByDate,
  paymentFacts,
} from './report-accounts';

/**
 * The defaults are the fields that `paymentFacts` and `accountFacts` read without a check for
 * their absence, such as the lists of remarks. `more` comes last and overrides them.
 */
const account = (accountName: string, more: Partial<TradelineRecord> = {}) =>
  ({
    accountName,
    amountPastDue: 0,
    creditLimit: '',
    monthlyPayment: '',
    consolidatedAccountRemarks: [],
    creditorSubInfo: [],
    ...more,
  }) as unknown as TradelineRecord;
const report = (tradelines?: object) => ({ accounts: { tradelines } }) as BureauReport;
const names = (list: { accountName: string; key: string }[]) =>
  list.map((entry) => `${entry.key} ${entry.accountName}`);

// Both types use the same arrays. Reversing "home" in place for the open accounts would also turn
// the closed result into b, a, which the last check guards against. The `null` group must count as
// empty.
it('lists open accounts in reverse order, closed ones in order, and collections separately', () => {
  const groups = {
    home: [account('a'), account('b')],
    collections: [account('c'), account('d')],
    auto: [account('e')],
    student: null,
  };
  const whole = report({ opened: groups, closed: groups });
  const [opened, closed] = [_mapAccountsToView(whole, 'opened'), _mapAccountsToView(whole, 'closed')];
  expect(names(opened.accounts)).toEqual(['home b', 'home a', 'auto e']);
  expect(names(opened.collections)).toEqual(['collections d', 'collections c']);
  expect(names(closed.accounts)).toEqual(['home a', 'home b', 'auto e']);
  expect(groups.home.map(({ accountName }) => accountName)).toEqual(['a', 'b']);
});

// The first report has no `tradelines` at all, the second lacks just the closed accounts.
it.each([report(), report({ opened: {} })])('treats missing groups as empty', (part) =>
  expect(_mapAccountsToView(part, 'closed')).toEqual({ accounts: [], collections: [] }),
);

// The open account is late too, but only its due amount of 12.5 may show that. For the closed one,
// an amount of 0 isn't marked.
it('shows the payment status of closed accounts only, and marks amounts that are due', () => {
  const status = { payStatus: 'Late 30 Days', latePaymentStatus: true };
  expect(paymentFacts(account('', { ...status, openClosedSymbol: 'O', amountPastDue: 12.5 }))).toEqual([
    { label: 'Amount Past Due', value: '$12.50', bad: true },
  ]);
  expect(paymentFacts(account('', { ...status, openClosedSymbol: 'C' }))).toEqual([
    { label: 'Payment Status', value: 'Late 30 Days', bad: true },
    { label: 'Amount Past Due', value: '$0.00', bad: false },
  ]);
});

// The kind of account decides the label, and an empty limit becomes "---". Other facts may be in
// the list, so only this one is looked for.
it.each([
  ['credit-card', '', 'Credit Limit', '---'],
  ['credit-card', '$6,000.00', 'Credit Limit', '$6,000.00'],
  ['auto', '$21,500.00', 'Original Amount', '$21,500.00'],
] as const)('%s with the limit "%s": %s %s', (Key, creditLimit, label, value) =>
  expect(accountFacts(account('', { Key, creditLimit }))).toContainEqual({ label, value }),
);

// Missing parts must not leave double spaces, nor a comma without a unit after it.
it('writes an address without its missing parts', () => {
  const place = { city: 'Albany', stateCode: 'NY', postalCode: '12208', streetName: 'Juniper', streetType: 'St' };
  const written = (more: object) => addressLines({ ...place, ...more } as ReportAddress)[0];
  expect(written({ houseNumber: '418', direction: 'N', unit: '4B' })).toBe('418 N Juniper St, 4B');
  expect(written({ houseNumber: '', direction: '', unit: '' })).toBe('Juniper St');
});

// Each part falls back by itself. A first name of blanks counts as missing, so "Maya " is taken
// from the profile and trimmed, while "TORRES" stays as reported.
it.each([
  [{ firstName: 'MAYA', lastName: 'TORRES' }, 'MAYA TORRES'],
  [{ firstName: '  ', lastName: 'TORRES' }, 'Maya TORRES'],
  [{}, 'Maya Torres'],
])('the name on %j is %s', (reported, name) =>
  expect(fullName(reported, { firstName: 'Maya ', lastName: 'Torres' })).toBe(name),
);

it('shows only the last name if there is no first name', () =>
  expect(fullName({ firstName: null }, { firstName: '', lastName: 'Torres' })).toBe('Torres'));

// The first employer of the original list is checked again, since sorting in place would alter the
// report.
it('lists the latest employer first, without changing the report', () => {
  const employers = [
    { name: 'old', dateUpdated: '2023-07-01' },
    { name: 'new', dateUpdated: '2026-10-01' },
  ];
  expect(orderEmployerByDate(employers).map(({ name }) => name)).toEqual(['new', 'old']);
  expect(employers[0]?.name).toBe('old');
});
