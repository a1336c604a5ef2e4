/**
 * What one page says about a member, every other page says too, and it stays true as time passes.
 *
 * - `figures` lists each fact with the places that show it. A new page adds a line.
 * - `changes` and `days` list what can happen. Something new that members can do adds a line there.
 *
 * A walk makes random changes and moves the clock. After each step, all places that know a fact must say the same:
 * there are no expected values. When two places disagree, the shortest way there is printed.
 *
 *     node service/figures.test.ts           the usual walks
 *     node service/figures.test.ts 500       others: each number from there on is a walk of its own
 */
import crypto from 'node:crypto';
import { syncBuiltinESMExports } from 'node:module';
import {
  accountId as idOf,
  balanceNow as balanceOf,
  givenName as nameOf,
  limitOf,
  reportedBalance,
} from '../contract/account.ts';
import { creditCodeOf } from '../contract/approval-odds.ts';
import type { CallName, Calls, Fields } from '../contract/calls.ts';
import type { CategoryRecord } from '../contract/categories.ts';
import type { DashboardRecord, WidgetSettings, WidgetType, WidgetValues } from '../contract/dashboard.ts';
import { endOfMonth, shiftDays, shiftMonths, startOfMonth } from '../contract/days.ts';
import type { GoalRecord } from '../contract/goals.ts';
import type { NetWorthAccountEntry } from '../contract/net-worth.ts';
import type { LoanOffer } from '../contract/offers.ts';
import { fullMonths, type Period, type PeriodName, periodOf } from '../contract/periods.ts';
import type { LoanPageKind, LoanRecord } from '../contract/products.ts';
import type { TradelineRecord } from '../contract/report.ts';
import type { ReportData, ReportRequest } from '../contract/reports.ts';
import { limitUse, revolvingGroups, scoreBand } from '../contract/score.ts';
import { dayFromNow, setClock, showDay } from './core/clock.ts';
import { answer, find } from './calls/registry.ts';
import { reset } from './sample/reset.ts';
import { state, stateOfText, textOfState } from './state.ts';
import { sessionInfo, signIn, visitOf } from './people/visits.ts';
import { type Pick, picker } from './walks.ts';
import './handlers/index.ts';

type Params = Record<string, string>;
/**
 * The name of a call decides which data it takes and what it answers, so a place that reads a
 * field which an answer doesn't have fails the type check.
 */
type Ask = <N extends CallName>(name: N, data?: Fields<N>, params?: Params) => Calls[N]['answer'];
/** The values that a place shows, by what they are about, such as the id of an account or the name of a category. */
type Facts = Record<string, unknown>;

// What pages read

const cents = (amount: unknown): number => Math.round(Number(String(amount ?? 0).replace(/[$,]/g, '')) * 100);
/**
 * Builds the facts of a place from a list. If two items have the same key, the later one wins.
 */
const by = <T>(list: readonly T[], key: (item: T) => string, value: (item: T) => unknown): Facts =>
  Object.fromEntries(list.map((item) => [key(item), value(item)]));
const today = (): string => dayFromNow(0);
/**
 * Counts backwards: on 2026-12-24, 0 is `2026-12`, 1 is `2026-11` and -1 is `2027-01`. It starts
 * from the first of the month, so that the 31st can't cause trouble in shorter months.
 */
const monthOf = (ago: number): string => shiftMonths(startOfMonth(today()), -ago).slice(0, 7);

/**
 * Takes the current `visit` directly instead of using `ask`, so its answer isn't remembered by
 * `asker`. After `start` it belongs to the new visit.
 */
const signOn = () => sessionInfo(visit).signon;

const reported = (ask: Ask): TradelineRecord[] =>
  Object.values(ask('get-report').accounts.tradelines.opened).flatMap((group) => group);
/**
 * Everything open: what isn't in the report comes first, then the loans and cards that are. Closed
 * loans are left out and have a list of their own.
 */
const accounts = (ask: Ask): TradelineRecord[] => [
  ...Object.values(ask('get-report').accounts.other).flatMap((group) => group),
  ...reported(ask),
];
const closedLoans = (ask: Ask): TradelineRecord[] =>
  Object.values(ask('get-report').accounts.tradelines.closed).flatMap((group) => group);
/** Every card that is in the table, some of them with settings of their own. */
const cards: [WidgetType, Partial<WidgetSettings>?][] = [
  ['#ACCOUNT_BALANCES'],
  ['#CURRENT_NET_WORTH'],
  ['#CURRENT_DEBT'],
  ['#NET_WORTH_OVER_TIME', { timeFrameOption: 'ALL_TIME' }],
  ['#INCOME_AFTER_EXPENSES'],
  ['#SPENDING_BREAKDOWN'],
  ['#SPENDING_TIME', { parentCategoryIds: [2_000_003_000, 2_000_004_000] }],
  ['#SPENDING_LATEST', { timeFrameOption: 'LAST_3_MONTHS' }],
  ['#MONTH_BUDGET'],
  ['#CREDIT_SCORE'],
  ['#CREDIT_ALERTS'],
  ['#TRANSACTION_ALERTS'],
];
const dashboardName = 'user_All';
function card<T extends WidgetType>(ask: Ask, type: T): WidgetValues[T] {
  // Looks up the id of the card by its type. `start` saves a dashboard with the cards of the table
  // above, so a type that is asked for here has to be listed there.
  const { widgets }: DashboardRecord = ask('GET widgets/dashboardsettings/:name', {}, { name: dashboardName });
  const widgetId = widgets.find((row) => row.type === type)?.id ?? '';
  return ask('POST widgets/values', { dashboardName, widgetId }).data as WidgetValues[T];
}

/**
 * Flattens sections, groups and rows into one list. Rows with `monthsSinceClose` are dropped, even
 * at 0, because such accounts aren't among the open ones that other places show.
 */
const worthRows = (ask: Ask): NetWorthAccountEntry[] =>
  ask('net-worth/history')
    .all_sections.flatMap(({ data }) => Object.values(data).flatMap((group) => group.data))
    .filter(({ monthsSinceClose }) => monthsSinceClose === undefined);

const budget = (ask: Ask, ago = 0) => ask('POST budget/month', { yearMonth: monthOf(ago) });
/** Reports show each month in the type of budget that it had. */
const asBudgeted = (ask: Ask, ago: number) =>
  ask('POST budget/month', { yearMonth: monthOf(ago), budgetingMode: budget(ask, ago).originalBudgetingMode });

/**
 * A period by name is sent as it is, with empty dates; one with dates is sent as `CUSTOM_PERIOD`.
 * Labels and merchant stay empty, so that nothing is filtered out.
 */
const report = (
  ask: Ask,
  kind: ReportRequest['report'],
  period: PeriodName | Period,
  shown_as: { budgeting_mode?: ReportRequest['budgeting_mode'] } = {},
): ReportData =>
  ask('POST reports/data', {
    ...shown_as,
    report: kind,
    ...(typeof period === 'string'
      ? { period: period as ReportRequest['period'], startDate: null, endDate: null }
      : { period: 'CUSTOM_PERIOD', startDate: period.from, endDate: period.to }),
    labels: [],
    merchant_name: '',
  });
const summary = (ask: Ask, { from, to }: Period) => ask('POST budgetingsearch/summary', { dateFrom: from, dateTo: to });
/** It is null for months that can't be compared, because they or those before them have no transactions. */
const trimmer = (ask: Ask, ago: number) => {
  // Two questions are needed: the first lists the periods that can be compared, and the second
  // asks for the one that starts in the wanted month, by the date that the page shows for it.
  const { periods } = ask('POST spending-trimmer/data', {});
  const period = periods.find(({ currentStartDate }) => currentStartDate.startsWith(monthOf(ago)));
  return period ? ask('POST spending-trimmer/data', { displayDate: period.displayDate }) : null;
};

