/**
 * What members have decided about their purchases and their budget stays so until they change it themselves. What they
 * have corrected is as if it had never been wrong.
 *
 * - `purchases`: once a rule is deleted, its merchant's purchases are as if there had never been one. A walk is taken
 *   with and without the rule, and what the member has edited, split and renamed meanwhile must be the same.
 * - `budget`: whatever else changes, each category keeps its amount in each month, and months that are over stay.
 * - `entries`: it makes no difference when something was entered, or after which mistake. A walk is taken without mistakes
 *   and with them, and in the end, all pages must say the same.
 *
 * If something is different, the shortest way there is printed.
 *
 *     node service/decisions.test.ts           the usual walks
 *     node service/decisions.test.ts 500       others: each number from there on is a walk of its own
 */
import type { BudgetingMode } from '../contract/budget.ts';
import { shiftMonths } from '../contract/days.ts';
import type { NewTransaction, TransactionRecord } from '../contract/transactions.ts';
import { dayFromNow, setClock } from './core/clock.ts';
import { openLoans } from './figures/account.ts';
import { askAs, memberNamed } from './handlers/ask-as.ts';
import './handlers/index.ts';
import { firstCategories, roles } from './records/money-categories.ts';
import { reset } from './sample/reset.ts';
import { cashId } from './seed/money.ts';
import { state, stateOfText, textOfState } from './state.ts';
import { type Pick, picker } from './walks.ts';

type Ask = ReturnType<typeof askAs>;
/** What can happen, by its name. Each change returns what it was about, and throws a `Fault` if something is wrong. */
type Changes = Record<string, (ask: Ask, pick: Pick) => unknown>;
/**
 * Marks a broken promise. `take` turns a `Fault` into a result with its message and throws any
 * other error again, so a crash ends the run instead of counting as a finding.
 */
class Fault extends Error {}

const begin = '2026-12-24T12:00:00';
setClock(begin);
reset();
state.members.splice(1);
/**
 * The state with one member and without visits, as text. `take` builds a new state from it for
 * each walk, so that nothing a walk changes reaches the next one.
 */
const seeded = textOfState({ ...state, visits: new Map() });

const merchant = 'Greenleaf Market';
const idOf = (category: string): number => firstCategories.get(category) ?? 0;
const [groceries, health, shopping, travel, family] = [
  idOf('Groceries'),
  idOf('Health'),
  idOf('Shopping'),
  idOf('Travel'),
  idOf('Family'),
];

// Purchases

const bought = (): TransactionRecord[] =>
  (state.members[0]?.money.transactions ?? []).filter((purchase) => purchase.qfDisplayMerchantName === merchant);
/**
 * Describes purchases by what a member sees, without ids, because the parts of a split may get
 * other ids in another walk. Purchases that were split are left out, as their parts stand for
 * them. Labels and lines are sorted, so order makes no difference.
 */
const texts = (): string[] =>
  bought()
    .filter(({ isSplit }) => !isSplit)
    .map(({ transactionDatetime, amount, userDisplayMerchantName, labels, ignored, ...purchase }) =>
      [
        transactionDatetime.slice(0, 10),
        amount,
        userDisplayMerchantName,
        `${purchase.userCategoryName} > ${purchase.userSubcategoryName}`,
        labels.toSorted().join(),
        ignored ? 'ignored' : '',
      ].join(' '),
    )
    .sort();
/**
 * Read once at the start, while the state still holds these purchases; `reset(['empty'])` below
 * replaces it. Walks of purchases restore the same text, so these ids are valid in them too.
 */
const ids = bought().map(({ id }) => id);
const edit =
  (changes: (pick: Pick) => Partial<TransactionRecord>) =>
  (ask: Ask, pick: Pick): unknown => {
    // The id is drawn first, then the data. With the same step number, the picker gives the same
    // draws, so the walks with and without the rule edit the same purchase in the same way.
    const [id, data] = [pick(ids.slice(0, 3)), changes(pick)];
    ask('POST budgeting/transactions/:id', data, { id });
    return [id, data];
  };

