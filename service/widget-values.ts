/*
 * Works out the figures and lists that the cards of a dashboard show. `valuesOf` turns the
 * settings of a card and its dashboard into a `Scope`, which fixes the period, the period to
 * compare with, and the accounts and labels, and then hands it to the entry of `makers` for that
 * type. Cards about spending and income ask the scope for transactions and mostly share `share`
 * and `series`; others only take the member from it. Amounts are mostly added up in cents and
 * become dollars at the end. A comparison that can't be trusted to be complete is null, not 0.
 */
import type {
  BalanceRow,
  DashboardRecord,
  IncomeAfterValues,
  SeriesValues,
  ShareValues,
  TotalThen,
  WidgetSettings,
  WidgetType,
  WidgetValues,
} from '../contract/dashboard.ts';
import { canSync, syncState } from '../contract/account.ts';
import type { TimelineEventRecord, TradelineRecord } from '../contract/report.ts';
import type { TransactionRecord } from '../contract/transactions.ts';
import { achievements } from './credit/achievements.ts';
import { budgetMonth, thisMonth } from './money/budget-month.ts';
import { opportunities } from './offers/cards.ts';
import { sum } from './core/cents.ts';
import { dayFromNow, now, showDay } from './core/clock.ts';
import { lockOf } from './credit/credit-lock.ts';
import { endOfMonth, shiftMonths, startOfMonth } from '../contract/days.ts';
import { type Period, periodBefore, periodOf, steps } from '../contract/periods.ts';
import { balanceDay, recordOf } from './figures/account-record.ts';
import { accountId, accountsOf, isDebt, isOwed, nameOf, openLoans, silentSince } from './figures/account.ts';
import { balance } from './figures/balances.ts';
import { scoreOf } from './figures/credit.ts';
import { search } from './money/search.ts';
import {
  accountsInUse,
  counts,
  expenses,
  firstDay,
  inPeriod,
  isFull,
  isNiceToHave,
  priorityOf,
  spent,
  sums,
  toldUntil,
  totals,
} from './figures/spending.ts';
import { netWorth, worthSince } from './figures/worth.ts';
import { insuranceFor } from './offers/insurance.ts';
import { bestLoans, lenderRatings } from './offers/personal-loans.ts';
import { identityStacks, monitoredAccounts } from './credit/monitoring.ts';
import { performance } from './accounts/performance.ts';
import { newsFor } from './public/news.ts';
import { holdingsOf } from './accounts/holdings.ts';
import { improvementAlerts } from './credit/improvements.ts';
import { savingsAlerts } from './credit/savings.ts';
import { ringsOf } from './credit/quillmark-scores.ts';
import { scoreRecord } from './credit/score-record.ts';
import type { Member } from './state.ts';
import { unreadEvents } from './credit/timeline-events.ts';
import type { Account } from './records/money-records.ts';
import { involves } from './records/money-transaction.ts';

/**
 * Applied after adding up, because sums of fractional dollars would collect rounding errors.
 */
const dollars = (cents: number): number => cents / 100;

/** The values that a card shows. They are limited to the accounts and labels of its dashboard. */
export function valuesOf<T extends WidgetType>(
  member: Member,
  type: T,
  sett: WidgetSettings,
  dashboard?: DashboardRecord,
): WidgetValues[T] {
  return makers[type](new Scope(member, type, sett, dashboard));
}

/** The transactions that a card is about, according to its settings and its dashboard. */
class Scope {
  readonly member: Member;
  readonly sett: WidgetSettings;
  readonly now: Period;
  /**
   * null if no comparison was chosen, if the period has none, or if the data for it is incomplete.
   */
  readonly before: Period | null;
  /**
   * The first day with data for this card, as an ISO day, so that days can be compared as text.
   */
  readonly first: string;
  /**
   * An empty list means no limit, here and in `labels`.
   */
  readonly accounts: string[];
  readonly labels: string[];