/**
 * Only rules that are active and pay into an account, since the facts about debts use
 * `accountIdTo` as their key.
 */
const recurring = (ask: Ask) =>
  ask('GET budgeting/rules/subscription-rules').filter(({ isInactive, accountIdTo }) => !isInactive && accountIdTo);
/**
 * Asks for the bills of one account after another and adds the account's id to each, which makes
 * them comparable with the rules in `recurring`.
 */
const bills = (ask: Ask) =>
  accounts(ask).flatMap((account) =>
    ask('GET budgeting/rules/subscription-rules/:id', {}, { id: idOf(account) }).map((bill) => ({
      id: idOf(account),
      ...bill,
    })),
  );
const transactions = (ask: Ask) => ask('POST budgetingsearch/filter', {}).transactions;
const household = (ask: Ask) => ask('get-quillmark').wallet;
const activePlan = (ask: Ask) => ask('get-available-plans').activeProduct;
const ownAccount = (ask: Ask) => ask('GET creditaccount/main-page').creditAccountMainPageData;

/** The same figure for this month and the last one. */
const months = (title: string, places: (ago: number, name: PeriodName) => Record<string, (ask: Ask) => Facts>) =>
  Object.fromEntries(
    (['THIS_MONTH', 'LAST_MONTH'] as const).map((name, ago) => [
      `${title} ${ago ? 'last' : 'this'} month`,
      places(ago, name),
    ]),
  );

const creditLock = (ask: Ask): Facts => ({ lock: ask('get-credit-lock-status').lock });
/**
 * Goals without an account are left out, so the empty default is there for the type and doesn't
 * become a group.
 */
const goalsByAccount = (ask: Ask): Map<string, GoalRecord[]> =>
  Map.groupBy(
    ask('GET budgeting/goals').filter(({ accountId }) => accountId),
    ({ accountId = '' }) => accountId,
  );
const savedIn = (goals: GoalRecord[] = []): number =>
  goals.reduce((sum, { currentAmount }) => sum + cents(currentAmount), 0);
/**
 * The savings of the three months before this one, by month. On 2026-12-24, the first is asked for
 * from 2026-11-01 to 2026-11-30 and kept under `2026-11`. `take` uses the same function for what
 * was saved before a goal is deleted.
 */
const savedEarlier = (ask: Ask): Facts =>
  by([1, 2, 3], monthOf, (ago) => {
    const from = `${monthOf(ago)}-01`;
    return cents(summary(ask, { from, to: endOfMonth(from) }).totalSavings);
  });

/** The budget of this month by category, whatever its type. */
const budgetedFor = (ask: Ask): Record<string, number> =>
  by(
    ask('POST budget/month', { yearMonth: monthOf(0), budgetingMode: 'BY_CATEGORY' }).categories.filter(
      ({ amount }) => amount,
    ),
    (row) => String(row.userCategoryId),
    (row) => cents(row.amount),
  ) as Record<string, number>;
/** What was owed on the days before today, according to the payoff plan. */
const owedEarlier = (ask: Ask): Facts =>
  by(
    Object.entries(ask('get-debt-graph').graph['TOTAL'] ?? {}).filter(([day]) => day < today()),
    ([day]) => day,
    ([, owed]) => cents(owed),
  );
const mainCategories = (ask: Ask): CategoryRecord[] =>
  ask('GET budgeting/categories/auto-complete-list').filter(({ isDeleted }) => !isDeleted);
/**
 * The ids become texts, because they serve as keys of facts. Cards without categories in their
 * settings add nothing.
 */
const categoriesOnCards = (ask: Ask): string[] =>
  ask('GET widgets/dashboardsettings/:name', {}, { name: dashboardName }).widgets.flatMap(({ sett }) =>
    (sett.parentCategoryIds ?? []).map(String),
  );

