/*
 * Builds the sample plans of a member: categories, labels, rules with what they changed, goals and
 * a budget. `seedRules` derives its rules from the seeded transactions, and `seedRuled` then needs
 * the same rules and transactions, because it matches them by `qfDisplayMerchantName` and files
 * the result under the rule's id. Goals and budget don't read the transactions. They are tied to
 * each other by id instead: the budget line with account '1' belongs to the goal with id 1.
 */
import type { CategoryRecord } from '../../contract/categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { monthFromNow, monthsBefore } from '../core/clock.ts';
import { goalsRow, mainCategory, roles, seedCategories } from '../records/money-categories.ts';
import type { BudgetAmount, Money, Rule } from '../records/money-records.ts';

/**
 * The categories of members who have used the app for a while: "Education" is hidden. "Pottery" was created and deleted
 * later, and its transactions moved to "Entertainment".
 */
export function usedCategories(): CategoryRecord[] {
  const categories = seedCategories();
  // Main category and subcategories carry separate flags, so hiding the main one alone would leave
  // its group visible.
  for (const main of categories)
    if (main.userCategoryName === 'Education') for (const category of [main, ...main.group]) category.isHidden = true;
  const gone = { userMade: true, isDeleted: true, mappedCategoryId: 2_000_006_000 };
  return [...categories, mainCategory(categories.length, ['Pottery', 'paint-brush', ['Clay & Glazes']], gone)];
}

export const seedLabels = (): Money['labels'] =>
  ['Date night', 'Taxes', 'Vacation', 'Work', 'Work trip'].map((labelText, place) => ({ id: place + 1, labelText }));

/** What the rules have done to the transactions, so that the member can revert it. */
export function seedRuled(rules: Rule[], transactions: TransactionRecord[]): Money['ruled'] {
  // Rules and transactions share no id, so the merchant's name is the link. A rule whose merchant
  // has no transactions gets an empty object.
  const byMerchant = Map.groupBy(transactions, ({ qfDisplayMerchantName }) => qfDisplayMerchantName);
  const changesOf = (rule: Rule) =>
    byMerchant.get(rule.qfDisplayMerchantName)?.map(({ id, labels, ignored, subscription, subscriptionFrequency }) => {
      const after = { labels, ignored, subscription, subscriptionFrequency };
      const others = labels.filter((label) => !rule.labels.includes(label));
      // The earlier state is worked out, not recorded. With a rule that sets 'Work', a transaction
      // labeled 'Date night' and 'Work' goes back to 'Date night' alone. The flags go back to
      // their defaults, whatever set them.
      const before = { labels: others, ignored: false, subscription: false, subscriptionFrequency: null };
      return [id, { before, after }] as const;
    }) ?? [];
  return Object.fromEntries(rules.map((rule) => [rule.id, Object.fromEntries(changesOf(rule))]));
}

/** One rule for each recurring payment, and some for merchants. */
export function seedRules(transactions: TransactionRecord[]): Rule[] {
  // A merchant keeps the place of its first payment but the record of its last one in the list,
  // since a later entry with the same key replaces the value. Payments of A, B and A give two
  // rules, A before B.
  const coming = new Map(
    transactions
      .filter(({ subscription }) => subscription)
      .map((transaction) => [transaction.qfDisplayMerchantName, transaction]),
  );
  const rules = [...coming.values()].map((payment, place): Rule => {
    const twice = payment.subscriptionFrequency === 'TWICE_A_MONTH';
    // The number drops a leading zero: '05' in the date becomes 5, and then '5' in
    // `subscriptionDay`.
    const day = Number(payment.transactionDatetime.slice(8, 10));
    // Payments twice a month get the fixed days 5 and 20, whatever their own date. Any other
    // frequency is treated as monthly.
    const schedule = twice
      ? ({ subscriptionFrequency: 'TWICE_A_MONTH', subscriptionSemiMonthDays: '5,20' } as const)
      : ({ subscriptionFrequency: 'MONTHLY', subscriptionDay: String(day) } as const);
    // `rule` sets `subscription` to false, so its fields have to be spread first for the ones
    // below to win. Income is tested before priority, so a paycheck doesn't become a bill even if
    // it is a must-have.
    return {
      ...rule(place + 1, payment),
      subscription: true,
      subscriptionType: payment.income ? 'INCOME' : payment.priority === 'MUST_HAVE' ? 'BILL' : 'SUBSCRIPTION',
      ...schedule,
      subscriptionSendReminder: !payment.income,
      subscriptionAlertEmail: false,
      subscriptionAlertPush: true,
      subscriptionEffectiveAccountId: payment.accountId,
      ...(payment.accountIdTo && { accountIdTo: payment.accountIdTo }),
      ...(payment.qfDisplayMerchantName === 'Lantern Streaming' && {
        cancelSubscriptionInstructions:
          'Sign in at lanternstreaming.example, open <b>Account</b> and choose <b>End membership</b>. ' +
          'You can watch until the end of the month that is paid.',
      }),
    };
  });
  // The first match supplies the fields of the rule, and the chosen ids are taken from those after
  // it.
  const [coffee, ...coffees] = transactions.filter(
    (transaction) => transaction.qfDisplayMerchantName === 'Harbor Coffee',
  );
  // She chose the transactions that her employer pays for.
  const transactionIds = coffees.filter(({ labels }) => labels.includes('Work')).map(({ id }) => id);
  const chosen = { applyToAllUnmodified: false, applyToAllModified: false, transactionIds };
  // Counting on from `rules.length` keeps the ids consecutive, even if one of these merchants is
  // missing. After nine recurring payments, this rule gets id 10.
  if (coffee) rules.push({ ...rule(rules.length + 1, coffee), labels: ['Work'], ...chosen });
  // Her brother pays her back, so this rent isn't her own spending.
  const rent = transactions.find(({ qfDisplayMerchantName }) => qfDisplayMerchantName === 'Riverside Apartments');
  if (rent) rules.push({ ...rule(rules.length + 1, rent), ignored: true });
  const music = transactions.find(({ qfDisplayMerchantName }) => qfDisplayMerchantName === 'Plume Music');
  if (music) rules.push(ended(rules.length + 1, music));
  return rules;
}