  /**
   * The order matters: `firstSeen` needs the accounts, an unlimited period needs `first`, and
   * `_isKnown` reads the member, the accounts and `now` from the unfinished object.
   */
  constructor(member: Member, type: WidgetType, sett: WidgetSettings, dashboard?: DashboardRecord) {
    this.member = member;
    this.sett = sett;
    const key = sett.timeFrameOption ?? 'THIS_MONTH';
    // The card's own account takes precedence over those of the dashboard. With "all" or no
    // account, the dashboard decides.
    const accounts = sett.accountId && sett.accountId !== 'all' ? [sett.accountId] : [];
    this.accounts = accounts.length ? accounts : (dashboard?.customizationOptions?.accounts ?? []);
    this.labels = dashboard?.customizationOptions?.labels ?? [];
    // Net worth has its own first day. The other cards start with the first transaction that
    // counts for their accounts.
    this.first = type === '#NET_WORTH_OVER_TIME' ? worthSince(member) : firstSeen(member, this.accounts);
    const today = dayFromNow(0);
    this.now = key === 'ALL_TIME' ? { from: this.first, to: today } : periodOf(key, today);
    const comparison = sett.previousTimeFrameOption;
    // Nothing can come before a period that already starts on the first known day.
    const before = comparison && key !== 'ALL_TIME' ? periodBefore(key, this.now, comparison) : null;
    // Periods are only compared if both are fully known. Otherwise, every change would look large.
    const are_known =
      before &&
      before.from >= this.first &&
      (type === '#NET_WORTH_OVER_TIME' ? isReported(member, () => true) : this._isKnown(before));
    this.before = are_known ? before : null;
  }

  /** Whether we know what was spent in an earlier period, and everything up to yesterday. */
  private _isKnown(before: Period): boolean {
    const full = isFull(this.member);
    // Only the accounts that the card is about need to be up to date, or all that are in use if it
    // has no limit.
    const accounts = accountsInUse(this.member).filter(
      (account) => !this.accounts.length || this.accounts.includes(accountId(account)),
    );
    // Three things must hold: the accounts are told up to yesterday, the earlier months are full,
    // and the present period has at least one transaction that counts. The current month is exempt
    // from being full, since it isn't over: on 17 May, a comparison with a week in early May would
    // otherwise never be possible.
    return (
      accounts.every((account) => toldUntil(this.member, account) >= dayFromNow(-1)) &&
      steps(before, true).every((month) => month >= startOfMonth(dayFromNow(0)) || full(month)) &&
      inPeriod(this.member, this.now).some(counts(this.member))
    );
  }

  /**
   * An arrow function, because `earned` passes it to `filter` without its object. A transaction
   * must fit both limits, but one of the chosen labels is enough.
   */
  readonly sees = (transaction: TransactionRecord): boolean =>
    (!this.accounts.length || involves(transaction, this.accounts)) &&
    (!this.labels.length || transaction.labels.some((label) => this.labels.includes(label)));

  /**
   * The limit applies to main categories, so a transaction in a subcategory counts under its
   * parent.
   */
  spent(period: Period): TransactionRecord[] {
    const categories = this.sett.parentCategoryIds ?? [];
    return expenses(this.member, period).filter(
      (transaction) =>
        this.sees(transaction) && (!categories.length || categories.includes(transaction.userCategoryId)),
    );
  }

  /** The names of the categories that the card is limited to. */
  get categories(): string {
    // The names follow the order of the member's own list, not that of the settings.
    const chosen = this.member.money.categories.filter((category) =>
      this.sett.parentCategoryIds?.includes(category.userCategoryId),
    );
    return chosen.map(({ userCategoryName }) => userCategoryName).join(', ');
  }

  /**
   * In cents. Accounts and labels limit this figure, but the chosen categories don't.
   */
  earned(period: Period): number {
    return sums(this.member, inPeriod(this.member, period).filter(this.sees)).income;
  }
}

/** Whether the banks of these accounts have reported everything up to yesterday. */
const isReported = (member: Member, includes: (account: Account) => boolean): boolean =>
  accountsOf(member)
    .filter(includes)
    .every((account) => (silentSince(member, account) ?? '9999') >= dayFromNow(-1));

/** The first day that is known of these accounts, or of all. An account may have been added long after the others. */
function firstSeen(member: Member, accounts: string[]): string {
  // Made once, outside the callback, so that it isn't built again for each transaction.
  const counted = counts(member);
  return firstDay(
    member,
    (transaction) => counted(transaction) && (!accounts.length || involves(transaction, accounts)),
  );
}