/** For each fact, the places that show it. A place can leave out what it doesn't show. */
const figures: Record<string, Record<string, (ask: Ask) => Facts>> = {
  'balance of an account': {
    // `balanceOf` already gives cents, so it isn't converted, while the other places give amounts
    // that go through `cents`.
    Accounts: (ask) => by(accounts(ask), idOf, balanceOf),
    Dashboard: (ask) =>
      by(
        card(ask, '#ACCOUNT_BALANCES').accounts,
        (row) => row.accountId,
        (row) => cents(row.balance),
      ),
    'Net worth': (ask) =>
      by(
        worthRows(ask),
        (entry) => entry.id,
        (entry) => cents(entry.value),
      ),
    // The last value of an account's history has to be its balance now. An account without any
    // history counts as 0 here, because `cents` reads a missing amount as 0.
    History: (ask) =>
      by(accounts(ask), idOf, (account) =>
        cents(ask('GET budgeting/balances/:id', {}, { id: idOf(account) }).at(-1)?.value),
      ),
    // Lists investments alone. Other accounts are missing from these facts, and a missing fact
    // isn't compared.
    Quillmark: (ask) =>
      by(
        household(ask).investmentInfo?.investmentSources ?? [],
        (source) => source.id,
        (source) => cents(source.balance),
      ),
  },
  'name of an account': {
    Accounts: (ask) => by(accounts(ask), idOf, nameOf),
    Dashboard: (ask) =>
      by(
        card(ask, '#ACCOUNT_BALANCES').accounts,
        (row) => row.accountId,
        (row) => row.accountName,
      ),
    'Net worth': (ask) =>
      by(
        worthRows(ask).filter(({ id }) => accounts(ask).some((account) => idOf(account) === id)),
        (entry) => entry.id,
        (entry) => entry.name,
      ),
    Pickers: (ask) =>
      by(
        ask('GET budgeting/accounts/ac'),
        (account) => account.id,
        (account) => account.name,
      ),
    Syncing: (ask) =>
      by(
        ask('GET budgeting/accounts/sync-status').accounts,
        (row) => row.id,
        (row) => row.name,
      ),
    // The budget has rows for accounts too, within the groups of its categories. Their names must
    // follow when an account is renamed.
    Budget: (ask) =>
      by(
        budget(ask)
          .categories.flatMap(({ group }) => group)
          .filter(({ accountId }) => accountId),
        (row) => row.accountId ?? '',
        (row) => row.userSubcategoryName,
      ),
  },
  'what is owned and owed': {
    'Net worth': (ask) => {
      // The first section is what the member owns, the second what is owed. The next place adds up
      // the groups of the same answer, so that a section can't differ from its rows.
      const { netWorth, all_sections } = ask('net-worth/history');
      return { worth: cents(netWorth), owned: cents(all_sections[0].balance), owed: cents(all_sections[1].balance) };
    },
    'Net worth, row by row': (ask) => {
      const [owned = 0, owed = 0] = ask('net-worth/history').all_sections.map(({ data }) =>
        Object.values(data).reduce((sum, group) => sum + cents(group.total), 0),
      );
      // Worked out from the rows instead of read, so the total of the page is checked as well.
      // Owing 300 and owning 1,000 must make it say 700.
      return { worth: owned - owed, owned, owed };
    },
    Dashboard: (ask) => {
      const { now, assets, debts } = card(ask, '#CURRENT_NET_WORTH');
      return { worth: cents(now), owned: cents(assets), owed: cents(debts) };
    },
    'Dashboard, debts': (ask) => ({ owed: cents(card(ask, '#CURRENT_DEBT').now) }),
    'Dashboard, chart': (ask) => ({ worth: cents(card(ask, '#NET_WORTH_OVER_TIME').values.at(-1)) }),
  },
  'net worth of days that are over': {
    'as it was told on that day': () => past,
    // The chart has more days than `past`, which has just those on which a walk moved the clock.
    // Days that are in one place alone are not compared.
    Chart: (ask) =>
      by(
        Object.entries(ask('net-worth/history').netWorthHistoricalValues),
        ([day]) => day,
        ([, worth]) => cents(worth),
      ),
  },
  'first month of the net worth': {
    'Net worth': (ask) => ({ month: Object.keys(ask('net-worth/history').netWorthHistoricalValues)[0]?.slice(0, 7) }),
    'Dashboard, chart': (ask) => ({ month: card(ask, '#NET_WORTH_OVER_TIME').labels[0]?.slice(0, 7) }),
  },
  ...months('spent, earned and saved', (ago, name) => ({
    Budget: (ask) => {
      const { budget_summary, categories: rows } = budget(ask, ago);
      // The row for goals holds what was saved. Without such a row, `cents` makes it 0, which is
      // then compared with the transactions.
      const saved = rows.find(({ isGoal }) => isGoal)?.actual;
      return { spent: cents(budget_summary.actual), earned: cents(budget_summary.actualIncome), saved: cents(saved) };
    },
    // Says nothing about savings, so `saved` is left out here and compared among the other places.
    Report: (ask) => {
      const { expenses, income } = report(ask, 'income-expenses', name).totals;
      return { spent: cents(expenses.total.amount), earned: cents(income.total.amount) };
    },
    Transactions: (ask) => {
      const { totalExpenses, totalIncome, totalSavings } = summary(ask, periodOf(name, today()));
      return { spent: cents(totalExpenses), earned: cents(totalIncome), saved: cents(totalSavings) };
    },
    'Spending trimmer': (ask) => ({ spent: trimmer(ask, ago)?.current }),
    Dashboard: (ask) => {
      // The values run from the oldest month to the newest: this month is at -1 and the last one
      // at -2, which is what `-1 - ago` gives.
      const { expenses, income } = card(ask, '#INCOME_AFTER_EXPENSES');
      return { spent: cents(expenses.at(-1 - ago)), earned: cents(income.at(-1 - ago)) };
    },
  })),
  'money for goals in an account': {
    // What is saved for the goals of an account, less what the account lacks for them. With goals
    // of 500 and 400 and 100 missing, this is 800. One goal's `missing` is taken, not a sum.
    Goals: (ask) =>
      by(
        [...goalsByAccount(ask)],
        ([id]) => id,
        ([, goals]) => savedIn(goals) - cents(goals.find(({ missing }) => missing)?.missing),
      ),
    // The same figure from the other side: goals can't have more than the account holds, and
    // nothing if it is overdrawn. For 900 saved and a balance of 800, this gives 800 as well.
    Accounts: (ask) => {
      const goals = goalsByAccount(ask);
      return by(
        accounts(ask).filter((account) => goals.has(idOf(account))),
        idOf,
        (account) => Math.min(savedIn(goals.get(idOf(account))), Math.max(0, balanceOf(account))),
      );
    },
  },
  'saved in months that are over': {
    'before a goal was deleted': () => before.saved ?? {},
    Transactions: savedEarlier,
    // Months with no row for goals count as 0, as they do in the summary of transactions.
    Budget: (ask) =>
      by([1, 2, 3], monthOf, (ago) => cents(budget(ask, ago).categories.find(({ isGoal }) => isGoal)?.actual)),
  },
  ...months('came in, less what was spent', (ago) => {
    // Planned transactions are in the list as well.
    const month = () => ({ dateFrom: `${monthOf(ago)}-01`, dateTo: endOfMonth(`${monthOf(ago)}-01`) });
    // These three use the whole month up to its last day, unlike periods by name, so that planned
    // transactions later this month count in each of them.
    return {
      Transactions: (ask) => {
        const { totalIncome, totalExpenses } = ask('POST budgetingsearch/summary', month());
        return { net: cents(totalIncome) - cents(totalExpenses) };
      },
      'Transactions by merchant': (ask) => ({
        net: ask('POST budgetingsearch/merchants', month()).merchants.reduce((sum, { total }) => sum + cents(total), 0),
      }),
      // Read directly, whereas the places above work it out from income and expenses or add up
      // merchants.
      Budget: (ask) => ({ net: cents(budget(ask, ago).actualAmount) }),
    };
  }),
  ...months('spent by category', (ago, name) => ({
    // Buckets, goals and income have rows in the budget but aren't spending by category, so they
    // would have no counterpart in the report. Rows where nothing was spent are dropped for the
    // same reason.
    Budget: (ask) =>
      by(
        budget(ask, ago).categories.filter(
          (row) => row.actual && !row.isBucket && !row.isGoal && !row.isIncomeCategory,
        ),
        (row) => row.userCategoryName,
        (row) => cents(row.actual),
      ),
    Report: (ask) =>
      by(
        report(ask, 'income-expenses', name).expenses,
        (line) => line.name,
        (line) => cents(line.total.amount),
      ),
    'Spending trimmer': (ask) =>
      by(
        (trimmer(ask, ago)?.habits ?? []).filter(({ you }) => you),
        (habit) => habit.name,
        (habit) => habit.you,
      ),
    ...(ago
      ? {}
      : {
          // This card has no choice of month here, so it is compared for the current month alone.
          Dashboard: (ask: Ask) =>
            by(
              card(ask, '#SPENDING_BREAKDOWN').rows,
              (row) => row.name,
              (row) => cents(row.amount),
            ),
        }),
  })),
  'spent in the last 3 months': {
    Transactions: (ask) => ({ spent: cents(summary(ask, periodOf('LAST_3_MONTHS', today())).totalExpenses) }),
    Report: (ask) => ({ spent: cents(report(ask, 'income-expenses', 'LAST_3_MONTHS').totals.expenses.total.amount) }),
    Dashboard: (ask) => ({ spent: cents(card(ask, '#SPENDING_LATEST').total) }),
  },
  'spent in a usual month': {
    Quillmark: (ask) => ({ spent: cents(household(ask).expensesInfo?.autoDeterminedMonthlyExpenses) }),
    Report: (ask) => {
      const { last_synced: last } = signOn();
      // The list begins with the latest month, so the first gives the end and the third the
      // beginning. Months are counted from the day after the last sync, or from today if there was
      // none, because later days may lack transactions.
      const [to, , from] = fullMonths(3, last ? shiftDays(last, 1) : today());
      const { expenses } = report(ask, 'average-expenses', { from: from?.from ?? '', to: to?.to ?? '' }).totals;
      return { spent: cents(expenses.total.amount) };
    },
  },
  ...months('budget of', (ago, name) => ({
    Budget: (ask) => ({ budgeted: cents(asBudgeted(ask, ago).budget_summary.budgeted) }),
    // The report shows a month in the type of budget it had, which is why the budget is read
    // through `asBudgeted` and not in the current type.
    Report: (ask) => ({ budgeted: cents(report(ask, 'budget', name).totals.expenses.total.budget) }),
    ...(ago ? {} : { Dashboard: (ask: Ask) => ({ budgeted: cents(card(ask, '#MONTH_BUDGET').summary.budgeted) }) }),
  })),
  'budget by category, this month': {
    'before a category was deleted': () => before.budget ?? {},
    // Compared just after a category was deleted. After other steps both places are empty, since
    // amounts may change then.
    Budget: (ask) => (before.budget ? budgetedFor(ask) : {}),
  },
  ...months('type of budget', (ago, name) => ({
    Budget: (ask) => ({ mode: budget(ask, ago).originalBudgetingMode }),
    // Asks for `BY_SIMPLE` on purpose: whatever type is asked for, the report must still name the
    // one in which the month was budgeted.
    Report: (ask) => ({ mode: report(ask, 'budget', name, { budgeting_mode: 'BY_SIMPLE' }).months[0]?.budgeting_mode }),
  })),
  'owed on days that are over': {
    'before a balance was set': () => before.owed ?? {},
    'Payoff plan': owedEarlier,
  },
  'monthly payment of a debt': {
    // Rounded to whole dollars here and in the recurring payments, because they are compared with
    // the whole amounts of the payoff plan.
    Account: (ask) =>
      by(
        bills(ask),
        (row) => row.id,
        (row) => Math.round(row.subscriptionAmount),
      ),
    Recurring: (ask) =>
      by(
        recurring(ask),
        (rule) => rule.accountIdTo ?? '',
        (rule) => Math.round(rule.subscriptionAmount ?? 0),
      ),
    'Payoff plan': (ask) =>
      by(
        ask('get-debt-tool-eligibility').accounts.filter(({ role }) => role === 'plan'),
        (debt) => idOf(reported(ask).find((loan) => loan.tradeLineLogicalId === debt.logicalId) as TradelineRecord),
        (debt) => debt.esmonthly,
      ),
  },
  'next payment of a debt': {
    Account: (ask) =>
      by(
        bills(ask),
        (row) => row.id,
        (row) => row.subscriptionNextPaymentDate,
      ),
    Recurring: (ask) =>
      by(
        recurring(ask),
        (rule) => rule.accountIdTo ?? '',
        (rule) => rule.subscriptionNextPaymentDate,
      ),
  },
  'credit score': {
    'Sign-on': () => ({ score: signOn().score, word: signOn().standing }),
    // Works the word out from the score, so that the scale and the words on the pages can't drift
    // apart. Without a score, there is nothing to compare.
    Scale: () => (signOn().score ? { word: scoreBand(signOn().score ?? 0) } : {}),
    Report: (ask) => {
      const { vantageScore: score, standing: word, reportDate: day } = ask('get-report').userData;
      return { score, word, day };
    },
    Profile: (ask) => ({ score: ask('get-profile').vantageScore, word: ask('get-profile').creditStanding }),
    Dashboard: (ask) => ({ score: card(ask, '#CREDIT_SCORE').score, day: card(ask, '#CREDIT_SCORE').updated }),
    // A missing score becomes null, not undefined, so that it is still compared with what the
    // other places say. Dates come with slashes and are rewritten; an empty one becomes undefined
    // and is skipped.
    Changes: (ask) => {
      const { delta, objectDateTo } = ask('get-score-changes', {});
      return { score: delta['vantage_score']?.valueTo ?? null, day: objectDateTo.replaceAll('/', '-') || undefined };
    },
    Timeline: (ask) => {
      // The first event with a change of the score is taken for the latest. Without one, `to` is
      // undefined and this place says nothing.
      const { to } =
        ask('get-timeline-events', { limit: 99, offset: 0 }).events.find((event) => event.scoreChange)?.scoreChange ??
        {};
      return { score: to?.score, day: to?.day };
    },
  },
  'use of credit limits': {
    Report: (ask) => {
      // Counts revolving accounts alone, with the balance from the report and not the current one,
      // as limits are used up in the eyes of the bureau.
      const used = limitUse(
        reported(ask)
          .filter(({ Key }) => revolvingGroups.some((group) => group === Key))
          .map((account) => ({ balance: reportedBalance(account), limit: limitOf(account) })),
      );
      return { percent: Math.round(used ?? 0) };
    },
    Achievements: (ask) => {
      // Reads the percentage out of a sentence: from `30%` in the text it takes 30. If an event
      // has no percentage, the result is NaN, which is written as null and so shows up as a
      // disagreement.
      const [next] = ask('get-celebratory-events').events.nextEvents;
      return { percent: next && Number(/\d+(?=%)/.exec(next.details)?.[0]) };
    },
  },
  'what members say about themselves': {
    Quillmark: (ask) => {
      const { income, expensesInfo, ownHome } = household(ask);
      return { income, expenses: expensesInfo?.monthlyHouseholdExpenses, ownHome };
    },
    // Expenses that aren't known are 0 here, so the household's page must also say 0 and not null.
    // If it leaves them undefined, they aren't compared.
    Offers: (ask) => {
      const { income, monthlyExpenses, ownHome } = ask('get-profile');
      return { income, expenses: monthlyExpenses ?? 0, ownHome };
    },
    'Private info': (ask) => {
      const { income, familySize } = ask('settings/GetPrivateInfo');
      return { income, household: familySize };
    },
    // It is undefined when the season is over.
    'Holiday budget': (ask) => ({ income: ask('holidaycalculator-calculate', {}).income }),
    'Spending trimmer': (ask) => ({ household: trimmer(ask, 0)?.householdSize }),
  },
  plan: {
    'Sign-on': () => ({ code: signOn().userPlan, paid: signOn().userPlan !== 'QUILLFIN_BASIC' }),
    Settings: (ask) => ({ code: ask('get-profile').userPlan }),
    Upgrade: (ask) => {
      const own = activePlan(ask);
      // The introductory price comes first, if there is one, because it is what is paid next. The
      // billing page has the same rule with a field of another name.
      const price = own && cents(own.introPrice ?? own.effectivePrice);
      return { code: own?.productName ?? 'QUILLFIN_BASIC', next: nextPayment(ask), price };
    },
    Features: (ask) => ({ paid: ask('payments/GetPlanFeatures').features.some(({ status }) => status !== 'INACTIVE') }),
    // Without a plan, `own` is undefined: `paid` is false, while date and price are left out of
    // the comparison.
    Billing: (ask) => {
      const [own] = ask('payments/GetBilling').activeProducts;
      const price = own && cents(own.introOfferPrice ?? own.effectivePrice);
      return { paid: Boolean(own), next: own?.nextPaymentDate, price };
    },
  },
  'credit lock': { 'before a plan was bought': () => before.lock ?? {}, Status: creditLock },
  'credit account of ours': {
    'Credit Builder': (ask) => ({ balance: ownAccount(ask) && cents(ownAccount(ask)?.currentBalanceStr) }),
    Accounts: (ask) =>
      by(
        accounts(ask).filter((account) => account.isCreditBuilderReportAccount),
        () => 'balance',
        balanceOf,
      ),
  },
  'what is overdue on our credit account': {
    'Credit Builder': (ask) => {
      // `never` stands for not being overdue. Left undefined, it would be skipped, and a place
      // that still shows an old date would go unnoticed.
      const own = ownAccount(ask);
      return own ? { since: own.pastDueSinceStr ?? 'never', on_time: own.numMonthsInGoodStanding } : {};
    },
    Store: (ask) => (ownAccount(ask) ? { since: ask('GET creditaccount/store').pastDueSinceStr ?? 'never' } : {}),
    // Counts the months marked `C` in the history that the report shows, which must be as many as
    // the account's own page gives as in good standing.
    Report: (ask) =>
      by(
        reported(ask).filter((account) => account.isCreditBuilderReportAccount),
        () => 'on_time',
        ({ payStatusHistory }) => payStatusHistory.replace(/[^C]/g, '').length,
      ),
  },
  'price of a loan': {
    Offers: (ask) =>
      by(
        Object.values(offeredLoans(ask)).flat(),
        ({ offerId }) => offerId,
        ({ displayApr, monthlyPayment, estimatedFee }) => [displayApr, monthlyPayment, estimatedFee],
      ),
    // Three values are compared as one list, so a difference in any of them counts. The offers are
    // looked up again on the page that lists them with all others.
    Rates: (ask) =>
      by(
        Object.entries(offeredLoans(ask)).flatMap(([page, offers]) => rates(ask, page as LoanPageKind, offers)),
        ({ id }) => String(id),
        ({ apr, monthlyPayment, new_fee }) => [apr, monthlyPayment, new_fee],
      ),
  },
  'new alerts': {
    Menu: () => ({ count: signOn().alertsUnread }),
    // The menu has one number for both kinds of alerts, so the waiting ones of the two cards are
    // added.
    Dashboard: (ask) => ({
      count: card(ask, '#CREDIT_ALERTS').waiting.length + card(ask, '#TRANSACTION_ALERTS').waiting.length,
    }),
  },
  'what the menu shows': {
    'Sign-on': () => ({ transactions: signOn().has_transactions, debt: signOn().has_debt }),
    Transactions: (ask) => ({ transactions: transactions(ask).length > 0 }),
    'Payoff plan': (ask) => ({ debt: ask('get-debt-tool-eligibility').eligible }),
  },
  'categories that cards name': {
    Cards: (ask) =>
      by(
        categoriesOnCards(ask),
        (id) => id,
        () => 'there',
      ),
    // A card may name a category that was deleted since. It would be `gone` here and `there` in
    // the other place, which makes it a disagreement.
    Categories: (ask) => {
      const ids = new Set(mainCategories(ask).map(({ userCategoryId }) => String(userCategoryId)));
      return by(
        categoriesOnCards(ask),
        (id) => id,
        (id) => (ids.has(id) ? 'there' : 'gone'),
      );
    },
  },
  'accounts that something names': {
    'all of them': (ask) =>
      by(
        references(ask),
        (reference) => reference.join(' '),
        () => 'there',
      ),
    Accounts: (ask) => {
      // An account can be named by its own id or by the logical id of its loan, and a loan that is
      // closed may still be named, so all of these count as known.
      const ids = new Set(
        [...accounts(ask), ...closedLoans(ask)].flatMap((account) => [idOf(account), account.tradeLineLogicalId]),
      );
      return by(
        references(ask),
        (reference) => reference.join(' '),
        ([, id]) => (ids.has(id) ? 'there' : 'gone'),
      );
    },
  },
};