const edits: Changes = {
  'moves a purchase': edit((pick) => ({ userSubcategoryId: pick([travel, family]) })),
  'renames a purchase': edit(() => ({ userDisplayMerchantName: 'Party' })),
  'labels a purchase': edit(() => ({ labels: ['Mine'] })),
  'adds a label to a purchase': (ask, pick) => {
    const id = pick(ids.slice(0, 3));
    // The labels are read first and sent back with one more. While the rule is there, they may
    // include its `Ruled`, which has to be gone again once the rule is deleted.
    const { labels } = ask('GET budgeting/transactions/:id', {}, { id });
    ask('POST budgeting/transactions/:id', { labels: [...labels, 'Also mine'] }, { id });
    return id;
  },
  'counts a purchase': edit(() => ({ ignored: false })),
  'splits a purchase': (ask, pick) => {
    const id = pick(ids.slice(0, 3));
    const { amount, userDisplayMerchantName, userSubcategoryId } = ask('GET budgeting/transactions/:id', {}, { id });
    // Works in whole cents, so that no fraction of a cent is left over: 42.1 becomes 4210, less
    // 500 is 3710, and the rest is 37.1. Together with the 5 for flowers, the parts add up to the
    // purchase.
    const rest = { userDisplayMerchantName, userSubcategoryId, amount: (Math.round(amount * 100) - 500) / 100 };
    const parts = [rest, { userDisplayMerchantName: 'Flowers', userSubcategoryId: family, amount: 5 }];
    ask('POST budgeting/transactions/:id/split', { requestId: '', parts }, { id });
    return id;
  },
  'renames a category': (ask, pick) => {
    const data = { userCategoryId: pick([groceries, health]), name: pick(['Food', 'Well-being']) };
    ask('POST budget/set-name', data);
    return data;
  },
  'merges a category': (ask, pick) => {
    const id = pick([groceries, health]);
    ask('POST budgeting/categories/delete/:id', { mappedCategoryId: shopping }, { id: String(id) });
    return id;
  },
};

/**
 * Without a rule for the merchant, this is the text `undefined`, an id that no rule is expected to
 * have.
 */
const ruleId = (ask: Ask): string =>
  String(ask('GET budgeting/rules').find((rule) => rule.qfDisplayMerchantName === merchant)?.id);
const rules: Changes = {
  'sets the rule': (ask, pick) => {
    const data = {
      qfDisplayMerchantName: merchant,
      userDisplayMerchantName: pick([merchant, 'Greens']),
      userSubcategoryId: pick([-1, health, idOf('Books')]),
      labels: pick([[], ['Ruled']]),
      ignored: pick([true, false]),
      applyToAllUnmodified: true,
      applyToAllModified: pick([true, false]),
    };
    // Tries to change the rule that is there. If the answer is an error, as when there is no rule
    // yet, the same data makes a new one, so this step works at any place in a walk.
    const { error } = ask('POST budgeting/rules/:id', data, { id: ruleId(ask) });
    if (error) ask('POST budgeting/rules', { ...data, requestId: '' });
    return data;
  },
  'sets its schedule': (ask, pick) => {
    // A schedule may not touch what `texts` shows, even if one purchase is then taken out of the
    // subscription. Both requests lie between the two readings, so either of them can cause the
    // fault.
    const before = texts().join('\n');
    const data = { subscription: true, subscriptionFrequency: 'MONTHLY', subscriptionDay: pick(['3', '9']) } as const;
    ask('POST budgeting/rules/:id', data, { id: ruleId(ask) });
    const ends = pick([true, false]);
    if (ends) ask('POST budgeting/transactions/:id', { subscription: false }, { id: pick(ids.slice(0, 3)) });
    if (texts().join('\n') !== before) throw new Fault('Purchases have changed with the schedule.');
    return { ...data, ends };
  },
};

// The budget

const monthOf = (later: number): string => shiftMonths(`${dayFromNow(0).slice(0, 7)}-01`, later).slice(0, 7);
const modes: BudgetingMode[] = ['BY_CATEGORY', 'BY_SUBCATEGORY', 'BY_BUCKET'];

