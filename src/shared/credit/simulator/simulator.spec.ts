/*
 * Checks the simulator without a page or a request. One half walks through the steps of a scenario
 * by the texts a member would tap, and compares the step where the walk ends. The other half calls
 * isSettled and outcomeOf directly with bills and answers. The walks begin with a member who has
 * nothing, and each test adds just the accounts, records or closed accounts that it needs.
 */
import { expect, it } from 'vitest';
import type { Answer } from '../../../../contract/calls.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import type { Simulation } from '../../../../contract/simulator.ts';
import { firstStep, type ScenarioType, type SimulatorData, type Step } from './scenarios';
import { isSettled, outcomeOf } from './simulation';

/**
 * The id doubles as the name, so a test can tap "b" and then find "b" in the info that would be
 * sent.
 */
const account = (id: string, Key: string, creditLimit = '') =>
  ({
    tradeLineLogicalId: id,
    accountName: id,
    Key,
    creditLimit,
    currentBalance: 1,
    payStatus: '',
    tradeLineUserData: {},
  }) as TradelineRecord;
const empty: SimulatorData = { accounts: [], closed: [], records: [], inquiries: [], score: 700 };

/** Taps the entries with these texts, one after the other. */
function tap(type: ScenarioType, data: Partial<SimulatorData>, ...names: string[]): Step {
  // Each tap starts from the step that the previous one returned. A step that isn't a list, or an
  // entry that leads nowhere, throws at once, so a renamed entry fails with its name and not with
  // a confusing comparison later.
  return names.reduce<Step>(
    (step, name) => {
      const entry = step.kind === 'pick' ? step.entries.find((choice) => choice.name === name) : undefined;
      if (!entry?.then) throw new Error(`Nothing named "${name}"`);
      return entry.then();
    },
    firstStep(type, { ...empty, ...data }),
  );
}

// The entries are offered even to a member who has nothing. The reason appears only after the tap.
it.each([
  ['accounts', 'Close an account', "you don't have any open accounts"],
  ['accounts', 'Pay off collections', "you don't have any collections accounts"],
  ['accounts', 'Remove inquiries', "you don't have any inquiries"],
  ['payment', 'Default on the home loan', "you don't have any home loans"],
  ['balance-changes', 'A credit limit changes', "you don't have any credit cards"],
  ['collections', 'A bankruptcy leaves my report', "you don't have any bankruptcies"],
] as const)('%s: %s, if the member has no suitable account', (type, name, reason) =>
  expect(tap(type, {}, name)).toEqual({ kind: 'none', reason }),
);

it('asks which account only if there are several', () => {
  const [a, b] = [account('a', 'auto'), account('b', 'home')];
  // A single account needs no second tap: the walk is ready to run with "a" already filled in.
  expect(tap('accounts', { accounts: [a] }, 'Close an account')).toEqual({
    kind: 'run',
    info: { closeAccount: ['a'] },
  });
  expect(tap('accounts', { accounts: [a, b] }, 'Close an account', 'b')).toMatchObject({
    info: { closeAccount: ['b'] },
  });
  // With the same two accounts, a missed payment leads to a step of kind "check" and not to
  // another list to pick from.
  expect(tap('payment', { accounts: [a, b] }, 'Miss the next payment')).toMatchObject({ kind: 'check' });
});

it('leaves out what authorized users can’t do', () => {
  // This card is the member's only account, so "none" proves that it was left out. An account that
  // counted would have been chosen without asking, as in the test above.
  const card = { ...account('a', 'credit-card'), responsibility: 'Authorized User' };
  for (const [type, name] of [
    ['accounts', 'Close an account'],
    ['payment', 'Miss the next payment'],
  ] as const)
    expect(tap(type, { accounts: [card] }, name)).toMatchObject({ kind: 'none' });
});

it('finds accounts that were charged off, though they are closed', () => {
  // The list of open accounts stays empty here, so the match can come only from the closed ones.
  const closed = [{ ...account('a', 'auto'), payStatus: 'Charge-off' }];
  expect(tap('payment', { closed }, 'Remove charged-off accounts')).toMatchObject({ kind: 'run' });
});

it('recognizes a bankruptcy anywhere in the type of a record', () => {
  const records = [{ type: 'CHAPTER_7_BANKRUPTCY' }] as SimulatorData['records'];
  expect(tap('collections', { records }, 'A bankruptcy leaves my report')).toMatchObject({ kind: 'run' });
});

// The limit arrives as text, "$6,000.00", and has to be read as 6000. The same amount is refused
// and 6001 is accepted. For a balance, 0 is a real amount, and only null counts as missing, so a
// plain check for a falsy value would break the third row.
it.each([
  ['balance-changes', 'A credit limit changes', 6000, 'Amount must be higher than current limit'],
  ['balance-changes', 'A credit limit changes', 6001, ''],
  ['balance-changes', 'A balance changes', 0, ''],
  ['balance-changes', 'A balance changes', null, 'Please enter an amount'],
] as const)('%s: %s to %s', (type, name, amount, problem) => {
  const step = tap(type, { accounts: [account('card', 'credit-card', '$6,000.00')] }, name);
  // If the walk ends at another kind of step, this gives false, which equals none of the expected
  // texts, so the test still fails.
  expect(step.kind === 'amount' && step.problem(amount)).toBe(problem);
});

// 500 is the first amount that is settled without a request. At 499, or for another type of
// account, the service is asked.
it.each([
  ['Medical', 500, true],
  ['Medical', 499, false],
  ['Other', 500, false],
] as const)('a bill: %s, $%s', (accountType, amount, settled) =>
  expect(isSettled({ collections: { accountType, amount } })).toBe(settled),
);

// All rows start from a score of 700, so 710 and 720 mean a gain of 10 to 20, and 690 and 680 a
// loss of 10 to 20. The first row has usable scores and is still "limit", because the simulations
// left are checked first. One score alone is an error, and null is what simulate passes on after
// an HttpFailure.
it.each<[Answer<Simulation> | null, unknown]>([
  [{ simulationsAvailable: 0, newScore: 710, alternateScore: 720 }, 'limit'],
  [{ newScore: 710, alternateScore: 720 }, { text: expect.stringContaining('increase between 10 and 20 points') }],
  [{ newScore: 690, alternateScore: 680 }, { text: expect.stringContaining('decrease between 10 and 20 points') }],
  [{ newScore: 700, alternateScore: 700 }, { text: expect.stringContaining('stay the same') }],
  [{ newScore: 710 }, 'error'],
  [{ simulationSuccess: false, newScore: 710, alternateScore: 720 }, 'error'],
  [{ error: true }, 'error'],
  [null, 'error'],
])('the answer %j', (answer, outcome) => {
  const result = outcomeOf(answer, 700);
  // Texts must be equal, while objects are compared only in the parts that a row names. The score
  // and info of an estimate aren't checked here.
  if (typeof outcome === 'string') expect(result).toBe(outcome);
  else expect(result).toMatchObject(outcome as object);
});
