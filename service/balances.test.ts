/**
 * Accounts that are kept by hand have on each day what they really had, whatever the order in which the member enters it.
 *
 * A walk invents what happens to some accounts. The member enters it on its day, late or wrong at first, enters other
 * things that never happened, and sometimes looks up a balance. In the end, each balance must be the one on paper. If one
 * isn't, the shortest way there is printed.
 *
 *     node service/balances.test.ts           the usual walks
 *     node service/balances.test.ts 500       others: each number from there on is a walk of its own
 */
import { shiftDays } from '../contract/days.ts';
import { sum } from './core/cents.ts';
import { match } from './accounts/linking.ts';
import { accountId, accountsOf, openLoans } from './figures/account.ts';
import { balance } from './figures/balances.ts';
import { askAs } from './handlers/ask-as.ts';
import './handlers/index.ts';
import { importFile } from './money/import.ts';
import { roles } from './records/money-categories.ts';
import { goTo, startUnlinked } from './sample/test-steps.ts';
import { type Pick, picker } from './walks.ts';

const end = 80;
const dayAt = (day: number): string => shiftDays('2026-12-25', day);

/** Money that leaves an account. Without `to`, it is for a shop; without `from`, it is pay. */
interface Flow {
  from?: string;
  to?: string;
  amount: number;
  day: number;
}

/** Something that the member does on a day. */
interface Step {
  day: number;
  text: string;
  add?: string;
  lookUp?: string;
  /** The account whose file is imported. */
  file?: string;
  /** Which card of the credit report is the same as Card; null if none is. */
  same?: string | null;
  /** What is entered, corrected or, if it is null, deleted. */
  entry?: { key: string; flow: Flow | null };
}

/** What has really happened, and how the member tells it. */
interface Story {
  flows: Flow[];
  steps: Step[];
}

const types: Record<string, string> = {
  Checking: 'Bank Account',
  Savings: 'Bank Account',
  June: 'Installment Loan',
  Card: 'Credit Card',
  'New savings': 'Bank Account',
  'Car loan': 'Car Loan',
};
const first: Record<string, number> = { Checking: 9_000, Savings: 2_500, June: 3_000, Card: 900 };
const isLoan = (name: string): boolean => types[name] !== 'Bank Account';

const hadOn = (name: string, day: number, flows: Flow[]): number =>
  (first[name] ?? 0) +
  sum(flows, ({ from, to, amount, day: moved }) => {
    const brought = (to === name ? amount : 0) - (from === name ? amount : 0);
    return moved > day ? 0 : isLoan(name) ? -brought : brought;
  });

/** What the file of an account says about money from or to another one. */
const texts: Record<string, string> = {
  'Checking Savings': 'Online Transfer to SAV',
  'Savings Checking': 'Online Transfer from CHK',
  'Checking Card': 'Credit Card Autopay',
  'Card Checking': 'Payment Thank You',
  'Checking New savings': 'Online Transfer to SAV 2',
  'New savings Checking': 'Online Transfer from CHK 1',
  'Checking Car loan': 'Car Loan Payout',
};

const textOf = ({ from = 'pay', to = 'a shop', amount, day }: Flow): string =>
  `$${amount} from ${from} to ${to} on day ${day}`;

/** The ways in which members enter something. The mistakes are corrected in the end. */
const ways: Record<string, (key: string, flow: Flow, later: number) => Story> = {
  'on its day': (key, flow) => ({ flows: [flow], steps: [entered(key, flow, flow.day)] }),
  late: (key, flow, later) => ({ flows: [flow], steps: [entered(key, flow, later)] }),
  'with a wrong amount': (key, flow, later) => ({
    flows: [flow],
    steps: [entered(key, { ...flow, amount: 11 }, flow.day), entered(key, flow, later)],
  }),
  'with a wrong day': (key, flow, later) => ({
    flows: [flow],
    steps: [entered(key, { ...flow, day: flow.day - 3 }, flow.day), entered(key, flow, later)],
  }),
  'only in files': (_key, flow, later) => ({
    flows: [flow],
    steps: ['Checking', 'Savings', 'Card'].map((name) => fileOf(name, later)),
  }),
  'by mistake': (key, flow, later) => ({
    flows: [],
    steps: [entered(key, flow, flow.day), { day: later, text: `delete ${textOf(flow)}`, entry: { key, flow: null } }],
  }),
};
const fileOf = (name: string, day: number): Step => ({ day, text: `import the file of ${name}`, file: name });
const entered = (key: string, flow: Flow, day: number): Step => ({
  day,
  text: `enter ${textOf(flow)}`,
  entry: { key, flow },
});