/** The loans that we offer to the member, by the page that lists them with all others. */
const offeredLoans = (ask: Ask): Partial<Record<LoanPageKind, LoanOffer[]>> => {
  const { carLoansEd, personalLoansEd } = ask('get-offers');
  return {
    'car-loans': Object.values(carLoansEd).flat(),
    'personal-loans': personalLoansEd.flatMap(({ offers }) => offers),
  };
};

/** The same loans as on that page, for somebody who asks for the same amount. */
const rates = (ask: Ask, page: LoanPageKind, offers: LoanOffer[]): LoanRecord[] => {
  const amt = String(offers[0]?.loanAmount);
  // Describes somebody who asks for the same amount with the same score. The ids alone aren't
  // enough: the price of a loan can depend on the amount and the score.
  const list = { page, amt, li: 'r', crd: creditCodeOf(signOn().score ?? 0) };
  const ids = offers.map(({ offerId }) => Number(offerId));
  return ask('products/compare', { ids, list }).people as LoanRecord[];
};

const nextPayment = (ask: Ask): string | undefined => {
  // Shown in the same form as on the billing page, which gives its date as text for the member.
  // Without a plan, it stays undefined.
  const day = activePlan(ask)?.nextBillingDate;
  return day && showDay(day);
};

/** Everything that refers to an account, with the account's id. */
function references(ask: Ask): [name: string, id: string][] {
  const named: [string, (string | undefined)[]][] = [
    ...transactions(ask).map((transaction): [string, (string | undefined)[]] => [
      `transaction ${transaction.id}`,
      [transaction.accountId, transaction.accountIdTo, transaction.accountIdFrom],
    ]),
    ...ask('GET budgeting/rules').map((rule): [string, (string | undefined)[]] => [
      `rule ${rule.id}`,
      [rule.accountIdTo, rule.accountIdFrom, rule.subscriptionEffectiveAccountId],
    ]),
    ...ask('GET budgeting/assets').map((asset): [string, string[]] => [`asset ${asset.id}`, asset.loans]),
    ...ask('GET budgeting/goals').map((goal): [string, (string | undefined)[]] => [
      `goal ${goal.id}`,
      [goal.accountId, ...(goal.tradelineLogicalIds ?? [])],
    ]),
  ];
  // Makes a pair for each id, so a transaction between two accounts appears twice. Ids that are
  // undefined or empty are dropped, since they name no account.
  return named.flatMap(([name, ids]) => ids.flatMap((id): [string, string][] => (id ? [[name, id]] : [])));
}

