/*
 * Runs the card comparison from a member's answers to the offers and texts that come out. Most
 * tests build a fresh sample member with begin, write answers onto one card, and read the result
 * through cardSavings, openTo or the alerts, which work from the member's current state. Tests may
 * therefore change a member halfway and ask again. The last test skips the member and gives
 * figures its terms and use directly, in cents.
 */
import { expect, test } from '@playwright/test';
import { reasons } from '../../contract/account.ts';
import type { TradelineUserData } from '../../contract/report.ts';
import { improvementAlerts } from '../credit/improvements.ts';
import { say } from '../credit/programme.ts';
import { savingsAlerts } from '../credit/savings.ts';
import { nameOf, openLoans } from '../figures/account.ts';
import type { Variant } from '../sample/reset.ts';
import { goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { cardSavings, figures, type Savings, type Terms } from './card-savings.ts';
import { openTo, setCard } from './cards.ts';

const harbor = 'Harbor Rewards Card';
const northstar = 'Northstar Cash Card';

/** The sample member, after they have answered this about one of their cards. */
function begin(answers: Partial<TradelineUserData> = {}, name = harbor, variants: Variant[] = []): Member {
  const member = start('2026-12-24', variants);
  const card = member.report.accounts.tradelines.opened['credit-card']?.find((record) => nameOf(record) === name);
  if (!card) throw new Error('No card');
  // The answers are written straight onto the record, without setCard or checkCardTerms. A
  // cardName given here therefore doesn't fill in a cardId.
  Object.assign(card.tradeLineUserData, answers);
  return member;
}

/**
 * An empty list can mean that cardSavings left the card out altogether, because it returns no
 * entry for a card without picks.
 */
const picksFor = (member: Member, name = harbor): Savings['picks'] =>
  cardSavings(member).find(({ record }) => nameOf(record) === name)?.picks ?? [];
const offered = (picks: Savings['picks']): string[] =>
  picks.map(({ recommendedCard }) => recommendedCard.creditCardData.name);

/**
 * The answer 'None' counts as knowing what the card earns. Otherwise pickFor would set the offers'
 * ongoing rewards to zero and leave only their bonus.
 */
const carried = { payInFull: false, rewardsType: 'None' };

test('all offers for a card are compared over the same time, and none makes its balance more expensive', () => {
  const dear = { ...carried, interestRate: 26, monthlyPayment: 40 };
  // A balance together with purchases is compared over two years. At 2%, $150 a month earns $3,
  // which makes $72 in 24 months.
  const bought = picksFor(begin({ ...dear, monthlySpending: 150 }));
  // It earns $72 and costs $2 more than the card with the longest time without interest.
  expect(offered(bought)[0]).toBe('Larkspur Double Cash Back');
  expect(offered(bought)).toContain('Tidewater Transfer Card');
  expect(bought.map(({ untilPayoff }) => untilPayoff)).toEqual([false, false, false]);
  // Without purchases, ownCard sets untilPayoff, so figures runs until the balance is gone.
  // Rewards no longer count, and the cheapest transfer wins.
  const nothing = picksFor(begin({ ...dear, monthlySpending: 0 }));
  expect(offered(nothing)[0]).toBe('Tidewater Transfer Card');
  expect(nothing.map(({ untilPayoff }) => untilPayoff)).toEqual([true, true, true]);

  // The other cards cost less for two years, and more after that.
  expect(picksFor(begin({ ...carried, interestRate: 12, monthlyPayment: 20, monthlySpending: 100 }))).toEqual([]);
});

for (const [interestRate, wanted] of [
  [24, ['302', '301']],
  [2, []],
] satisfies [number, string[]][])
  test(`a balance at ${interestRate}% is only to be moved to a card on which it costs less, with its fees`, () => {
    const member = begin({ interestRate }, northstar);
    const alert = improvementAlerts(member).find(({ alertType }) => alertType === 'balanceTransfer');
    // The defaults turn a missing alert into two empty lists, which is the result wanted at 2%.
    const { cardData = [], cardIds = [] } = alert?.alertContent ?? {};
    expect([...cardData.map(({ id }) => id), ...cardIds]).toEqual(wanted);
  });

test('nobody is offered a card that they have', () => {
  const offers = (answers?: Partial<TradelineUserData>) => {
    const member = begin(answers, northstar);
    return [...offered(picksFor(member, northstar)), ...openTo(member).map(({ name }) => name)];
  };
  const card = 'Larkspur Double Cash Back';
  // Two means once among the picks and once in openTo. This shows that the card is on offer before
  // the answers below remove it from both.
  expect(offers().filter((name) => name === card)).toHaveLength(2);
  expect(offers({ cardName: card.toLowerCase() })).not.toContain(card);
  // This name is stored with the member's answers, not in the account's own accountName, so holds
  // finds it through nameOf.
  expect(offers({ accountName: card })).not.toContain(card);
  expect(offers({ cardId: '304' })).not.toContain(card);
});

test('members can correct which card theirs is', () => {
  const member = begin();
  const record = openLoans(member).find((loan) => nameOf(loan) === harbor);
  if (!record) throw new Error('No card');
  setCard(member, record, { cardId: '304' });
  // The answer "I already have this card" also dismisses the offer.
  member.programme.disliked.push('304');
  // The name is matched regardless of case, and the seed's spelling is saved. Because the id
  // changes from 304 to 305, setCard also takes 304 off the disliked list, so it can be offered
  // again.
  setCard(member, record, { cardName: 'harvest table card' });
  expect(record.tradeLineUserData).toMatchObject({ cardId: '305', cardIdName: 'Harvest Table Card' });
  const open = openTo(member).map(({ id }) => id);
  expect(open).toContain('304');
  expect(open).not.toContain('305');
});

test('nobody can save on a card that somebody else pays', () => {
  const others = { skipForDebtPayoff: true, reasonWhySkipped: reasons[1], payInFull: false };
  // Without this check, the empty list below could have a cause other than the answers.
  expect(picksFor(begin())).not.toEqual([]);
  expect(picksFor(begin(others))).toEqual([]);
});

test('nobody saves interest on a card that they have lately paid in full, even if they haven’t said so', () => {
  const member = begin({ rewardsType: 'None' }, northstar);
  // This is a function because the picks must be worked out again after the date moves.
  const interest = () => picksFor(member, northstar).map(({ userCard }) => userCard.totalInterest);
  expect(interest()[0]).toBeGreaterThan(0);
  goTo(member, '2027-03-24');
  expect(interest()).toEqual([0]);
});

test('whoever may pay a card in full is told what that changes', () => {
  const text = (answers: Partial<TradelineUserData>, variants: Variant[]) =>
    picksFor(begin(answers, northstar, variants), northstar)[0]?.savingsText;
  // The $ ties the match to the end of the text. The shorter patterns below thus prove that the
  // sentence about paying in full is gone once the member has answered payInFull with false.
  expect(text({}, ['empty'])).toMatch(/paid off. If you pay it in full each month, you save nothing.$/);
  expect(text({}, [])).toMatch(/two years. If you pay it in full each month, you save less.$/);
  expect(text({ payInFull: false }, ['empty'])).toMatch(/paid off.$/);
  const loan = (answers: Partial<TradelineUserData>) =>
    savingsAlerts(begin(answers, northstar)).find(({ alertType }) => alertType === 'creditCardRefinance');
  expect(loan({})?.alertSubtitle).toMatch(/if you can join. If you pay it in full each month, you save nothing.$/);
  expect(loan({ payInFull: false })?.alertSubtitle).toMatch(/if you can join.$/);
});

test('an answered bonus makes way for the next', () => {
  const member = begin();
  const bonus = () => savingsAlerts(member).find(({ alertType }) => alertType === 'CreditCardDeals');
  const first = bonus();
  say(member, first?.uuid ?? '', 'EXPIRED');
  // If no second bonus came, its productId would be undefined and would still differ from the
  // first, so it has to be checked by itself.
  expect(bonus()?.productId).toBeTruthy();
  expect(bonus()?.productId).not.toBe(first?.productId);
});

test('every answer about a card counts', () => {
  // Gas takes up the whole $400, which leaves nothing for Other. At 2% that earns $8 a month. When
  // the higher rate doesn't count, the base rate of 1% gives $4.
  const rewards = (answers: Partial<TradelineUserData>) =>
    picksFor(begin({ monthlySpending: 400, monthlySpendingGas: 400, ...answers }))[0]?.userCard.monthlyRewards;
  const more = { higherRewards: true, earnRateGas: 2 };
  expect(rewards(more)).toBe(8);
  expect(rewards({ ...more, rotatingCategories: true })).toBe(4);
  expect(rewards({ ...more, higherRewards: false })).toBe(4);
  expect(rewards({ ...more, rewardsType: 'None' })).toBe(0);
  // Without purchases, only the fee can be saved.
  const unused = picksFor(begin({ cardInUse: false, monthlySpending: 400, annualFee: 60 }));
  // The fee falls due in months 1 and 13, so two years cost $120. The entered $400 is ignored
  // because cardInUse is false.
  expect(unused.map(({ recommendedCard }) => recommendedCard.cardSavings)).toEqual([120, 120, 120]);
});

test('a higher rate only counts up to its yearly limit', () => {
  // The limit is spread evenly over the months: $4,000 a year is $333.33 a month at 4%, and the
  // other $466.67 earn 1%. That makes $18 a month, or $432 in 24 months.
  const picks = picksFor(begin({ monthlySpending: 800, monthlySpendingGas: 800 }));
  const gas = picks.find(({ recommendedCard }) => recommendedCard.creditCardData.name === 'Milepost Gas & Go');
  // In two years, 4% of $8,000 and 1% of the other $11,200.
  expect(gas?.recommendedCard.rewards).toBe(432);
});

test('as long as nobody knows what the own card earns, of a new one only the bonus counts', () => {
  const earned = (answers: Partial<TradelineUserData>) => {
    const [best] = picksFor(begin({ monthlySpending: 400, ...answers }, northstar), northstar);
    return [best?.recommendedCard.rewardsBonus, best?.recommendedCard.ongoingRewards];
  };
  expect(earned({})).toEqual([200, 0]);
  // 'Points' names a kind of reward but no rate, so the earnings stay unknown. With 'None' they
  // are known to be zero, and the offer's 1% of $400 counts for 24 months, which is $96.
  expect(earned({ rewardsType: 'Points' })).toEqual([200, 0]);
  expect(earned({ rewardsType: 'None' })).toEqual([200, 96]);
});

const intro = {
  rewardsType: 'None',
  promotionalRate: true,
  promotionalInterestRate: 0,
  promotionalPeriodEndDate: Date.parse('2027-06-24T12:00'),
};
// Each text only has to occur somewhere in the joined assumptions. An entered payment of $10 is
// raised to $18 and gets the remark about the lender, while $50 is enough and gets none.
for (const [answers, variants, assumption] of [
  [{}, [], 'You put $103 a month on the card, as usual in the last 3 months.'],
  [{}, ['empty'], 'We don’t know yet what you buy with this card, so we count no rewards.'],
  [{ cardInUse: false }, [], 'You no longer use this card.'],
  [intro, [], `Your ${northstar} charges 0% for 6 months, then 21.5% (our estimate).`],
  [{ ...intro, interestRate: 24 }, [], `Your ${northstar} charges 0% for 6 months, then 24%.`],
  [{ monthlyPayment: 50 }, [], 'You pay $50 a month toward the balance'],
  [{ monthlyPayment: 10 }, [], 'You pay $18 a month (the lender asks for at least that) toward the balance'],
] as [Partial<TradelineUserData>, Variant[], string][])
  test(`what we assume is called an assumption: ${assumption}`, () =>
    expect(picksFor(begin(answers, northstar, variants), northstar)[0]?.assumptions.join('\n')).toContain(assumption));

const none = { Gas: 0, Travel: 0, Grocery: 0, Restaurant: 0, Other: 0 };
/**
 * Fees are in cents here, so yearly is $95, but the worth and spend of a bonus are in dollars.
 */
const card: Terms = { rate: 24, yearly: 9_500, monthly: 0, transfer: 0, earns: { ...none, Gas: 4, Other: 1 } };

test('a card is compared by what it costs and earns', () => {
  // Gas earns $4 and the rest $2 a month. Three months of $300 reach the $900 for the bonus
  // exactly, and one dollar more loses all of it. The total is 190 - 144 - 150 = -104.
  const spending = { ...none, Gas: 10_000, Other: 20_000 };
  const bonus = { worth: 150, spend: 900, months: 3 };
  // Two yearly fees, and 24 months with $6 of rewards.
  expect(figures({ ...card, bonus }, { owed: 0, payment: 0, spending }, false)).toMatchObject({
    totalMembershipFees: 190,
    ongoingRewards: 144,
    rewardsBonus: 150,
    totalCost: -104,
    payoffMonth: 0,
  });
  const dearer = { ...bonus, spend: 901 };
  expect(figures({ ...card, bonus: dearer }, { owed: 0, payment: 0, spending }, false).rewardsBonus).toBe(0);
  // The fee is 3% of $100, and $50 are paid back each month. So a third payment is needed for the fee.
  const moved = { ...card, yearly: 0, transfer: 3, intro: { rate: 0, months: 12 } };
  // The balance starts at $103 and falls to $53, $3 and 0. The introductory rate covers all three
  // months, so the 24% never applies.
  expect(figures(moved, { owed: 10_000, payment: 5_000, spending: none }, true)).toMatchObject({
    balanceTransferFeeAmount: 3,
    totalInterest: 0,
    totalCost: 3,
    payoffMonth: 3,
  });
});