/** With which cards of the credit report the member matches Card, one after the other. */
const matches = [
  [],
  ['Northstar Cash Card'],
  ['Northstar Cash Card', null],
  ['Harbor Rewards Card', 'Northstar Cash Card'],
];

function invent(pick: Pick): Story[] {
  const dayFrom = (day: number): number => day + pick(Array.from({ length: 40 }, (_, later) => later));
  const looked_up = [dayFrom(8), dayFrom(20)];
  // What is entered on the day of a look-up can be part of that balance or not, and nobody knows.
  const free = (day: number): number => (looked_up.includes(day) ? free(day + 1) : day);
  const usual = Array.from({ length: 5 }, (_, place): Story => {
    const [from, to] = pick([
      ['Checking'],
      ['Card'],
      [undefined, 'Checking'],
      ['Checking', 'Savings'],
      ['Savings', 'June'],
      ['Checking', 'Card'],
    ]);
    const flow = { ...(from && { from }), ...(to && { to }), amount: 40 + place, day: free(dayFrom(4)) };
    return ways[pick(Object.keys(ways))]?.(`f${place}`, flow, flow.day + pick([1, 7, 25])) as Story;
  });
  const opened = free(dayFrom(4));
  const added = opened + pick([0, 1, 5]);
  const opening = { from: 'Checking', to: 'New savings', amount: 600, day: opened };
  const matched = dayFrom(4);
  const paid_out = free(dayFrom(8));
  const loan = { from: 'Car loan', to: 'Checking', amount: 5_000, day: paid_out };
  return [
    ...usual,
    {
      flows: [opening],
      steps: [
        { day: added, text: 'add New savings', add: 'New savings' },
        ...pick([
          [entered('opening', opening, added)],
          [fileOf('Checking', added + 2), fileOf('New savings', added + 2)],
        ]),
        // If it was moved today, it has now been added to what was already there.
        { day: added, text: 'look up New savings', lookUp: 'New savings' },
      ],
    },
    {
      flows: [loan],
      steps: [
        { day: paid_out + pick([-3, 0, 4]), text: 'add Car loan', add: 'Car loan' },
        entered('loan', loan, paid_out + pick([4, 6])),
      ],
    },
    {
      // Whoever has a card's files goes on with them, whatever the credit report says. They have purchases of each month.
      flows: [2, 7, 60, 70].map((day) => ({ from: 'Card', amount: 100 + day, day })),
      steps: [
        fileOf('Card', 3),
        ...pick(matches).map((same, place) => ({
          day: matched + 9 * place,
          text: `match Card with ${same ?? 'none'}`,
          same,
        })),
        fileOf('Card', 79),
      ],
    },
    ...looked_up.map((day): Story => {
      const lookUp = pick(Object.keys(first));
      return { flows: [], steps: [{ day, text: `look up ${lookUp}`, lookUp }] };
    }),
  ];
}