/** What the budget of a month says: of each category or, for a month that is over, in the way it was budgeted. */
function budgeted(ask: Ask, month: string): string {
  // Asked without a mode first, to learn in which one the month was budgeted. A month that is over
  // is then asked for again in that mode; the others are asked for by category, so that a new type
  // of budget doesn't change their lines.
  const { originalBudgetingMode: then } = ask('POST budget/month', { yearMonth: month });
  // Comparing texts works because both have the form `2026-12`, where the order of letters is the
  // order of time.
  const is_over = month < monthOf(0);
  const { categories, budget_summary: sums } = ask('POST budget/month', {
    yearMonth: month,
    budgetingMode: is_over ? then : 'BY_CATEGORY',
  });
  // Rows without an amount are left out, so an amount of 0 reads the same as none.
  const rows = categories.filter(({ amount }) => amount).map(({ userCategoryId: id, amount }) => `${id} ${amount}`);
  // The text begins with the month, and `keeping` relies on that: it cuts the first seven
  // characters off to ask for the same month again.
  return [month, ...(is_over ? [sums.budgeted, sums.budgetedIncome] : rows.sort())].join(', ');
}

/** Makes a change after which these months must still have the same budget. */
function keeping(ask: Ask, months: string[], change: () => void): void {
  const before = months.map((month) => budgeted(ask, month));
  change();
  // Asks for each month again after the change and stops at the first that differs. `place` links
  // a text to its month, as both lists have the same order.
  const wrong = before.find((text, place) => text !== budgeted(ask, months[place] ?? ''));
  if (wrong) throw new Fault(`${wrong}\n    is now ${budgeted(ask, wrong.slice(0, 7))}`);
}

/**
 * A function, because the clock moves within a walk and other months are over then.
 */
const over = (): string[] => [-1, -2].map(monthOf);
const budget: Changes = {
  'sets an amount': (ask, pick) => {
    const data = {
      yearMonth: monthOf(pick([0, 1, 2])),
      userCategoryId: pick([groceries, health]),
      amount: pick([0, 70, 400]),
    };
    // An amount may also count for the months after its own, so only earlier ones must stay. In
    // December, an amount for February leaves October, November, December and January to be
    // checked.
    const rest = [...over(), ...[0, 1].map(monthOf).filter((month) => month < data.yearMonth)];
    keeping(ask, rest, () => ask('POST budget/set-amount', data));
    return data;
  },
  'changes the type': (ask, pick) => {
    const budgetingMode = pick(modes);
    keeping(ask, [...over(), ...[0, 1, 2].map(monthOf)], () =>
      ask('POST budget/set-budgeting-setting', { budgetingMode }),
    );
    return budgetingMode;
  },
  'moves a category to another bucket': (ask, pick) => {
    const { buckets } = state.members[0]?.money.plan ?? { buckets: [] };
    if (!buckets.length) return null;
    const data = { bucketId: pick(buckets).id, userCategoryId: pick([groceries, health, travel]) };
    keeping(ask, [...over(), ...[0, 1, 2].map(monthOf)], () => ask('POST budget/assign-category-to-bucket', data));
    return data;
  },
  'adds a bucket': (ask, pick) =>
    keeping(ask, over(), () => {
      ask('POST budget/add-bucket', { requestId: '', name: 'Fun', yearMonth: monthOf(0), amount: 90 });
      // Read after the request, as the bucket isn't in the plan before. The last but one is taken
      // for the new bucket.
      const bucketId = state.members[0]?.money.plan.buckets.at(-2)?.id ?? 0;
      ask('POST budget/assign-category-to-bucket', { bucketId, userCategoryId: pick([groceries, health]) });
    }),
  'deletes a bucket': (ask) => {
    const { buckets } = state.members[0]?.money.plan ?? { buckets: [] };
    keeping(ask, over(), () => ask('POST budget/delete-bucket', { bucketId: buckets.at(-2)?.id ?? 0 }));
  },
  'merges a category and sets the other': (ask) => {
    keeping(ask, over(), () => {
      ask('POST budgeting/categories/delete/:id', { mappedCategoryId: shopping }, { id: String(idOf('Restaurants')) });
      ask('POST budget/set-amount', { yearMonth: monthOf(0), userCategoryId: shopping, amount: 33 });
    });
    // The amount was set for this month only, and must still be there two months later.
    if (!budgeted(ask, monthOf(2)).includes(`${shopping} 33`)) throw new Fault('The amount ends too soon.');
  },
  'waits for the next month': () => setClock(`${monthOf(1)}-09T12:00:00`),
};

// Entries

reset(['empty']);
state.members.splice(1);
/**
 * The second starting point, for entries: a member of the `empty` sample. Walks of entries pass it
 * to `take` as `from`.
 */
const nothingLinked = textOfState({ ...state, visits: new Map() });
const [member] = state.members;