const total = (list: TransactionRecord[]): number => dollars(sum(list, spent));

const all = (sums: Map<string, number>): number => dollars(sum(sums.values(), Number));

/**
 * Spending by key. The total only contains what is listed; for labels, that leaves out transactions without a label.
 */
function share(scope: Scope, keys: (transaction: TransactionRecord) => string[]): ShareValues {
  // `keys` names the rows that a transaction belongs to; an empty list leaves it out.
  const now = totals(scope.spent(scope.now), keys);
  const earlier = scope.before && totals(scope.spent(scope.before), keys);
  // Refunds can exceed the spending. Such rows count in the total, too.
  const rows = [...now].filter(([, cents]) => cents !== 0);
  // The rows are those of the present period, while `previousTotal` also includes keys that only
  // occurred earlier. With Food at 5000 cents now, and Food at 3000 and Travel at 2000 before,
  // there is one row of 50 with 30 as its previous amount, and both totals are 50. A key that is
  // new has 0 as its previous amount, but without a comparison it is null.
  return {
    total: all(now),
    previousTotal: earlier && all(earlier),
    rows: rows.map(([name, cents]) => ({
      id: name,
      name,
      amount: dollars(cents),
      previous: earlier && dollars(earlier.get(name) ?? 0),
    })),
  };
}

/** The values of a line chart: one for each day, or each month in long periods. With `running`, they are added up. */
function series(scope: Scope, sumOf: (period: Period) => number, running: boolean): SeriesValues {
  const days = steps(scope.now);
  // Three months have at most 92 days and are drawn by day; half a year is drawn by month. The
  // present period decides for the earlier one as well, so that both lines have the same steps.
  const by_month = days.length > 95;
  const labels = by_month ? steps(scope.now, true) : days;
  // Values of 1000 and 500 cents give 10 and 15 when running, otherwise 10 and 5. The sum starts
  // anew for each line. In here, `sum` is this number and hides the imported function.
  const valuesIn = ({ from, to }: Period): number[] => {
    let sum = 0;
    return steps({ from, to }, by_month).map((day) => {
      // The last month stops at the end of the period instead of running on to the end of the
      // month.
      const end = by_month ? lastOf(day, to) : day;
      const value = sumOf({ from: day, to: end });
      sum += value;
      return dollars(running ? sum : value);
    });
  };
  // The totals come from `sumOf` over the whole period, not from adding the values: for net worth,
  // `sumOf` gives the state on the last day, and adding states would be meaningless.
  // `previousTotal` stops where the compared period ends, even if the earlier line is drawn to the
  // end of its month.
  return {
    labels,
    asdays: !by_month,
    values: valuesIn(scope.now),
    total: dollars(sumOf(scope.now)),
    previous: scope.before && valuesIn(wholeMonthBefore(scope)),
    previousTotal: scope.before && dollars(sumOf(scope.before)),
    availableSince: scope.first > scope.now.from ? scope.first : null,
  };
}

/**
 * The earlier of the two days. Passing "9999" as the limit gives the end of the month, as it sorts
 * after the days of four-digit years before it.
 */
const lastOf = (day: string, to: string): string => (endOfMonth(day) < to ? endOfMonth(day) : to);

/** The earlier period up to the end of its month, so that members can see where the current month may lead. */
function wholeMonthBefore({ sett, before, now }: Scope): Period {
  // `series` only asks for this when there is an earlier period; the fallback satisfies the type.
  const { from, to } = before ?? now;
  // A missing time frame means this month, as it does in `Scope`.
  const month = !sett.timeFrameOption || sett.timeFrameOption === 'THIS_MONTH';
  return month ? { from, to: lastOf(from, '9999') } : { from, to };
}

/** A total of some accounts. It is only compared with earlier ones while their banks report. */
function then(member: Member, includes: (account: Account) => boolean, at: (day: string) => number): TotalThen {
  const is_reported = isReported(member, includes);
  // null if the day lies before the records of net worth begin, or if one of the banks is behind.
  // The present total is given in either case.
  const before = (months: number): number | null => {
    const day = shiftMonths(dayFromNow(0), -months);
    return day < worthSince(member) || !is_reported ? null : at(day);
  };
  return { now: at(dayFromNow(0)), monthAgo: before(1), yearAgo: before(12) };
}

