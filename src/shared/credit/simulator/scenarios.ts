/*
 * Describes the simulator's questions as data, from the first choice to the scenario that is run.
 * `simulatorData` takes what is needed from a report, and `firstStep` turns the choices of a
 * scenario type into a `pick` step. Each answer calls a `then` function that returns the next
 * step, until a path ends in `run` with the finished scenario or in `none` with a reason. The
 * functions only build steps; showing them and asking for the estimate is up to the caller.
 */
import { isForeign } from '../../../../contract/account.ts';
import type { BureauReport, Inquiry, LoanGroup, PublicRecord, TradelineRecord } from '../../../../contract/report.ts';
import type { Scenario } from '../../../../contract/simulator.ts';
import { plainText } from '../../util/sanitize';
import { openAccounts } from '../analysis';
import { limitOf, limitText, nameOf, reportedBalance } from '../../money/account';
import { formatMoney } from '../../util/money';

/** The member's data that simulations start from. */
export interface SimulatorData {
  /** The open accounts. */
  accounts: TradelineRecord[];
  /**
   * Only the search for charged-off accounts looks at these.
   */
  closed: TradelineRecord[];
  records: PublicRecord[];
  inquiries: Inquiry[];
  /**
   * Never 0, because `simulatorData` returns null in that case.
   */
  score: number;
}

/** What the wizard shows next. Each step decides which step follows an answer. */
export type Step =
  | { kind: 'run'; info: Scenario }
  | { kind: 'none'; reason: string }
  | { kind: 'pick'; title: string; entries: Entry[] }
  | { kind: 'check'; title: string; entries: Entry[]; then: (ids: string[]) => Step }
  | { kind: 'amount'; title: string; problem: (amount: number | null) => string; then: (amount: number) => Step };

/**
 * In a `check` step the entries have no `then` of their own; the step's `then` gets all ticked ids
 * at once.
 */
export interface Entry {
  id: string;
  name: string;
  note?: string;
  /** The next step, for entries that can be tapped. */
  then?: () => Step;
}

export const run = (info: Scenario): Step => ({ kind: 'run', info });
/**
 * A dead end. The overlay's `Restart` treats it differently from other steps: it goes back to the
 * list of scenarios if the member started there.
 */
const none = (reason: string): Step => ({ kind: 'none', reason });

/** If there is only one entry, it is chosen without asking. */
function pickOne(entries: Entry[], reason: string, title: string, then: (id: string) => Step): Step {
  // No entry leads to `none`, and two or more lead to a question. With a single loan, "Close an
  // account" therefore goes straight to the estimate.
  const [first, ...more] = entries;
  if (!first) return none(reason);
  if (!more.length) return then(first.id);
  // Copies the entries to add the tap handler. Inside it, `then` is the parameter of `pickOne`,
  // not the new property, so it doesn't call itself.
  return { kind: 'pick', title, entries: entries.map((entry) => ({ ...entry, then: () => then(entry.id) })) };
}

function checkSome(entries: Entry[], reason: string, title: string, then: (ids: string[]) => Step): Step {
  const [first, ...more] = entries;
  if (!first) return none(reason);
  // A single entry is still passed as a list, as `then` expects ids in the plural.
  return more.length ? { kind: 'check', title, entries, then } : then([first.id]);
}

/** The largest amount that can be entered, in dollars. */
const most = 1_000_000;

/**
 * Returns the message to show, or an empty string if the amount is fine. It lets 0 pass, which a
 * new balance needs for a debt that is paid off. Exactly 1,000,000 is still allowed.
 */
function required(amount: number | null): string {
  if (amount === null) return 'Please enter an amount';
  return amount > most ? 'Enter up to $1,000,000.' : '';
}
/**
 * Turns 0 into null, so that it gets the same message as an empty field.
 */
const aboveNothing = (amount: number | null): string => required(amount || null);

const of = (accounts: TradelineRecord[], ...groups: LoanGroup[]): TradelineRecord[] =>
  accounts.filter(({ Key }) => groups.includes(Key as LoanGroup));

/** The accounts that the member has to pay, and can close. */
const ownLoans = (accounts: TradelineRecord[]): TradelineRecord[] =>
  accounts.filter((account) => account.Key !== 'collections' && !isForeign(account));

/**
 * The id ends up in the scenario that is run, so it must be the account's own id and not a
 * position in the list.
 */
