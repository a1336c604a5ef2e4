/*
 * Checks the budget rules as pure functions, without rendering a component. Most checks are tables
 * of small cases around the points where a result changes: rounding to whole dollars, refunds,
 * past months and kinds of rows. The `row` helper supplies a complete category, so that a case
 * names only the fields it depends on.
 */
import { expect, it } from 'vitest';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import {
  dollars,
  earnedText,
  figureOf,
  filterOf,
  hiddenLast,
  isShown,
  monthMessage,
  progressOf,
  readSigned,
  shiftMonth,
  signedText,
  toggledRemain,
  waterfall,
} from './budget-rules';

/**
 * Without overrides this is a spending category with no budget and no transactions, which isShown
 * hides. `remaining` follows from the other two figures, so amount 520 and actual 336 give 184.
 * `more` is spread last and can replace any field, `remaining` included.
 */
const row = (more: Partial<BudgetCategoryRow>): BudgetCategoryRow => ({
  idAttr: '',
  userCategoryId: 1,
  userCategoryName: 'Home',
  icon: '',
  isIncomeCategory: false,
  isDebtCategory: false,
  isGoal: false,
  isMixed: false,
  isBucket: false,
  isHidden: false,
  isOwnChoice: true,
  group: [],
  amount: 0,
  actual: 0,
  remaining: (more.amount ?? 0) - (more.actual ?? 0),
  eligibleForShowRemain: true,
  editable: true,
  ...more,
});
const both = { incomeShowRemain: true, restShowRemain: true };

it.each([
  { amount: 100, actual: 60, green: 0.6, red: 0 },
  { amount: 180, actual: 240, green: 0.75, red: 0.25 },
  { amount: 118, actual: 118.42, green: 1, red: 0 },
  { amount: 0, actual: 5, green: 0, red: 1 },
  { amount: 0, actual: 0, green: 0, red: 0 },
  { amount: 50, actual: -20, green: 0, red: 0 },
  { amount: 150, actual: 200, isGoal: true, green: 1, red: 0 },
])('$actual of $amount fills $green, and $red in red', ({ green, red, isGoal = false, ...line }) => {
  expect(progressOf(line, { isGoal })).toEqual({ progressInGreen: green, progressInRed: red });
});

// A plus sign means expected income, which is stored as a negative amount, so "+200" becomes -200.
// Cents are rounded: 1,250.90 gives 1251. A lone plus has no digits and a minus sign isn't
// accepted, so both give null.
it.each([
  ['+200', -200, '+$200'],
  ['$1,250.90', 1251, '$1,251'],
  ['+', null, ''],
  ['-5', null, ''],
])('"%s" is read as %s', (text, amount, shown) => {
  expect(readSigned(text)).toBe(amount);
  // Writing the amount back must give the tidy form of what was typed. Null has no such form, so
  // the third column is unused there.
  if (amount !== null) expect(signedText(amount)).toBe(shown);
});

// An overrun of 0.30 rounds to zero, so the line still says "remaining" and has no minus sign.
// Where eligibleForShowRemain is false, the actual amount is shown even though the view asks for
// what is left. In a spending category an actual of -40 is money earned, while an income of -50
// keeps its minus.
it.each([
  [{ amount: 520, actual: 336 }, both, '$184 remaining'],
  [{ amount: 180, actual: 216 }, both, '-$36 over'],
  [{ amount: 180, actual: 180.3 }, both, '$0 remaining'],
  [{ amount: 180, actual: 216 }, { ...both, restShowRemain: false }, '$216 spent'],
  [{ actual: -40, eligibleForShowRemain: false }, both, '+$40 earned'],
  [{ actual: 40, eligibleForShowRemain: false, isDebtCategory: true }, both, '$40 paid'],
  [{ actual: -50, eligibleForShowRemain: false, isIncomeCategory: true }, both, '-$50 earned'],
  [{ amount: 900, actual: 400, isIncomeCategory: true }, both, '$500 to come'],
  [{ amount: 900, actual: 400, isIncomeCategory: true }, { ...both, incomeShowRemain: false }, '+$400 earned'],
])('%j in %j reads "%s"', (more, view, text) => {
  const line = row(more);
  // A category is both the line and the kind of line here; for a subcategory, the kind would come
  // from its category.
  const figure = figureOf(line, line, view);
  expect(`${figure.text} ${figure.label}`).toBe(text);
  // The details of the line show the amount.
  expect([dollars(figure.amount), earnedText(figure.amount)]).toContain(figure.text);
});

it('empty rows come last, but income and debts are always visible', () => {
  const rows = [
    row({ idAttr: 'travel' }),
    row({ idAttr: 'home', amount: 5 }),
    row({ idAttr: 'family' }),
    row({ idAttr: 'debt', isDebtCategory: true }),
    row({ idAttr: 'pets', actual: 3 }),
  ];
  // The filter drops "travel" and "family", whereas hiddenLast keeps them at the end in the order
  // they had.
  expect(rows.filter(isShown).map(({ idAttr }) => idAttr)).toEqual(['home', 'debt', 'pets']);
  expect(hiddenLast(rows).map(({ idAttr }) => idAttr)).toEqual(['home', 'debt', 'pets', 'travel', 'family']);
});

