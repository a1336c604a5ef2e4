/*
 * Checks how adding, correcting, replacing and deleting homes, cars and other assets changes net
 * worth, loans and the retirement plan. Each test starts a sample member on a fixed day, acts
 * through askAs and compares figures from before and after. goTo moves the day between steps,
 * because how far back a value counts depends on when it was entered or its predecessor deleted.
 * Calls take whole amounts while net worth is in cents, so 500 in a call shows up as 50,000.
 */
import { expect, test } from '@playwright/test';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { dayFromNow } from '../core/clock.ts';
import { scoreRecord } from '../credit/score-record.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { netWorth } from '../figures/worth.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { askAs } from './ask-as.ts';
import './index.ts';

// Both orders have to end the same, though they take different paths: deleting first leaves a day
// for the next home to begin on, and adding first makes the deletion look for its successor.
for (const is_first of [true, false])
  test(`a home that is ${is_first ? 'deleted before' : 'deleted after'} the next one is added leaves the past as it was`, () => {
    const member = start('2026-12-25');
    const ask = askAs(member);
    const worthOn = (days: number): number => netWorth(member, dayFromNow(days)).assets;
    const [earlier, now] = [worthOn(-1), worthOn(0)];
    const old = member.money.assets.find(({ kind }) => kind === 'property')?.id ?? '';
    // The last history entry is a pair of day and cents, so its second part is divided by 100 to
    // fit the call.
    const value = (member.money.history[old]?.at(-1)?.[1] ?? 0) / 100;
    const steps = [
      () => ask('DELETE budgeting/assets/:id', undefined, { id: old }),
      () =>
        ask('POST budgeting/assets', {
          kind: 'property',
          name: 'Oak Ave',
          value: value + 500,
          loans: [],
          requestId: '',
        }),
    ];
    for (const step of is_first ? steps : steps.toReversed()) step();
    // Yesterday keeps the old home's value, and today differs only by the 500 that the new one is
    // worth more.
    expect([worthOn(-1), worthOn(0)]).toEqual([earlier, now + 50_000]);
  });

test('a home that is bought long after the last one was sold counts from that day on', () => {
  const member = start('2026-12-25');
  const ask = askAs(member);
  const old = member.money.assets.find(({ kind }) => kind === 'property')?.id ?? '';
  ask('DELETE budgeting/assets/:id', undefined, { id: old });
  goTo(member, '2027-12-25');
  ask('GET budgeting/assets');
  const before = netWorth(member, '2027-06-25');
  ask('POST budgeting/assets', { kind: 'property', name: 'Oak Ave', value: 300_000, loans: [], requestId: '' });
  // This day lies between the sale and the purchase a year later. A new home that reached back to
  // the sale would change it.
  expect(netWorth(member, '2027-06-25')).toEqual(before);
});

test('a value that was typed wrong leaves the past as soon as it is corrected, or its car deleted', () => {
  const member = start('2026-12-25');
  const ask = askAs(member);
  const past = (): number => netWorth(member, '2026-11-01').total;
  const before = past();
  const { id } = ask('POST budgeting/assets', {
    kind: 'vehicle',
    name: 'Truck',
    value: 250_000,
    loans: [],
    requestId: '',
  });
  goTo(member, '2026-12-27');
  ask('POST budgeting/assets/:id', { value: 25_000 }, { id });
  // No car was deleted before, so the truck also counts on days before it was entered. After the
  // correction the past holds 25,000 and nothing of the 250,000.
  expect(past()).toBe(before + 2_500_000);
  ask('DELETE budgeting/assets/:id', undefined, { id });
  expect(past()).toBe(before);
});

test('a home whose estimate is corrected within days has the right value from its first day on', () => {
  const member = start('2026-12-25');
  const ask = askAs(member);
  const before = netWorth(member).assets;
  const address = { addressLine1: '12 Elm St', zipcode: '12208' };
  const home = { name: 'Elm St', value: null, loans: [], ...address };
  const { id } = ask('POST budgeting/assets', { ...home, kind: 'property', requestId: '' });
  goTo(member, '2026-12-27');
  // Its page asks for the newest estimate.
  ask('get_home_value', { ...address, assetId: id });
  ask('POST budgeting/assets/:id', { value: 300_000 }, { id });
  // The corrected 300,000 has to count from December 25, the day the home was added, and not from
  // the correction two days later.
  expect(netWorth(member, '2026-12-25').assets).toBe(before + 30_000_000);
});

test('a new car whose value was typed wrong only counts with the right one since the old car was sold', () => {
  // The same purchase is made in three ways: with the right value at once, corrected after two
  // days, or deleted and added again. All have to leave the same history.
  const histories = ['right', 'corrected', 'added again'].map((way) => {
    const member = start('2026-12-25');
    const ask = askAs(member);
    const add = (value: number) =>
      ask('POST budgeting/assets', { kind: 'vehicle', name: 'Truck', value, loans: [], requestId: '' });
    const old = member.money.assets.find(({ kind }) => kind === 'vehicle')?.id ?? '';
    ask('DELETE budgeting/assets/:id', undefined, { id: old });
    goTo(member, '2027-01-10');
    const { id } = add(way === 'right' ? 9_000 : 90_000);
    if (way === 'added again') ask('DELETE budgeting/assets/:id', undefined, { id });
    goTo(member, '2027-01-12');
    if (way === 'corrected') ask('POST budgeting/assets/:id', { value: 9_000 }, { id });
    if (way === 'added again') add(9_000);
    ask('GET budgeting/assets');
    // These days lie before the sale, between the sale and the day the truck was entered, and
    // after the correction.
    return ['2026-12-24', '2026-12-30', '2027-01-12'].map((day) => netWorth(member, day).assets);
  });
  expect(histories).toEqual([histories[0], histories[0], histories[0]]);
});