const entryOf = (account: TradelineRecord): Entry => ({
  id: account.tradeLineLogicalId,
  name: nameOf(account),
  note: formatMoney(reportedBalance(account)),
});
const entriesOf = (accounts: TradelineRecord[]): Entry[] => accounts.map(entryOf);

/**
 * These names are both the labels and the account types in the scenario, so rewording one changes
 * what is sent.
 */
const loans = ['Credit Card', 'Home Loan', 'Car Loan', 'Student Loan', 'Personal Loan'] as const;
const periods = [3, 6, 12, 18] as const;

/**
 * `ScenarioType` is derived from this list, and `choices` must have a key for each type. A new
 * entry therefore doesn't compile until its choices exist.
 */
export const scenarios = [
  { type: 'accounts', title: 'Open or close an account' },
  { type: 'payment', title: 'Pay on time, or miss a payment' },
  { type: 'balance-changes', title: 'Change a balance or a limit' },
  { type: 'collections', title: 'Collections and bankruptcy' },
] as const;
export type ScenarioType = (typeof scenarios)[number]['type'];

/** The first question of a scenario. */
export function firstStep(type: ScenarioType, data: SimulatorData): Step {
  const title = scenarios.find((scenario) => scenario.type === type)?.title ?? '';
  // `choices` is declared further down. That works because this runs only when called, after the
  // module has loaded.
  const options = choices[type](data);
  // The name doubles as the id, so two choices of a scenario shouldn't share a name.
  const entries = options.map(([name, then]): Entry => ({ id: name, name, then }));
  return { kind: 'pick', title, entries };
}

type Choice = [name: string, then: () => Step];

/**
 * Each choice holds a function, so its step is built when the member taps it, not when the list is
 * shown.
 */
const choices: Record<ScenarioType, (data: SimulatorData) => Choice[]> = {
  accounts: ({ accounts, inquiries }) => [
    ['Open a new account', openAccount],
    [
      'Close an account',
      () =>
        pickOne(
          entriesOf(ownLoans(accounts)),
          "you don't have any open accounts",
          "Select which account you're thinking of closing...",
          (id) => run({ closeAccount: [id] }),
        ),
    ],
    [
      'Pay off collections',
      () =>
        checkSome(
          entriesOf(of(accounts, 'collections')),
          "you don't have any collections accounts",
          'Select which account you are thinking of paying off...',
          (ids) => run({ payoffCollections: ids }),
        ),
    ],
    ['Apply for a credit card', () => run({ addInquiry: { accountType: 'Credit Card' } })],
    [
      'Remove inquiries',
      () =>
        checkSome(
          inquiries.map(({ id, name, type }) => ({ id, name: plainText(name), note: type })),
          "you don't have any inquiries",
          'Select the inquiries to be removed',
          (ids) => run({ removeInquiry: ids }),
        ),
    ],
  ],

  payment: ({ accounts, closed }) => {
    // Only the first home loan is used; the member isn't asked if there are several.
    const [home] = of(accounts, 'home');
    // Lenders usually close an account that they have charged off.
    const charged = [...accounts, ...closed].filter(({ payStatus }) => /charge/i.test(payStatus));
    return [
      [
        'Pay on time',
        () => ({
          kind: 'pick',
          title: 'How many months are you planning to pay on time?',
          entries: periods.map((months) => ({
            id: String(months),
            name: `${months} Months`,
            // The scenario takes the months as a number; only the entry's id is text.
            then: () => run({ timeSimulation: months }),
          })),
        }),
      ],
      [
        'Miss the next payment',
        () =>
          checkSome(
            entriesOf(ownLoans(accounts)),
            "you don't have any open accounts",
            "Select the accounts you won't be able to pay...",
            (ids) => run({ missNextPayment: ids }),
          ),
      ],
      [
        'Default on the home loan',
        () =>
          home
            ? run({ default: { accountType: 'Home Loan', accounts: [home.tradeLineLogicalId] } })
            : none("you don't have any home loans"),
      ],
      [
        'Remove charged-off accounts',
        () =>
          checkSome(
            entriesOf(charged),
            "you don't have any charged-off accounts",
            'Select the charged-off accounts to be removed',
            (ids) => run({ removeChargedOff: ids }),
          ),
      ],
    ];
  },

  'balance-changes': ({ accounts }) => [
    [
      'A balance changes',
      () =>
        pickOne(
          entriesOf(accounts.filter(({ Key }) => Key !== 'collections')),
          "you don't have any credit cards, loans or mortgages",
          'Select which account to change the balance...',
          newBalance,
        ),
    ],
    [
      'A credit limit changes',
      () => {
        // Only the `credit-card` group is offered, so other credit lines don't appear. The note
        // shows the limit in place of the balance, as that is what will change.
        const cards = of(accounts, 'credit-card');
        return pickOne(
          cards.map((card) => ({ ...entryOf(card), note: `Limit ${limitText(card) || '--'}` })),
          "you don't have any credit cards",
          'Select which account to change the limit...',
          (id) => newLimit(cards.find((card) => card.tradeLineLogicalId === id)),
        );
      },
    ],
  ],

  // Needs only the public records, since a new bill or bankruptcy doesn't refer to an existing
  // account.
  collections: ({ records }) => [
    [
      'A bill goes to collections',
      () => ({
        kind: 'pick',
        title: 'What kind of bill is it?',
        entries: [
          { id: 'Medical', name: 'Medical', then: () => bill('Medical') },
          { id: 'Other', name: 'Other (cable, electric, credit card, etc.)', then: () => bill('Other') },
        ],
      }),
    ],
    ['File for bankruptcy', () => run({ addBankruptcy: true })],
    [
      'A bankruptcy leaves my report',
      () =>
        records.some(({ type }) => type.toLowerCase().includes('bankruptcy'))
          ? run({ removeBankruptcy: true })
          : none("you don't have any bankruptcies"),
    ],
  ],
};

