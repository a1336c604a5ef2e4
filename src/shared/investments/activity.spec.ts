/*
 * Checks how an activity from a bank is read: its kind, the fields that can be edited, the errors
 * that block saving and the texts that describe it. The tests vary one complete purchase, so each
 * case shows just what differs.
 */
import { expect, it, test } from 'vitest';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { editableFields, errorsOf, fieldsOf, kindOf, securityLine, titleOf } from './activity';

const bought = {
  investmentTransactionType: 'Purchased',
  type: 'purchased',
  accountId: 'a1',
  ticker: 'QTMK',
  currencySymbol: '',
  securityName: 'Quayside Total Market Fund',
  transactionDatetime: '2026-12-01T00:00:00',
  amount: 100,
  unitQuantity: 1,
  unitPrice: 100,
  sharesBefore: null,
  sharesAfter: null,
  description: '',
  userCreated: false,
} as unknown as InvestmentTransaction;

// `type` counts only when the reported kind is a split and `type` names something else. A reported
// withdrawal therefore stays one even if `type` says split, and "transfer" matches no kind.
test.each([
  ['Split', 'Dividend', 'Dividend'],
  ['split', 'SPLIT', 'Split'],
  ['split', '', 'Split'],
  ['WITHDRAWAL', 'split', 'Withdrawal'],
  ['transfer', 'transfer', null],
])('"%s" with the type "%s" is a %s', (investmentTransactionType, type, kind) => {
  expect(kindOf({ investmentTransactionType, type })).toBe(kind);
});

it('is fully editable if the member added it, otherwise only where the bank left gaps', () => {
  expect(editableFields(bought)).toEqual([]);
  // `sharesBefore` and `sharesAfter` are null as well, but a purchase doesn't have these fields,
  // so they aren't gaps.
  expect(editableFields({ ...bought, unitQuantity: null })).toEqual(['unitQuantity']);
  // The one field left out is the ticker, which stays fixed even in activities that the member
  // added.
  expect(editableFields({ ...bought, userCreated: true })).toHaveLength(fieldsOf('Buy').length - 1);
});

it('needs the fields of its kind, and no zeros', () => {
  // The amount of 0 causes no error, because a purchase is described by shares and price and has
  // no amount field.
  expect(errorsOf({ ...bought, unitQuantity: 0, unitPrice: null, amount: 0 }, 'Buy')).toEqual({
    unitQuantity: 'Please enter share.',
    unitPrice: 'Please enter price.',
  });
  // An empty description is accepted, as there is no message for it.
  expect(errorsOf({ ...bought, amount: 0, description: '' }, 'Fee')).toEqual({
    amount: 'Please enter amount.',
  });
  // The dividend per share is only required if the bank reports it.
  expect(errorsOf({ ...bought, unitPrice: null }, 'Dividend')).toEqual({});
  // The field is passed explicitly, since `fieldsOf` leaves out the price of a dividend when it is
  // 0 and nothing would be checked.
  expect(errorsOf({ ...bought, unitPrice: 0 }, 'Dividend', ['unitPrice'])).toEqual({
    unitPrice: 'Please enter dividend per share.',
  });
});

it('describes the activity and its security', () => {
  expect([titleOf(bought), titleOf({ ...bought, unitQuantity: 2.5, investmentTransactionType: 'sold' })]).toEqual([
    'Bought 1 share',
    'Sold 2.5 shares',
  ]);
  // Without a known kind, the title is the reported text with just its first letter in upper case.
  expect(titleOf({ ...bought, investmentTransactionType: 'TRANSFER' })).toBe('Transfer');
  expect(securityLine({ ...bought, ticker: '', currencySymbol: 'EUR' })).toBe('EUR • Quayside Total Market Fund');
  // Both symbols are empty here, so no separator may remain in front of the name.
  expect(securityLine({ ...bought, ticker: '' })).toBe('Quayside Total Market Fund');
});