// What can happen

interface Change {
  name: CallName;
  data: object;
  /**
   * Values for the parts of the call's name that begin with a colon, such as `:id`.
   */
  params: Params;
}
/**
 * Checks the data against the call when a change is written down. Afterwards the type is just
 * `object`, so that changes of different calls fit in one list.
 */
const change = <N extends CallName>(name: N, data: Fields<N>, params: Params = {}): Change => ({
  name,
  data: data as object,
  params,
});

/** The accounts that the member has linked or added. */
const own = (ask: Ask): TradelineRecord[] => accounts(ask).filter(({ budgetingId }) => budgetingId);
/**
 * Few names on purpose, so that two accounts can end up with the same one. Places must tell them
 * apart by id.
 */
const names = ['Blue Heron', 'Everyday', 'Miranda Savings'];
const categories = { groceries: 2_000_003_000, power: 2_000_002_002, debt: 2_000_015_000 };

/**
 * A payment in cash terms that callers adjust with `more`, which comes last and replaces the
 * defaults. Days run from 20 days ago to 3 days ahead, so late entries and planned ones both
 * occur.
 */
const written = (pick: Pick, more: Partial<Fields<'POST budgeting/transactions'>>) =>
  change('POST budgeting/transactions', {
    requestId: uuid(),
    transactionDatetime: `${shiftDays(today(), pick([0, -2, -20, 3]))}T12:00:00`,
    amount: pick([12.34, 80, 250.5]),
    income: false,
    userDisplayMerchantName: pick(['Harbor Coffee', 'Lakeline Power']),
    userSubcategoryId: categories.groceries,
    accountId: '',
    labels: [],
    note: '',
    ...more,
  });