/** Plays the stories, and returns a balance that is wrong in the end, if there is one. */
function play(stories: Story[]): string | undefined {
  const flows = stories.flatMap((story) => story.flows);
  const member = startUnlinked();
  const ask = askAs(member);
  const [accounts, entries] = [new Map<string, string>(), new Map<string, string>()];
  const idOf = (name: string): string => accounts.get(name) ?? '';
  const addAccount = (name: string, owned: number): void => {
    const data = { requestId: name, name, qfLoanType: types[name] ?? '', balance: owned } as const;
    accounts.set(name, ask('POST budgeting/accounts', data).id);
  };
  const enter = (key: string, { from, to, amount, day }: Flow): void => {
    const transactionDatetime = `${dayAt(day)}T12:00:00`;
    const known = entries.get(key);
    if (known) return void ask('POST budgeting/transactions/:id', { amount, transactionDatetime }, { id: known });
    const category = to && isLoan(to) ? roles.debt : from ? (to ? roles.transfer : roles.uncategorized) : roles.income;
    const { transactions } = ask('POST budgeting/transactions', {
      requestId: key,
      transactionDatetime,
      amount,
      income: !from,
      userDisplayMerchantName: to && from ? to : 'Corner Shop',
      userSubcategoryId: category,
      accountId: idOf(from ?? to ?? ''),
      ...(from && to && { accountIdTo: idOf(to) }),
      labels: [],
      note: '',
    });
    entries.set(key, transactions[0]?.id ?? '');
  };
  for (const [name, owned] of Object.entries(first)) addAccount(name, owned);
  const steps = stories.flatMap((story) => story.steps).sort((a, b) => a.day - b.day);
  for (const { day, add, lookUp, file, same, entry } of steps) {
    goTo(member, dayAt(day));
    // A new loan has its full amount, even if that is paid out later.
    if (add) addAccount(add, isLoan(add) ? 5_000 : hadOn(add, day, flows));
    if (lookUp) {
      const data = { budgetingBalance: hadOn(lookUp, day, flows), userManualBalance: true };
      ask('POST budgeting/accounts/:id/user-data', data, { id: idOf(lookUp) });
    }
    if (same !== undefined) {
      const cards = openLoans(member).filter(({ Key }) => Key === 'credit-card');
      const matched = cards.find(({ budgetingId }) => budgetingId === idOf('Card'));
      const card = cards.find(({ accountName }) => accountName === same);
      match(member, [
        ...(matched ? [{ budgetingId: null, tradeLineLogicalId: matched.tradeLineLogicalId }] : []),
        ...(card ? [{ budgetingId: idOf('Card'), tradeLineLogicalId: card.tradeLineLogicalId }] : []),
      ]);
    }
    if (file) {
      const lines = flows.flatMap(({ from, to, amount, day: moved }) => {
        if (moved > day || ![from, to].includes(file)) return [];
        const name = from && to ? (texts[`${file} ${from === file ? to : from}`] ?? 'June') : 'Corner Shop';
        return `${dayAt(moved)},${name},${from === file ? -amount : amount}`;
      });
      if (lines.length)
        importFile(member, ['Date,Description,Amount', ...lines].join('\n'), {
          preview: false,
          positive_amounts: 'income',
          account_map: { '': idOf(file) },
          existing_duplicates_bypass: true,
        });
    }
    if (entry?.flow) enter(entry.key, entry.flow);
    else if (entry) ask('DELETE budgeting/transactions/:id', {}, { id: entries.get(entry.key) ?? '' });
  }
  goTo(member, dayAt(end));
  for (const [name, id] of accounts) {
    const account = accountsOf(member).find((other) => accountId(other) === id);
    for (let day = 0; account && day <= end; day += 1) {
      const [right, shown] = [hadOn(name, day, flows), balance(member, account, dayAt(day)) / 100];
      if (right !== shown) return `${name} had $${right} on day ${day}, but shows $${shown}`;
    }
  }
  return undefined;
}

const start = Number(process.argv[2] ?? 1);
for (let number = start; number < start + 40; number += 1) {
  let stories = invent(picker(number));
  if (!play(stories)) continue;
  for (const story of stories) {
    const fewer = stories.filter((other) => other !== story);
    if (play(fewer)) stories = fewer;
  }
  const steps = stories.flatMap((story) => story.steps).sort((a, b) => a.day - b.day);
  console.log(`Walk ${number}: ${play(stories)}`);
  for (const { day, text } of steps) console.log(`    day ${day}: ${text}`);
  process.exitCode = 1;
}
if (!process.exitCode) console.log('All balances are right.');