/**
 * Has the signature that `pickOne` expects, so it is passed there directly and receives the id of
 * the chosen account.
 */
export const newBalance = (account: string): Step => ({
  kind: 'amount',
  title: 'What will the new balance be?',
  problem: required,
  then: (amount) => run({ changeBalance: { account, amount } }),
});

/**
 * The card is optional because callers look it up with `find`, which may return undefined.
 */
export function newLimit(card?: TradelineRecord): Step {
  if (!card) return none("you don't have any credit cards");
  // Brought to dollars, the unit of the typed amount: 150000 becomes 1500. An entry of 1500 is
  // then refused and 1501 accepted.
  const now = limitOf(card) / 100;
  return {
    kind: 'amount',
    title: 'What will the new limit be?',
    // The general check comes first, so an empty field gets its own message and isn't compared as
    // 0 with the limit.
    problem: (amount) => required(amount) || ((amount ?? 0) > now ? '' : 'Amount must be higher than current limit'),
    then: (amount) => run({ changeLimit: { account: card.tradeLineLogicalId, amount } }),
  };
}

/**
 * For a card the amount is its limit, for the other types the sum borrowed. Both travel in the
 * same `amount` field, told apart by `accountType`.
 */
export const newAccount = (accountType: (typeof loans)[number]): Step => ({
  kind: 'amount',
  title: accountType === 'Credit Card' ? 'What will the limit be?' : 'How much will you borrow?',
  problem: aboveNothing,
  then: (amount) => run({ addAccount: { amount, accountType } }),
});

/**
 * Always asks, as the types are fixed and don't depend on the member's accounts. Opening an
 * account thus takes two more answers: the type, then the amount.
 */
const openAccount = (): Step => ({
  kind: 'pick',
  title: 'Which type of account would you like to open?',
  entries: loans.map((accountType) => ({
    id: accountType,
    name: accountType,
    then: () => newAccount(accountType),
  })),
});

const bill = (accountType: 'Medical' | 'Other'): Step => ({
  kind: 'amount',
  title: 'What is the amount of the bill?',
  problem: aboveNothing,
  // A bill is a new debt, so the scenario carries a kind and an amount but no account id.
  then: (amount) => run({ collections: { accountType, amount } }),
});

/** The part of a report that the simulator needs; null without a score to start from. */
export function simulatorData(report: BureauReport): SimulatorData | null {
  // A score of 0 is treated like a missing one, so callers have to handle null before they open
  // the simulator.
  const { vantageScore: score } = report.userData;
  if (!score) return null;
  // Takes all groups of open accounts, collections included. The scenarios filter by `Key` later,
  // so "Pay off collections" can find its accounts in the same list.
  const groups = Object.keys(report.accounts.tradelines.opened) as LoanGroup[];
  const accounts = groups.flatMap((group) => openAccounts(report, group));
  const closed = Object.values(report.accounts.tradelines.closed).flat();
  return { accounts, closed, records: report.publicRecords, inquiries: report.inquiries, score };
}