/** What members do, as far as it is possible at that moment. The service may still refuse it. */
const changes: Record<string, (ask: Ask, pick: Pick) => Change | undefined> = {
  spend: (ask, pick) =>
    written(pick, {
      userSubcategoryId: pick([categories.groceries, categories.power]),
      accountId: idOf(pick(own(ask))),
    }),
  'pay a debt': (ask, pick) =>
    written(pick, {
      userSubcategoryId: categories.debt,
      accountId: idOf(pick(own(ask))),
      accountIdTo: idOf(pick(own(ask))),
    }),
  'pay from a loan that is only in the report': (ask, pick) =>
    written(pick, { accountId: pick(reported(ask)).tradeLineLogicalId }),
  'correct a transaction': (ask, pick) => {
    // Only what members entered themselves can get another day and account. Without any, there is
    // no change, and `walk` goes on to the next step.
    const entered = transactions(ask).filter(({ userCreated }) => userCreated);
    if (!entered.length) return undefined;
    const transactionDatetime = `${shiftDays(today(), pick([0, -5, -40]))}T23:59:59`;
    return change(
      'POST budgeting/transactions/:id',
      { transactionDatetime, accountId: idOf(pick(own(ask))), income: pick([true, false]) },
      { id: pick(entered).id },
    );
  },
  'create payments in advance': (ask, pick) => {
    const { id, qfDisplayMerchantName, userDisplayMerchantName, userSubcategoryId, labels, ignored } = pick(
      ask('GET budgeting/rules/subscription-rules'),
    );
    // The rule is sent back with the values it has, so the step switches on payments in advance
    // and changes nothing else.
    const rule = { qfDisplayMerchantName, userDisplayMerchantName, userSubcategoryId, labels, ignored };
    return change('POST budgeting/rules/:id', { ...rule, subscriptionCreateTransactions: true }, { id: String(id) });
  },
  'ignore a transaction': (ask, pick) =>
    change('POST budgeting/transactions/:id', { ignored: true }, { id: pick(transactions(ask).slice(0, 50)).id }),
  'recategorize a transaction': (ask, pick) =>
    change(
      'POST budgeting/transactions/:id',
      { userSubcategoryId: pick([2_000_004_001, 2_000_007_002, 2_000_001_001]) },
      { id: pick(transactions(ask).slice(0, 50)).id },
    ),
  'rename an account': (ask, pick) =>
    change('POST budgeting/accounts/:id/user-data', { accountName: pick(names) }, { id: idOf(pick(own(ask))) }),
  'rename a loan': (ask, pick) =>
    change('save-tradeline-input', {
      inputs: [{ tradeLineLogicalId: pick(reported(ask)).tradeLineLogicalId, accountName: pick(names) }],
    }),
  'stop syncing an account': (ask, pick) =>
    change('POST budgeting/accounts/:id/unsync', {}, { id: idOf(pick(own(ask))) }),
  'set a balance': (ask, pick) =>
    change(
      'POST budgeting/accounts/:id/user-data',
      { budgetingBalance: pick([10, 2_000]), userManualBalance: true },
      { id: idOf(pick(own(ask))) },
    ),
  'repay a loan': (ask, pick) =>
    change(
      'POST budgeting/accounts/:id/user-data',
      { budgetingBalance: 0, userManualBalance: true },
      { id: idOf(pick(reported(ask).filter(({ budgetingId }) => budgetingId))) },
    ),
  'set the payment of an account': (ask, pick) =>
    change(
      'POST budgeting/rules/subscription-rules/:id',
      { subscriptionAmount: pick([333, 1_200]) },
      { id: idOf(pick(own(ask))) },
    ),
  'set a payment in the payoff plan': (ask, pick) =>
    change('save-tradeline-input', {
      inputs: [{ tradeLineLogicalId: pick(reported(ask)).tradeLineLogicalId, monthlyPayment: pick([150, 700]) }],
    }),
  'add an account': (_, pick) =>
    change('POST budgeting/accounts', {
      requestId: uuid(),
      name: pick(names),
      qfLoanType: pick(['Bank Account', 'Credit Card']),
      balance: 500,
    }),
  'link a bank': () => change('POST budgeting/accounts/link', {}),
  'sync an account again': (ask, pick) => change('POST budgeting/accounts/link', { issuer: nameOf(pick(own(ask))) }),
  'delete an account': (ask, pick) => change('DELETE budgeting/accounts/:id', {}, { id: idOf(pick(own(ask))) }),
  'buy shares': (ask, pick) =>
    change('POST investments/holdings', {
      requestId: uuid(),
      accountId: idOf(pick(own(ask).filter(({ Key }) => Key === 'inv'))),
      symbol: pick(['PLVR', 'OAKV']),
      securityName: '',
      securityType: 'stock',
      units: 3,
      costBasis: null,
      dateOfPurchase: null,
      price: null,
    }),
  'add an asset': (_, pick) =>
    change('POST budgeting/assets', {
      requestId: uuid(),
      kind: pick(['vehicle', 'other'] as const),
      name: pick(names),
      value: pick([900, 13_850]),
      loans: [],
    }),
  'delete an asset': (ask, pick) => {
    const assets = ask('GET budgeting/assets');
    return assets.length ? change('DELETE budgeting/assets/:id', {}, { id: pick(assets).id }) : undefined;
  },
  'set an amount in the budget': (_, pick) =>
    change('POST budget/set-amount', {
      yearMonth: monthOf(0),
      userCategoryId: pick([2_000_003_000, 2_000_004_000]),
      amount: pick([0, 400]),
    }),
  'delete a category': (ask, pick) => {
    // Calculations depend on the others.
    const [gone, target] = pick([
      ['Restaurants', 'Groceries'],
      ['Groceries', 'Restaurants'],
      ['Shopping', 'Travel'],
    ]).map((name) => mainCategories(ask).find(({ userCategoryName }) => userCategoryName === name)?.userCategoryId);
    // Once one of the two is deleted, its id is not found and the step is not possible. Otherwise
    // money could be moved to a category that is gone.
    return gone && target
      ? change('POST budgeting/categories/delete/:id', { mappedCategoryId: target }, { id: String(gone) })
      : undefined;
  },
  'choose a type of budget': (_, pick) =>
    change('POST budget/set-budgeting-setting', {
      budgetingMode: pick(['BY_SIMPLE', 'BY_CATEGORY', 'BY_BUCKET'] as const),
    }),
  'change the income': (_, pick) =>
    change('settings/UpdatePrivateInfo', { income: pick([40_000, 90_000]), familySize: pick([1, 4]) }),
  'recalculate the holiday budget': (_, pick) =>
    change('holidaycalculator-calculate', {
      income: pick([45_000, 70_000]),
      monthlyExpenses: pick([2_100, 2_900]),
      savings: 4_000,
      confirmed: true,
    }),
  'change income and expenses': (_, pick) =>
    change('update-income-with-expenses', {
      MonthlyExpenses: pick([1_900, 3_100]),
      OwnHome: pick([true, false]),
      MonthlyRent: null,
    }),
  'change the household': (_, pick) => change('POST spending-trimmer/household-size', { size: pick([2, 3]) }),
  'cancel the plan': (ask) => {
    const orderId = activePlan(ask)?.orderId;
    return orderId ? change('cancel-subscription', { orderId }) : undefined;
  },
  'buy a plan': (_, pick) =>
    change('POST payments/CreateOrderWithPaymentMethod', {
      requestId: uuid(),
      priceNickname: pick(['premium-year', 'premium-plus-year', 'premium-month-budget', 'premium-month-intro']),
      paymentMethodId: pick(['pm_sample_4242_1299', 'pm_sample_0341_1299']),
      skipGroupCheck: true,
    }),
  'lock the report': () => change('make_credit_lock_lock', {}),
  'change the plan': (_, pick) =>
    change('direct-change-to-plan', { nickname: pick(['premium-year', 'premium-by-month']) }),
  'keep the plan': (ask) => {
    const orderId = activePlan(ask)?.orderId;
    return orderId ? change('keep-subscription', { orderId }) : undefined;
  },
  'trade or split shares': (ask, pick) =>
    change('POST investments/activities', {
      requestId: uuid(),
      accountId: idOf(pick(own(ask).filter(({ Key }) => Key === 'inv'))),
      investmentTransactionType: pick(['Buy', 'Sell', 'Dividend', 'Split']),
      transactionDatetime: `${shiftDays(today(), pick([0, -3]))}T12:00:00`,
      ticker: pick(['GLBD', 'QTMK']),
      amount: 12,
      unitQuantity: 5,
      unitPrice: 9.4,
      sharesBefore: 10,
      sharesAfter: 20,
      description: '',
    }),
  'move money for a goal': (ask, pick) => {
    const goals = ask('GET budgeting/goals');
    if (!goals.length) return undefined;
    return change('POST budget/create-virtual-transfer', {
      requestId: uuid(),
      goalId: pick(goals).id,
      type: pick(['add', 'spend'] as const),
      amount: pick([50, 900]),
      date: shiftDays(today(), pick([0, -40])),
    });
  },
  // For everything that an account holds, so that nothing may be missing when its balance falls.
  'save for a goal': (ask) => {
    // Takes the account with the highest balance among those that don't sync, since the whole
    // balance is set aside. A later fall of the balance then leaves something missing.
    const [account] = own(ask)
      .filter(({ Key }) => ['bank', 'cash', 'inv'].includes(Key))
      .filter(({ tradeLineUserData }) => !tradeLineUserData.financialAccountUserData?.synced)
      .sort((a, b) => balanceOf(b) - balanceOf(a));
    if (!account) return undefined;
    return change('POST budget/save-savings-goal', {
      requestId: uuid(),
      name: 'New roof',
      goalReason: 'house',
      goalType: 'TARGET_GOAL',
      goalAmount: 9_000,
      goalDate: null,
      accountId: idOf(account),
      goalAmountSofar: balanceOf(account) / 100,
    });
  },
  'delete a goal': (ask, pick) => {
    const goals = ask('GET budgeting/goals');
    return goals.length ? change('POST budget/delete-savings-goal', { goalId: String(pick(goals).id) }) : undefined;
  },
  'confirm or dispute an alert': (ask, pick) => {
    // The first unread event is answered. When nothing is unread, this gives undefined and the
    // step is left out.
    const [event] = ask('get-timeline-events', { limit: 99, offset: 0, unread: true }).events;
    return event && change('timeline_confirm', { params: { eventID: event.eventId, value: pick([true, false]) } });
  },
  'switch autopay': (_, pick) =>
    change('POST creditaccount/UpdateAutopaySettings', { autopayOptIn: pick([true, false]) }),
  'pay for what was bought': (_, pick) =>
    change('POST creditaccount/SchedulePayment', {
      requestId: uuid(),
      amountCents: pick([1_000, 2_500]),
      payOnDate: shiftDays(today(), pick([0, 5])),
    }),
  'buy in the store': (_, pick) =>
    change('POST creditaccount/BuyProduct', {
      requestId: uuid(),
      productId: pick(['first-home', 'budget-workbook']),
    }),
};