/**
 * The plain form of a rule, which changes nothing until the caller overrides labels or flags.
 * `priority` is left out entirely when the transaction has none.
 */
const rule = (id: number, { qfDisplayMerchantName: name, priority, ...transaction }: TransactionRecord): Rule => ({
  id,
  qfDisplayMerchantName: name,
  userDisplayMerchantName: name,
  userSubcategoryId: transaction.userSubcategoryId,
  userSubcategoryName: transaction.userSubcategoryName,
  ...(priority && { priority }),
  labels: [],
  ignored: false,
  subscription: false,
});

/** A subscription that the member cancelled before the oldest transaction. */
const ended = (id: number, like: TransactionRecord): Rule => ({
  ...rule(id, { ...like, qfDisplayMerchantName: 'Nightjar Audiobooks' }),
  subscription: true,
  subscriptionType: 'SUBSCRIPTION',
  subscriptionFrequency: 'MONTHLY',
  subscriptionDay: '9',
  subscriptionSendReminder: true,
  subscriptionAmount: 14.95,
  subscriptionEffectiveAccountId: like.accountId,
  subscriptionInactive: true,
  subscriptionInactiveDate: monthsBefore(14),
});

/**
 * A negative argument of `monthsBefore` lies in the future, so the first goal ends in 16 months.
 * The last goal ended two months ago and is still open. Its amount is a score, not money.
 */
export const seedGoals = (savings: string, car: string, months: number): Money['goals'] => [
  {
    id: 1,
    name: 'Emergency fund',
    goalReason: 'emergency',
    goalType: 'TARGET_GOAL',
    goalAmount: 15_000,
    startDate: monthsBefore(months),
    goalDate: monthsBefore(-16),
    isCompleted: false,
    accountId: savings,
  },
  {
    id: 2,
    name: 'Car loan below $10,000',
    goalReason: 'pay-debt',
    goalType: 'TARGET_GOAL',
    goalAmount: 3_000,
    startDate: monthsBefore(6),
    goalDate: monthsBefore(-6),
    isCompleted: false,
    targetPayoffAmount: 3_000,
    tradelineLogicalIds: [car],
  },
  {
    id: 3,
    name: 'Credit score of 720',
    goalReason: 'increase-credit',
    goalType: 'TARGET_GOAL',
    goalAmount: 720,
    startDate: monthsBefore(11),
    goalDate: monthsBefore(2),
    isCompleted: false,
  },
];

/** The budget is $3,126 a month, without income. */
export function seedBudget(loans: Record<string, string>): BudgetAmount[] {
  const month = monthFromNow(-13).slice(0, 7);
  // Main categories are 1,000 apart, counted from income: place 0 is income itself, and place 3 is
  // `roles.income + 3_000`.
  const main = (place: number, cents: number) => ({ month, category: roles.income + place * 1_000, cents });
  // Without an id, the amount counts for debt as a whole and has no `account` key. That is the
  // case for the last loan, and for a lender that `loans` doesn't contain.
  const loan = (cents: number, account?: string) => ({
    month,
    category: roles.debt,
    cents,
    ...(account && { account }),
  });
  // Places 1 to 7 add up to 250_400 cents and the loans to 62_200, which makes the $3,126. The
  // $150 for the goal comes on top.
  return [
    main(0, 485_000),
    main(1, 142_000),
    main(2, 52_000),
    main(3, 18_000),
    main(4, 15_000),
    main(5, 7_400),
    main(6, 10_000),
    main(7, 6_000),
    loan(31_200, loans['Northway Auto Finance']),
    loan(18_400, loans['Meridian Student Loans']),
    loan(12_600),
    // This amount is for the emergency fund.
    { month, category: goalsRow, account: '1', cents: 15_000 },
  ];
}