function balanceRow(member: Member, record: Account): BalanceRow {
  const now = balance(member, record);
  // For a bank that has gone silent, the month is counted back from its last balance. If that is
  // from 10 March, it is compared with 10 February, even in May.
  const day = silentSince(member, record) ? balanceDay(member, record) : dayFromNow(0);
  const change = now - balance(member, record, shiftMonths(day, -1));
  const link = syncState(recordOf(member, record));
  // The difference has no sign; the direction carries it, and no change counts as up. Red means
  // worse: a debt that rises by 500 cents (true equals true) or another account that falls by 500
  // (false equals false). Without the check for 0, an unchanged account that isn't a debt would be
  // red, too.
  return {
    uuid: accountId(record),
    Key: record.Key,
    accountId: accountId(record),
    accountName: nameOf(record),
    creditorSubInfoIcon: record.creditorSubInfoIcon ?? null,
    qfLoanType: record.qfLoanType,
    qfAccountType: record.qfAccountType,
    balance: dollars(now),
    lastBalanceDiff: dollars(Math.abs(change)),
    lastBalanceDir: change < 0 ? 'down' : 'up',
    lastBalanceClr: isDebt(record) === change > 0 && change !== 0 ? 'color-red' : 'color-light-green-3',
    // Without the year, a balance from long ago would seem to be new.
    dateReportedShort: showDay(balanceDay(member, record)).replace(`, ${dayFromNow(0).slice(0, 4)}`, ''),
    tradeLineLogicalId: record.tradeLineLogicalId,
    link,
    canSync: canSync(record),
    ...(link === 'bank-issue' && {
      tooltipText: record.tradeLineUserData.financialAccountUserData?.finicityDetails?.tooltipText,
    }),
  };
}

/**
 * Open credit cards in the form of the credit report, which both the credit and the savings alerts
 * send along.
 */
const reportedCards = (member: Member): TradelineRecord[] =>
  openLoans(member)
    .filter(({ Key }) => Key === 'credit-card')
    .map((card) => recordOf(member, card));

const balances = (member: Member, includes: (record: Account) => boolean): { accounts: BalanceRow[] } => ({
  accounts: accountsOf(member)
    .filter(includes)
    .map((record) => balanceRow(member, record)),
});

/**
 * Divides the unread events between two cards: `#TRANSACTION_ALERTS` takes these, and
 * `#CREDIT_ALERTS` takes the others, so that no event appears on both.
 */
const isSpending = ({ category }: TimelineEventRecord): boolean => category === 'spending';

/** The ids of the events that the member hasn't answered yet. */
const waitingOf = (events: TimelineEventRecord[]): string[] =>
  events.flatMap(({ accurate, eventId }) => (accurate ? [] : [eventId]));

/**
 * The mapped type demands an entry for every widget type, with values of the matching shape, so a
 * new type without a maker doesn't compile.
 */