/** To which day the clock moves. */
const days: Record<string, () => string> = {
  'next day': () => shiftDays(today(), 1),
  'next month': () => `${monthOf(-1)}-02`,
  'January 31': () => `${Number(today().slice(0, 4)) + 1}-01-31`,
  'February 29': () => (today() < '2028-02-29' ? '2028-02-29' : shiftDays(today(), 1)),
  'next year': () => shiftMonths(today(), 12),
};

// The walk

interface Step {
  /**
   * Decides which ids the step makes. It stays with the step when others are dropped, unlike its
   * place in the list.
   */
  number: number;
  title: string;
  /**
   * A step has either a change or a day, and `take` looks at the day first.
   */
  change?: Change;
  day?: string;
}

/** Ids follow from the step, so that they stay the same when the steps before it are left out. */
const at = { step: 0, made: 0 };
/**
 * The third id in step 4 is `s4-3-0-0-0`. It has five parts because the type of `randomUUID` asks
 * for them.
 */
const uuid = () => `s${at.step}-${(at.made += 1)}-0-0-0` as const;
crypto.randomUUID = globalThis.crypto.randomUUID = uuid;
// Modules that import `randomUUID` by name have a binding of their own, which changes only with
// this call. Without it, they would go on making random ids, and steps could not be repeated.
syncBuiltinESMExports();

/**
 * Shared by `call` and `signOn`. `start` replaces it, because a visit belongs to the state in
 * which it was made.
 */
let visit = visitOf(undefined);
/** The net worth by day, as the page said on that day. */
let past: Facts = {};
/** The day on which each account or asset was added in this walk. */
const addedOn = new Map<string, string>();
/** What the last step mustn't have changed. */
let before: { saved?: Facts; lock?: Facts; budget?: Facts; owed?: Facts } = {};

const call: Ask = (name, data, params = {}) => {
  // Puts the parameters into the name, so `:id` becomes the encoded id. A missing one becomes an
  // empty text.
  const called = name.replace(/:(\w+)/g, (_, key: string) => encodeURIComponent(params[key] ?? ''));
  const entry = find(called);
  if (!entry) throw new Error(`No call "${called}"`);
  const headers: Params = { sessionid: visit.session?.id ?? '', privateid: state.members[0]?.privateId ?? '' };
  // The data is copied, because steps are taken again while a walk is shortened. If a handler
  // changed the object it gets, the next attempt would begin with other data.
  const { status, body } = answer(entry, called, structuredClone(data ?? {}), { visit, header: (key) => headers[key] });
  // Any other status ends the whole run as an error. A refusal that comes as a normal answer
  // passes, and the walk goes on.
  if (status !== 200) throw new Error(`"${called}" answered ${status}`);
  return body as never;
};

/** Asks each question once. */
function asker(): Ask {
  // Valid as long as the state stays the same, so a new asker is made for each comparison and for
  // each choice of a change. Kept longer, it would give old answers.
  const answers = new Map<string, unknown>();
  return (name, data, params) => {
    const key = JSON.stringify([name, data, params]);
    if (!answers.has(key)) answers.set(key, call(name, data, params));
    return answers.get(key) as never;
  };
}

const seeded = new Map<string, string>();

/** A sample member on the first day, as somebody who has just signed in. */
function start(member: string): void {
  setClock('2026-12-24T12:00:00');
  Object.assign(at, { step: 0, made: 0 });
  // The sample is made once for each member and kept as text. Later starts read that text, which
  // matters because shortening a walk starts again for each step.
  if (!seeded.has(member)) {
    reset();
    // The others are removed, since `call` and the rest of the walk take the first member as the
    // one who is signed in.
    state.members = state.members.filter(({ email }) => email.startsWith(`${member}@`));
    seeded.set(member, textOfState({ ...state, visits: new Map() }));
  }
  // Fills the shared object in place, so that modules that imported `state` see the new one. The
  // visit has to follow, as it is made for that state.
  Object.assign(state, stateOfText(seeded.get(member) ?? ''));
  visit = visitOf(undefined);
  if (state.members[0]) signIn(visit, state.members[0], true);
  // What was remembered belongs to the walk before. Left in place, it would be compared with a
  // member to whom it never applied.
  past = {};
  addedOn.clear();
  before = {};
  // Without autopay, payments are missed until a walk makes them.
  if (ownAccount(call)) call('POST creditaccount/UpdateAutopaySettings', { autopayOptIn: false });
  const widgets = cards.map(([type, sett]) => ({ type, ...(sett && { sett }) }));
  // Done through the service like any other request, and after signing in. The counter stands at
  // step 0, so ids made here are the same at each start.
  call('POST widgets/dashboardsettings', { dashboardName, live: false, widgets, customizationOptions: null });
}

/** The target gets the budget of the deleted category. */
function budgetAfterDeletion(ask: Ask, { data, params }: Change): Facts {
  // Takes the amount of the deleted category out of the list, then adds it to the target. If
  // Groceries have 400 and Restaurants 150, deleting Restaurants must leave 550 for Groceries. It
  // is worked out before the change, from what the budget says then.
  const { [params['id'] ?? '']: moved = 0, ...budgeted } = budgetedFor(ask);
  const target = String((data as { mappedCategoryId: number }).mappedCategoryId);
  return { ...budgeted, [target]: (budgeted[target] ?? 0) + moved };
}

/** The money that has moved before today. */
const earlierMoney = (): string =>
  JSON.stringify(
    transactions(call)
      .filter(({ transactionDatetime }) => transactionDatetime < today())
      .map(({ id, transactionDatetime, amount, income, accountId, accountIdTo, accountIdFrom }) => [
        [id, transactionDatetime, amount, income],
        [accountId, accountIdTo, accountIdFrom],
      ]),
  );