// The old car is deleted either on the day the new one is entered or five days later. Neither may
// let the new car or its loan reach back before December 25.
for (const deletedOn of ['2026-12-25', '2026-12-30'])
  test(`a car that replaces the one deleted on ${deletedOn} begins on the same day as its loan`, () => {
    const member = start('2026-12-25');
    const ask = askAs(member);
    const before = netWorth(member, '2026-12-24');
    const old = member.money.assets.find(({ kind }) => kind === 'vehicle')?.id ?? '';
    ask('POST budgeting/accounts', { name: 'Capital Wheels', qfLoanType: 'Car Loan', balance: 22_000, requestId: '' });
    // The loan is looked up by its name, because linking it to the car needs its account id.
    const [loan] = accountsOf(member).filter((account) => nameOf(account) === 'Capital Wheels');
    const loans = loan ? [accountId(loan)] : [];
    ask('POST budgeting/assets', { kind: 'vehicle', name: 'Wagon', value: 27_000, loans, requestId: '' });
    goTo(member, deletedOn);
    ask('DELETE budgeting/assets/:id', undefined, { id: old });
    // The whole result is compared, so a car and a loan that cancel each other out in the total
    // would still fail.
    expect(netWorth(member, '2026-12-24')).toEqual(before);
  });

test('a loan only pays for the home that it was last linked with', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  const [old] = member.money.assets.filter(({ kind }) => kind === 'property');
  const [loan = ''] = old?.loans ?? [];
  const paidFor = () => member.money.assets.filter(({ loans }) => loans.includes(loan)).map(({ name }) => name);
  // Adding the cabin with this loan has to take it from the old home, and linking it again below
  // has to take it back.
  ask('POST budgeting/assets', { kind: 'property', name: 'Cabin', value: 90_000, loans: [loan], requestId: '' });
  expect(paidFor()).toEqual(['Cabin']);
  ask('POST budgeting/assets/:id/link', { accountIds: [loan] }, { id: old?.id ?? '' });
  expect(paidFor()).toEqual([old?.name]);
});

test('what the member could sell counts as savings for retirement', () => {
  const member = start('2026-12-24');
  const planned = () => scoreRecord(member).retirementPlan?.fromSavings ?? 0;
  const before = planned();
  askAs(member)('POST budgeting/assets', { kind: 'other', name: 'Gold', value: 30_000, loans: [], requestId: '' });
  // Savings of 30,000 raise the planned amount by 100, which is one part in 300.
  expect(planned()).toBe(before + 100);
});

test('rent counts once, also after its home was renamed, and ends with it or once the member lives there', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  const home = { name: 'Lake House', value: 120_000, monthlyRentalComp: 600, loans: [] };
  const { id } = ask('POST budgeting/assets', { ...home, kind: 'property', requestId: '' });
  const rent: IncomeSource = { id: 'rent', name: 'Rent', type: 'RENTAL', annualIncome: 600 };
  const planned = () => scoreRecord(member).retirementPlan?.fromIncome;
  const before = planned();
  ask('POST budgeting/assets/:id', { primaryHome: true }, { id });
  // Living in the home ends its rent in the plan, so exactly the 600 is missing.
  expect(planned()).toBe((before ?? 0) - 600);
  ask('POST budgeting/assets/:id', { primaryHome: false }, { id });
  // This income has no property name yet, but is the same 600. The plan must not rise to count it
  // a second time.
  member.quillmark.incomeInfo?.incomeSources.push(rent);
  expect(planned()).toBe(before);
  // The name differs from the home's only in its capitals, which has to be enough for a match.
  rent.associatedPropertyName = 'lake house';
  expect(planned()).toBe(before);
  ask('POST budgeting/assets/:id', { monthlyRentalComp: 700 }, { id });
  // The new rent is also written to the matching income. The plan rises by 100 and not by 200, or
  // by nothing because an old figure remained.
  expect(planned()).toBe((before ?? 0) + 100);
  ask('POST budgeting/assets/:id', { monthlyRentalComp: 600 }, { id });
  ask('POST budgeting/assets/:id', { name: 'Cabin' }, { id });
  // Renaming the home also renames the property on the income, so the two still count as one.
  expect(planned()).toBe(before);
  const earned = scoreRecord(member).incomeInfo?.totalCurrentMonthlyIncome ?? 0;
  ask('DELETE budgeting/assets/:id', undefined, { id });
  expect(planned()).toBe((before ?? 0) - 600);
  const { incomeInfo } = scoreRecord(member);
  // The income stays in the list, marked as ended, and no longer adds its 600 to what is earned
  // now.
  expect(incomeInfo?.totalCurrentMonthlyIncome).toBe(earned - 600);
  expect(incomeInfo?.incomeSources.find((source) => source.id === 'rent')?.ended).toBe(true);
});