// A shortfall of less than a dollar isn't called overspending: -0.5 reads as $0 left. For past
// months the checks run in a fixed order: no transactions, incomplete data, no income, and only
// then the result. That is why the May 2026 case with is_full false gets the "part of" sentence
// despite its -300.
it.each([
  [{ active_month_type: 'current', leftToSpend: -0.5 }, 'You have $0 left to spend according to your budget.'],
  [{ active_month_type: 'current', leftToSpend: -120 }, 'Oops! You seem to have spent $120 over your budget.'],
  [
    { active_month_type: 'previous', actualAmount: 300 },
    'Great job, Maya! You ended the month with $300 in net income.',
  ],
  [
    { active_month_type: 'previous', actualAmount: -300 },
    "Oops, Maya! It looks like you've spent $300 more than your income.",
  ],
  [
    { active_month_type: 'previous', current_year_month: '2023-01', actualAmount: 0, categories: [] },
    'We don’t know of any income or spending in January 2023.',
  ],
  [
    { active_month_type: 'previous', current_year_month: '2026-05', actualAmount: -300, is_full: false },
    'We only know part of your income and spending for May 2026.',
  ],
  [
    { active_month_type: 'previous', current_year_month: '2026-05', budget_summary: { actualIncome: 0 } },
    'We don’t know of any income in May 2026.',
  ],
  [{ active_month_type: 'next', leftover: -12 }, 'Budgeted $12 over your income.'],
  [{ active_month_type: 'next', leftover: 0 }, 'You have $0 of remaining income.'],
] as const)('of %j the month says "%s"', (month, text) => {
  // These defaults get a past month through all the earlier checks to its result. A case overrides
  // just the one that should stop it, such as an empty `categories`.
  const known = { is_full: true, categories: [row({ actual: 1 })], budget_summary: { actualIncome: 1 } };
  expect(monthMessage({ ...known, ...month } as unknown as BudgetMonthData, 'MAYA')).toBe(text);
});

// Both sides start as true. Spending flips to false either way; income takes the same new value
// only if it is eligible, and otherwise stays as it was.
it.each([
  [true, { incomeShowRemain: false, restShowRemain: false }],
  [false, { incomeShowRemain: true, restShowRemain: false }],
])('where income can count down: %s, both sides change to %j', (eligibleForShowRemain, shown) => {
  const categories = [row({ isIncomeCategory: true, eligibleForShowRemain })];
  expect(toggledRemain({ categories, ...both } as BudgetMonthData)).toEqual(shown);
});

it('calculates the income that is left after each row', () => {
  const rows = [row({ isIncomeCategory: true, amount: 5000 }), row({ amount: 1500 }), row({ amount: 600 })];
  // The map keeps the order of the rows: 5000, then 5000 - 1500 = 3500, then 3500 - 600 = 2900.
  // With `true` the actual amounts count instead, and the result may go below zero: 90 - 100 =
  // -10.
  expect([...waterfall(rows).values()]).toEqual([5000, 3500, 2900]);
  expect([...waterfall([row({ isIncomeCategory: true, actual: 90 }), row({ actual: 100 })], true).values()]).toEqual([
    90, -10,
  ]);
});

it('adds months across the end of a year', () => {
  // Going back 13 months from January 2026 crosses two ends of a year: 12 months lead to 2025-01
  // and one more to 2024-12.
  expect([shiftMonth('2026-12', 1), shiftMonth('2026-01', -13)]).toEqual(['2027-01', '2024-12']);
});

it('a line links to its transactions if a filter can find exactly these', () => {
  const part = (more: Partial<BudgetGroupRow>): BudgetGroupRow => ({
    ...row({}),
    userSubcategoryId: 2,
    userSubcategoryName: 'Water',
    isDebt: false,
    isSyncedCreditCard: false,
    isLinkedCard: false,
    isUncatDebtCategory: false,
    ...more,
  });
  // All three rows have category id 1 and the parts have subcategory id 2, so the expected filters
  // show which id was used.
  const [home, bucket, debt] = [row({}), row({ isBucket: true }), row({ isDebtCategory: true })];
  expect(filterOf(home, home)).toEqual({ parentCategories: 1 });
  expect(filterOf(part({}), home)).toEqual({ categories: 2 });
  expect(filterOf(part({ merchantName: 'Albany Water' }), home)).toEqual({
    merchant: 'Albany Water',
    parentCategories: 1,
  });
  expect(filterOf(bucket, bucket)).toBeNull();
  // The parts of a bucket are filtered as categories of their own, so the part's id 2 goes into
  // parentCategories and not into `categories`.
  expect(filterOf(part({}), bucket)).toEqual({ parentCategories: 2 });
  expect(filterOf(part({ accountId: 'b1' }), debt)).toEqual({ accounts: 'b1', parentCategories: 1 });
  expect(filterOf(part({ accountId: 'b2', isLinkedCard: true }), debt)).toBeNull();
});