type Entry = Omit<NewTransaction, 'requestId' | 'transactionDatetime' | 'labels' | 'note'>;
const idOfLoan = (name: string): string =>
  (member && openLoans(member).find((loan) => loan.accountName === name)?.tradeLineLogicalId) ?? '';
const spends = (userDisplayMerchantName: string, amount: number, userSubcategoryId: number): Entry => ({
  userDisplayMerchantName,
  amount,
  userSubcategoryId,
  income: false,
  accountId: cashId(member?.privateId ?? ''),
});
const facts: Record<string, Entry> = {
  'buys something': spends('Corner Shop', 40, groceries),
  'pays a bill': spends('Elm Gym', 25, health),
  'pays a loan': { ...spends('Loan', 126, roles.debt), accountIdTo: idOfLoan('Summit Personal Loan') },
  'pays a debt collector': { ...spends('Debt', 10, roles.debt), accountIdTo: idOfLoan('Ridgeline Recovery') },
};
/** What is wrong until it is corrected; null if nothing is entered before. */
const mistakes: (Partial<Entry> | null)[] = [
  null,
  { amount: 4_000 },
  { amount: 1 },
  { userDisplayMerchantName: 'Mistake' },
  { userSubcategoryId: travel },
  { income: true },
];

/** Every entry is followed by some days or weeks, after which mistakes are corrected. */
const entries = (makes_mistakes: boolean): Changes =>
  Object.fromEntries(
    Object.entries(facts).map(([title, fact]) => [
      title,
      (ask, pick) => {
        // Fixed before the clock moves, so that a correction some weeks later still carries the
        // day of the purchase.
        const transactionDatetime = `${dayFromNow(0)}T23:59:59`;
        const add = (entry: Entry): string | undefined =>
          ask('POST budgeting/transactions', { ...entry, transactionDatetime, requestId: '', labels: [], note: '' })
            .transactions[0]?.id;
        // All three are drawn in both walks, even where only the days are used. That way the clock
        // moves equally far with and without mistakes, and the pages can be compared.
        const [mistake, days, changes] = [pick(mistakes), pick([3, 20, 40]), pick([true, false])];
        // With a mistake, its fields replace those of the fact, such as 4,000 instead of 40. If
        // the mistake is null, nothing is entered yet and `id` stays empty.
        const id = makes_mistakes ? mistake && add({ ...fact, ...mistake }) : add(fact);
        setClock(`${dayFromNow(days)}T12:00:00`);
        if (!makes_mistakes) return undefined;
        // Sends the whole fact, so whichever field was wrong is overwritten. Otherwise the wrong
        // entry is deleted, if there is one, and the fact is entered late with its old date.
        if (id && changes) ask('POST budgeting/transactions/:id', fact, { id });
        else {
          if (id) ask('DELETE budgeting/transactions/:id', {}, { id });
          add(fact);
        }
        return [mistake, days, changes ? 'changes it' : 'enters it again'];
      },
    ]),
  );

/**
 * Keys that may differ between two walks although the pages say the same. Everything below such a
 * key is skipped as well.
 */
const passing = ['id', 'budgetingBalanceDate'];
/**
 * Turns an answer into lines of path and value. Places in lists are left out: `{ a: [{ b: 1 }, {
 * b: 2 }] }` under `report` gives `report a b: 1` and `report a b: 2`. Empty lists and objects
 * give no line.
 */
const linesOf = (value: unknown, path: string): string[] =>
  value && typeof value === 'object'
    ? Object.entries(value).flatMap(([key, part]) =>
        passing.includes(key) ? [] : linesOf(part, Array.isArray(value) ? path : `${path} ${key}`),
      )
    : [`${path}: ${String(value)}`];

/** What the pages say after the next credit report, and once another purchase has come from a file. */
function pages(ask: Ask): string[] {
  setClock(`${monthOf(1)}-02T12:00:00`);
  const file = `Date,Description,Amount\n${dayFromNow(0)},CORNER SHOP,-9.99`;
  const account_map = { '': cashId(member?.privateId ?? '') };
  const request_json = { preview: false, account_map, positive_amounts: 'income' } as const;
  ask('POST budgeting/transactions/importFlow/:source', { file, request_json }, { source: 'csv' });
  return [
    ...linesOf(ask('get-report'), 'report'),
    ...linesOf(ask('net-worth/history'), 'net worth'),
    ...linesOf(ask('get-debt-tool-eligibility'), 'debts'),
    ...linesOf(ask('GET budgeting/rules'), 'rules'),
    ...linesOf(ask('POST budgetingsearch/merchants', {}), 'merchants'),
    ...linesOf(ask('POST spending-trimmer/data', {}), 'trimmer'),
    ...linesOf(ask('POST budget/month', { yearMonth: monthOf(-1) }), 'budget'),
  ].sort();
}