function take({ number, change: wanted, day }: Step): void {
  // While a change is being chosen, ids are counted from 0. Here the count starts at 100, so ids
  // made by the service are the same whether the step was just chosen or is taken again, when
  // nothing is chosen.
  Object.assign(at, { step: number, made: 100 });
  // Id and kind together, because an account and an asset might have the same id.
  const owned = (): Set<string> => new Set(worthRows(call).map(({ id, kind }) => id + kind));
  const known = owned();
  const told_of = earlierMoney();
  // Filled for the four changes that have something to preserve, and empty after others. It must
  // be read before the change is made, and it replaces what the step before left.
  before = {
    ...(wanted?.name === 'POST budget/delete-savings-goal' && { saved: savedEarlier(call) }),
    ...(wanted?.name === 'POST payments/CreateOrderWithPaymentMethod' && { lock: creditLock(call) }),
    ...(wanted?.name === 'POST budgeting/categories/delete/:id' && { budget: budgetAfterDeletion(call, wanted) }),
    ...(wanted?.name === 'POST budgeting/accounts/:id/user-data' && { owed: owedEarlier(call) }),
  };
  if (day) {
    // Noted before the clock moves, as the last word of that day. From then on, the chart must
    // show the same for it.
    past[today()] = cents(call('net-worth/history').netWorth);
    return setClock(`${day}T12:00:00`);
  }
  if (wanted?.name === 'POST budgeting/accounts/link') linkBank(wanted.data);
  else if (wanted) call(wanted.name, wanted.data as never, wanted.params);
  // A new account, or money that is entered, corrected or deleted later, also changes the net worth of earlier days, so
  // what was remembered of them no longer applies.
  // So does deleting what was only added some days ago, because that was a mistake.
  const now = owned();
  // Found by comparing the rows before and after, since a single change can add or remove several,
  // such as when a bank is linked.
  const gone = [...known].filter((row) => !now.has(row));
  // What was there from the beginning has no entry, and the empty text comes before any day, so
  // deleting it is no mistake. On 2026-12-24, something added on the 18th counts as one, but not
  // if it was added on the 17th.
  const is_mistake = gone.some((row) => (addedOn.get(row) ?? '') > shiftDays(today(), -7));
  const added = [...now].filter((row) => !known.has(row));
  for (const row of added) addedOn.set(row, today());
  // Forgets all days, not just those affected. The next move of the clock begins to collect them
  // again.
  if (added.length || is_mistake || earlierMoney() !== told_of) past = {};
}

/** Links a bank, and ends its first sync at once. */
function linkBank(wish: object): void {
  // Refused on the free plan.
  const { url } = call('POST budgeting/accounts/link', wish) as { url?: string };
  if (!url) return;
  // Does what the bank's page would do when it leads back: the ticket is what follows the first
  // equals sign in the address.
  call('GET /linked', { outcome: 'linked', ticket: url.split('=')[1] ?? '' });
  const { sync } = state.members[0]?.money ?? {};
  // Makes the sync look as if it had begun long ago, so that the next question about its status
  // ends it. Otherwise the accounts would depend on how much time has passed.
  if (sync) sync.begun = 0;
  call('GET budgeting/accounts/sync-status');
}

/** The facts on which places disagree, with what each place says. */
function disagreements(only?: string): Map<string, string> {
  const ask = asker();
  const different = new Map<string, string>();
  for (const [fact, places] of Object.entries(figures)) {
    if (only && fact !== only) continue;
    // Reads the places of one fact through the same asker, so that they judge the same answers and
    // a shared question is asked once.
    const answers = Object.entries(places).map(([place, read]) => [place, read(ask)] as const);
    for (const key of new Set(answers.flatMap(([, facts]) => Object.keys(facts)))) {
      // Undefined means that a place says nothing on this key. Null is a value and can disagree.
      // Values are compared as JSON, so lists work too, and `1` differs from `"1"`.
      const says = answers.flatMap(([place, facts]) =>
        facts[key] === undefined ? [] : [[place, JSON.stringify(facts[key])] as const],
      );
      // One key is enough for each fact: the first on which places differ is kept, and the others
      // are likely to have the same cause.
      if (new Set(says.map(([, value]) => value)).size < 2 || different.has(fact)) continue;
      different.set(fact, `${key}: ${says.map((row) => row.join(' ')).join(', ')}`);
    }
  }
  return different;
}

/** Leaves out one step after another, as long as the fact is still in dispute. */
function shortest(member: string, steps: Step[], fact: string): Step[] {
  // Walks the steps from the beginning and looks at this one fact. It changes the shared state, so
  // whoever calls `shortest` has to restore it afterwards.
  const leadsThere = (some: Step[]): boolean => {
    start(member);
    some.forEach(take);
    return disagreements(fact).has(fact);
  };
  // Tries the latest steps first. `left` begins with all steps, and whatever can be left out stays
  // out for the attempts that follow. Steps keep their numbers, so the remaining ones make the
  // same ids as before.
  return steps.reduceRight((left, step) => {
    const fewer = left.filter((other) => other !== step);
    return leadsThere(fewer) ? fewer : left;
  }, steps);
}

const textOf = ({ title, change: wanted, day }: Step): string =>
  `\n    ${title}: ${day ?? [wanted?.name, JSON.stringify(wanted?.data), JSON.stringify(wanted?.params)].join(' ')}`;

/**
 * Kept across all walks, by fact, so a fact that was reported in one walk isn't shortened again in
 * the next.
 */
const problems = new Map<string, string>();

function walk(number: number): void {
  // All choices of a walk come from this one picker: the member, the titles and the data. The same
  // number therefore leads to the same walk.
  const pick = picker(number);
  const member = pick(['member', 'monthly', 'sharer']);
  const steps: Step[] = [];
  start(member);
  // Step 0 changes nothing, so places that disagree from the start are reported without any steps.
  for (let step = 0; step <= 12; step += 1) {
    if (step) {
      // Set before the change is chosen, as choosing may already need ids, which have to belong to
      // this step.
      Object.assign(at, { step, made: 0 });
      // Time passes about as often as members do something.
      const title = pick([...Object.keys(changes), ...Array.from({ length: 4 }, () => Object.keys(days)).flat()]);
      const wanted = changes[title]?.(asker(), pick);
      // The change wasn't possible, so the step is dropped without a comparison: nothing has
      // happened since the last one.
      if (!wanted && !days[title]) continue;
      const next = { number: step, title, ...(wanted ? { change: wanted } : { day: days[title]?.() }) };
      steps.push(next);
      // The step is in the list before it is taken, so `shortest` gets it along with those before.
      take(next);
    }
    // Each fact is reported once, so that it hides no other.
    const fresh = [...disagreements()].filter(([fact]) => !problems.has(fact));
    for (const [fact, says] of fresh) {
      const way = shortest(member, steps, fact).map(textOf).join('') || ' from the start';
      problems.set(fact, `${fact} (${member}, walk ${number})\n  ${says}${way}`);
    }
    if (!fresh.length) continue;
    // Shortening has left the state of its last attempt. All steps are taken again, so that the
    // walk goes on from where it was.
    start(member);
    steps.forEach(take);
  }
}

const first = Number(process.argv[2] ?? 1);
// Forty walks from the first number on, so a reported walk can be repeated first by giving its
// number, though it then runs without the facts found in earlier walks.
for (let number = first; number < first + 40; number += 1) walk(number);
console.log([...problems.values()].join('\n\n') || 'All places agree.');
// Sets the code and lets the process end by itself, so that the printed text isn't cut off.
process.exitCode = problems.size ? 1 : 0;
