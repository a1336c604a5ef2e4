/*
 * Checks the choices that matchRows offers for each reported loan, and the two helpers that judge
 * the member's choices: chosenTwice for duplicates and changedMatches for what has to be sent.
 */
import { expect, it } from 'vitest';
import type { AccountForLinking } from '../../../../contract/accounts.ts';
import type { FinancialAccountUserData, TradelineRecord } from '../../../../contract/report.ts';
import { changedMatches, chosenTwice, matchRows } from './match-rows';

const loan = (id: string, Key: string, budgetingId?: string) =>
  ({ tradeLineLogicalId: id, Key, accountName: id, budgetingId, tradeLineUserData: {} }) as TradelineRecord;
const reported = [
  loan('Red', 'credit-card', 'b1'),
  loan('Blue', 'credit-card'),
  loan('Car', 'auto'),
  loan('Home', 'home'),
];
/**
 * Each account names the reported loan it probably belongs to: "b2" suggests Blue and "by hand"
 * suggests Car. That puts "by hand" before "b2" in Car's row, while Home has no likely account and
 * so lacks one.
 */
const unmatched = [
  { id: 'b2', name: 'New', tradelines: [reported[1]] },
  { id: 'by hand', name: 'Old', tradelines: [reported[2]] },
] as AccountForLinking[];
const rows = matchRows({ reported, unmatched });

it('offers accounts of the same kind first, and says if there are none', () => {
  expect(rows.map(({ ids, match, lacks }) => [ids, match, lacks])).toEqual([
    [['', 'b1', 'b2', 'by hand'], 'b1', false],
    [['', 'b1', 'b2', 'by hand'], '', false],
    [['', 'by hand', 'b2'], '', false],
    [['', 'b2', 'by hand'], '', true],
  ]);
});

it('offers an account that was matched with a loan of another type by mistake', () => {
  const wrong = loan('Studies', 'student', 'b4');
  wrong.tradeLineUserData.financialAccountUserData = { qfLoanType: 'Car Loan' } as FinancialAccountUserData;
  // The keys differ, "student" and "auto", so "b4" is offered only because the link's qfLoanType
  // equals that of the car loan.
  const car = { ...loan('Car', 'auto'), qfLoanType: 'Car Loan' };
  expect(matchRows({ reported: [wrong, car], unmatched: [] })[1]?.ids).toEqual(['', 'b4']);
});

it('finds an account that was chosen twice, and sends only changes', () => {
  // Copies the rows, because the tests compare the choices with the untouched originals.
  const choose = (...matches: string[]) => rows.map((row, i) => ({ ...row, match: matches[i] ?? '' }));
  expect(chosenTwice(choose('b1', 'b1'))).toEqual(['b1']);
  expect(chosenTwice(choose('', '', ''))).toEqual([]);
  expect(changedMatches(rows, choose('b2', 'b1', ''))).toEqual([
    { tradeLineLogicalId: 'Red', budgetingId: 'b2' },
    { tradeLineLogicalId: 'Blue', budgetingId: 'b1' },
  ]);
  // Clearing Red sends null. Blue was empty before and stays out.
  expect(changedMatches(rows, choose('', '', ''))).toEqual([{ tradeLineLogicalId: 'Red', budgetingId: null }]);
});