// Walks

interface Step {
  title: string;
  /**
   * Seeds the picker of this step alone, so that it draws the same when other steps are left out.
   */
  number: number;
}

/** Returns what was done, and what is wrong in the end. */
function take(
  changes: Changes,
  steps: Step[],
  end?: (ask: Ask) => void,
  from = seeded,
): { done: string[]; fault?: string } {
  setClock(begin);
  // Fills the object that other modules have imported, instead of replacing it, so that they see
  // the restored state too.
  Object.assign(state, stateOfText(from));
  const ask = askAs(memberNamed('member'));
  const done: string[] = [];
  try {
    for (const { title, number } of steps) {
      // The title is noted before the change runs, so the step that throws is in the list as well.
      // Once it succeeds, the line gets what it returned.
      const place = done.push(title) - 1;
      done[place] = `${title}: ${JSON.stringify(changes[title]?.(ask, picker(number)))}`;
    }
    end?.(ask);
  } catch (error) {
    if (!(error instanceof Fault)) throw error;
    return { done, fault: error.message };
  }
  return { done };
}

const kinds: Record<string, { titles: string[]; walk: (steps: Step[]) => ReturnType<typeof take> }> = {
  purchases: {
    titles: [...Object.keys(edits), ...Object.keys(rules), ...Object.keys(rules)],
    walk: (steps) => {
      // The walk without the rule. Its result is ignored; what counts is the state it leaves,
      // which `texts` must read before the next `take` restores the beginning.
      take(
        edits,
        steps.filter(({ title }) => title in edits),
      );
      const right = texts();
      return take({ ...edits, ...rules }, steps, (ask) => {
        ask('DELETE budgeting/rules/:id', {}, { id: ruleId(ask) });
        const wrong = texts().find((text) => !right.includes(text));
        if (wrong) throw new Fault(`Without the rule, there is no "${wrong}".`);
      });
    },
  },
  budget: {
    titles: [...Object.keys(budget), 'sets an amount', 'changes the type'],
    walk: (steps) => take(budget, steps),
  },
  entries: {
    titles: Object.keys(facts),
    walk: (steps) => {
      let right: string[] = [];
      take(entries(false), steps, (ask) => (right = pages(ask)), nothingLinked);
      return take(
        entries(true),
        steps,
        (ask) => {
          // Both lists are sorted, so lines are compared place by place. The first that differs is
          // reported.
          const wrong = pages(ask).find((line, place) => line !== right[place]);
          if (wrong) throw new Fault(`Without mistakes, there is no "${wrong}".`);
        },
        nothingLinked,
      );
    },
  },
};

const problems: string[] = [];
const first = Number(process.argv[2] ?? 1);
for (const [kind, { titles, walk }] of Object.entries(kinds)) {
  // Allows three more problems for each kind, so that one kind with many doesn't keep the next
  // from being walked.
  const most = problems.length + 3;
  for (let number = first; number < first + 40 && problems.length < most; number++) {
    const pick = picker(number * 7_919);
    let steps = Array.from({ length: 8 }, (_, place) => ({ title: pick(titles), number: number * 100 + place }));
    if (!walk(steps).fault) continue;
    // The loop goes over the first list of steps while `steps` is replaced by shorter ones, so
    // each step is tried once. A step is dropped if some fault remains without it, even a
    // different one.
    for (const step of steps) {
      const fewer = steps.filter((other) => other !== step);
      if (walk(fewer).fault) steps = fewer;
    }
    // Walked once more, because the last attempt may have been one without a fault.
    const { done, fault } = walk(steps);
    problems.push([`Walk ${number}, ${kind}: ${fault}`, ...done].join('\n    '));
  }
}
console.log(problems.join('\n\n') || 'Everything stays as members have decided.');
process.exitCode = problems.length ? 1 : 0;