const makers: { [T in WidgetType]: (scope: Scope) => WidgetValues[T] } = {
  '#CREDIT_SCORE': ({ member }) => {
    const { score, change, day } = scoreOf(member);
    // With fewer than two scores there is nothing to compare, and null keeps that apart from a
    // change of 0.
    const is_first = member.scores.length < 2;
    return {
      score,
      change: is_first ? null : change,
      updated: day,
      lock: lockOf(member),
      ...(!score && { missing: 'none' as const }),
    };
  },
  '#QUILL_MARK': ({ member }) => {
    const { quillMark } = scoreRecord(member);
    return { overall: quillMark.overallScore, parts: ringsOf(quillMark) };
  },
  '#CREDIT_ALERTS': ({ member }) => {
    const unread = unreadEvents(member).filter((event) => !isSpending(event));
    // Only three alerts are shown, but `waiting` has the ids of all unread ones without an answer.
    return {
      alerts: unread.slice(0, 3),
      waiting: waitingOf(unread),
      creditImprovementAlerts: improvementAlerts(member).slice(0, 5),
      creditReportCards: reportedCards(member),
    };
  },
  '#SAVINGS_ALERTS': ({ member }) => ({
    alerts: savingsAlerts(member),
    creditReportCards: reportedCards(member),
  }),
  '#RECENT_TRANSACTIONS': ({ member, accounts, labels }) => ({
    // Those that are planned would come first.
    transactions: search(member, { accounts, labels, dateTo: dayFromNow(0), limit: 10 }).transactions,
  }),
  '#ACCOUNT_BALANCES': ({ member, sett }) =>
    balances(member, (record) => !sett.hiddenAccountIds?.includes(accountId(record))),
  '#INVESTMENT_ACCOUNT_BALANCES': ({ member }) => balances(member, ({ Key }) => Key === 'inv'),
  '#INVESTMENT_HOLDINGS': ({ member }) => ({ holdings: holdingsOf(member) }),
  '#INVESTMENT_PERFORMANCE': ({ member, sett, now }) => performance(member, now, sett),
  '#INVESTMENT_TRANSACTIONS': ({ member }) => ({ transactions: member.money.activities.slice(0, 10) }),
  '#CURRENT_DEBT': ({ member }) => ({
    ...then(member, isOwed, (day) => dollars(netWorth(member, day).debts)),
    loans: accountsOf(member)
      .filter(isOwed)
      .map((record) => ({ title: nameOf(record), amount: dollars(balance(member, record)) }))
      .filter(({ amount }) => amount)
      .sort((a, b) => b.amount - a.amount),
  }),
  '#CURRENT_NET_WORTH': ({ member }) => {
    // The parts are those of the present; `then` calculates the total again for today and for each
    // earlier day.
    const { assets, debts } = netWorth(member);
    return {
      ...then(
        member,
        () => true,
        (day) => dollars(netWorth(member, day).total),
      ),
      assets: dollars(assets),
      debts: dollars(debts),
    };
  },
  '#IDENTITY_ALERTS': ({ member }) => {
    const unread = identityStacks(member).flatMap(({ events }) => events);
    // Sorted into a new array, newest first, before two are taken. `total` and `waiting` still
    // cover the full list.
    const newest = unread.toSorted((a, b) => b.insertionTs - a.insertionTs);
    return { alerts: newest.slice(0, 2), waiting: waitingOf(newest), total: newest.length };
  },
  '#TRANSACTION_ALERTS': ({ member }) => {
    const unread = unreadEvents(member).filter(isSpending);
    // Lets the card tell an account list that nobody monitors from one that simply has no alerts.
    const off = !monitoredAccounts(member).length;
    return { alerts: unread.slice(0, 3), waiting: waitingOf(unread), total: unread.length, off };
  },
  '#IDENTITY_PROTECTION': () => ({}),
  '#IDENTITY_PROTECTION_SUMMARY': () => ({}),
  '#QUILLFIN_NEWS': () => ({}),
  '#TROPHY_CASE': ({ member }) => achievements(member),
  '#CREDIT_OPPORTUNITIES': ({ member }) => ({
    offers: opportunities(member),
    loans: member.signon.full,
    loan_offers: bestLoans(member),
    ratings: lenderRatings(),
    insurance: insuranceFor(member),
  }),
  '#NEWSFEED_USER_NEWS': ({ member }) => ({
    items: newsFor(member)
      .slice(0, 4)
      .map(({ image, ...item }) => ({ ...item, image_url: image })),
    updated: now().getTime(),
  }),
  '#LEFT_TO_SPEND': ({ member }) => {
    // Without a budget, what is left can't be calculated, so the card is told that it is empty
    // instead of receiving 0.
    if (!member.money.budget.length) return { empty: true };
    const { leftToSpend, leftToSpendPerDay } = budgetMonth(member, thisMonth());
    return { leftToSpend: dollars(leftToSpend), leftToSpendPerDay: dollars(leftToSpendPerDay) };
  },
  '#MONTH_BUDGET': ({ member }) => {
    const budgetUrl = 'home/budget';
    // The address is sent even without a budget, with a summary that has no fields.
    if (!member.money.budget.length) return { summary: {}, budgetUrl };
    const month = budgetMonth(member, thisMonth());
    const summary = {
      budgeted: dollars(month.budgeted),
      spent: dollars(month.actual),
      left: dollars(month.leftToSpend),
      goalsTotalBudgeted: month.goals.budgeted,
    };
    return { summary, budgetUrl };
  },
  '#SPENDING_TIME': (scope) => ({
    ...series(scope, (period) => sum(scope.spent(period), spent), scope.sett.graphDisplayOption !== 'DAILY'),
    categories: scope.categories,
  }),
  '#INCOME_OVER_TIME': (scope) =>
    series(scope, (period) => scope.earned(period), scope.sett.graphDisplayOption !== 'DAILY'),
  '#NET_WORTH_OVER_TIME': (scope) => series(scope, ({ to }) => netWorth(scope.member, to).total, false),
  '#INCOME_AFTER_EXPENSES': (scope): IncomeAfterValues => {
    const today = dayFromNow(0);
    // These are the current month and the five before it, whatever time frame is set. Months that
    // ended before the first known day are dropped: on 17 May, with data since 20 February,
    // December and January go, but February stays.
    const labels = steps({ from: shiftMonths(today, -5), to: today }, true).filter(
      (month) => endOfMonth(month) >= scope.first,
    );
    // The current month only reaches until today.
    const months = labels.map((from) => ({ from, to: lastOf(from, today) }));
    const earned = months.map((month) => dollars(scope.earned(month)));
    const used = months.map((month) => total(scope.spent(month)));
    // Both lists are already in dollars, so the difference is rounded to cents again: 0.3 − 0.1
    // would otherwise be 0.19999999999999998. The lists have one value for each month, in the same
    // order.
    const values = earned.map((sum, i) => Math.round((sum - (used[i] ?? 0)) * 100) / 100);
    return { labels, values, income: earned, expenses: used };
  },
  '#SPENDING_LATEST': (scope) => ({
    total: total(scope.spent(scope.now)),
    previousTotal: scope.before && total(scope.spent(scope.before)),
    categories: scope.categories,
  }),
  '#SPENDING_BREAKDOWN': (scope) => share(scope, (transaction) => [transaction.userCategoryName]),
  '#SPENDING_PRIORITY': (scope) => {
    const [priorityIn, is_nice] = [priorityOf(scope.member), isNiceToHave(scope.member)];
    return share(scope, (transaction) => {
      // This check comes first. What has the priority "NICE_TO_HAVE" but doesn't pass it is listed
      // as uncategorized, and everything else as a must.
      if (is_nice(transaction)) return ['Nice to have'];
      return [priorityIn(transaction) === 'NICE_TO_HAVE' ? 'Uncategorized' : 'Must have'];
    });
  },
  '#SPENDING_LABEL': (scope) => share(scope, ({ labels }) => labels),
  '#FREQUENT_MERCHANT': (scope) => {
    // The parts of a split purchase are one visit, and a refund is none.
    const visits = new Map<string, Set<string>>();
    // A transaction that isn't part of a split stands for itself, by its own id. Two parts with
    // the parent 7 put the same id into the set twice, which makes one visit.
    for (const { userDisplayMerchantName: name, income, id, parentId = id } of scope.spent(scope.now))
      if (!income) visits.set(name, (visits.get(name) ?? new Set()).add(parentId));
    const often = share(scope, (transaction) => [transaction.userDisplayMerchantName]);
    // Refunds still lower the amounts in these rows. A merchant with nothing but refunds in the
    // period has 0 visits.
    const rows = often.rows.map((row) => ({ ...row, times: visits.get(row.name)?.size ?? 0 }));
    // Sorted by visits rather than by amount; merchants with equally many keep their order.
    return { ...often, rows: rows.sort((a, b) => b.times - a.times) };
  },
  '#SPENDING_MERCHANT': (scope) => share(scope, (transaction) => [transaction.userDisplayMerchantName]),
  '#LARGEST_NICE_TO_HAVE_EXPENSES': (scope) => {
    const is_nice = isNiceToHave(scope.member);
    // Other expenses get no key, so they are missing from the total as well as from the rows.
    return share(scope, (transaction) => (is_nice(transaction) ? [transaction.userDisplayMerchantName] : []));
  },
};
