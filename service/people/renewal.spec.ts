/*
 * Plays the life of plans over months and years: a member buys, changes or cancels something on
 * December 24, 2026, the clock jumps ahead, and renewPlan makes up for what has come due since.
 * The table holds courses that differ only in these steps and in the resulting plan and payments.
 * The tests after it look at single moments, such as quotes, refusals, mails and the order of the
 * cards. Setting the clock alone charges nothing here, so each jump that should have an effect is
 * followed by renewPlan.
 */
import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { start } from '../sample/test-steps.ts';
import { type Member, state } from '../state.ts';
import { ownPlan } from '../figures/plan.ts';
import {
  cardOf,
  checkoutPlan,
  historyOf,
  leftCredit,
  order,
  payInvoice,
  quote,
  soldInStore,
  subscriptionsOf,
} from './billing.ts';
import { renewPlan } from './renewal.ts';
import { findPrice } from '../figures/plan-prices.ts';

const at = (day: string): void => setClock(`${day}T12:00:00`);
/**
 * The card with the digits 0341 is declined as soon as a payment is due, but a free month can
 * still begin with it.
 */
const buy = (member: Member, nickname: string, digits = '4242'): void =>
  void order(member, {
    requestId: nickname,
    nickname,
    any_group: true,
    card: cardOf(member, `pm_sample_${digits}_1230`),
  });
/**
 * Fails the test if there is no plan. The expectation then throws, but its type doesn't say so,
 * hence the `?? {}` of the callers.
 */
const plan = (member: Member) => {
  const own = ownPlan(member);
  return own ?? expect(own).not.toBeNull();
};

interface Life {
  who: string;
  /** On December 24. */
  does: (member: Member) => void;
  /**
   * The only day on which renewPlan is called after `does`, so one call has to catch up on all
   * periods in between.
   */
  comes_back: string;
  /** The price, and when it is due again; null for members without a plan. */
  has: [nickname: string, until: string] | null;
  /** Since then, the newest first. */
  pays: string[];
}

const lives: Record<string, Life> = {
  'a yearly plan renews': {
    who: 'member',
    // Both yearly payments are made up for at once, and the one due on the very day is included.
    does: () => undefined,
    comes_back: '2028-05-20',
    has: ['premium-year', '2029-05-20'],
    pays: ['May 20, 2028 $77.88', 'May 20, 2027 $77.88'],
  },
  'the phone’s own store renews its plans itself': {
    who: 'appstore',
    // The payment is dated May 20, when it was due, not June 1, when the member comes back.
    does: () => undefined,
    comes_back: '2027-06-01',
    has: ['premium-year', '2028-05-20'],
    pays: ['May 20, 2027 $77.88'],
  },
  'a requested change takes effect with the next period': {
    who: 'sharer',
    // The dearer plan is paid for a whole year. Only the renewal on December 24, 2027 charges the
    // price in `next`.
    does: (member) => {
      buy(member, 'premium-plus-year');
      Object.assign(plan(member) ?? {}, { next: 'premium-year' });
    },
    comes_back: '2027-12-24',
    has: ['premium-year', '2028-12-24'],
    pays: ['Dec 24, 2027 $77.88', 'Dec 24, 2026 $131.88'],
  },
  'a free month becomes a paid plan': {
    who: 'sharer',
    // Nothing is paid on December 24. The first payment follows a month later.
    does: (member) => buy(member, 'premium-month-budget'),
    comes_back: '2027-02-25',
    has: ['premium-month-budget', '2027-03-24'],
    pays: ['Feb 24, 2027 $7.99', 'Jan 24, 2027 $7.99'],
  },
  'a lower price ends after its months': {
    who: 'sharer',
    // Three payments of $0.99 from December to February, then the full $9.99 in March.
    does: (member) => buy(member, 'premium-month-intro'),
    comes_back: '2027-04-01',
    has: ['premium-month-intro', '2027-04-24'],
    pays: ['Mar 24, 2027 $9.99', 'Feb 24, 2027 $0.99', 'Jan 24, 2027 $0.99', 'Dec 24, 2026 $0.99'],
  },
  'credit pays first': {
    who: 'monthly',
    // In cents: January takes 999 of the 1500, and the 501 left lower February's $9.99 to $4.98. A
    // payment of $0.00 is still listed.
    does: (member) => (member.billing.credit = 1_500),
    comes_back: '2027-02-05',
    has: ['premium-by-month', '2027-03-04'],
    pays: ['Feb 4, 2027 $4.98', 'Jan 4, 2027 $0.00'],
  },
  'a cancelled plan lasts through its last day': {
    who: 'member',
    // The day in `until` still belongs to the plan. The next entry comes back one day later.
    does: (member) => Object.assign(plan(member) ?? {}, { cancelled: true }),
    comes_back: '2027-05-20',
    has: ['premium-year', '2027-05-20'],
    pays: [],
  },
  'and then it is over': {
    who: 'member',
    does: (member) => Object.assign(plan(member) ?? {}, { cancelled: true }),
    comes_back: '2027-05-21',
    has: null,
    pays: [],
  },
  'what isn’t paid for ends': { who: 'declined', does: () => undefined, comes_back: '2027-01-05', has: null, pays: [] },
  'a plan from the phone’s own store replaces one that isn’t paid for': {
    who: 'declined',
    // As the entry above shows, the unpaid plan would be gone by now. Its end must not take the
    // new plan with it.
    does: (member) => soldInStore(member, 'com.quillfin.premium.year'),
    comes_back: '2027-01-20',
    has: ['premium-year', '2027-12-24'],
    pays: ['Dec 24, 2026 $77.88'],
  },
  'a declined payment can be made for two weeks': {
    who: 'sharer',
    does: (member) => {
      buy(member, 'premium-month-budget', '0341');
      // Six days after the payment of January 24 was declined, so within the two weeks.
      at('2027-01-30');
      renewPlan(member);
      const [invoice] = member.billing.charges;
      expect(invoice).toMatchObject({ status: 'declined', open: true });
      // Paying late doesn't move the period: it still counts from January 24, and the next payment
      // is due on February 24.
      payInvoice(member, invoice?.id ?? '', cardOf(member, 'pm_sample_4242_1230'));
    },
    comes_back: '2027-02-24',
    has: ['premium-month-budget', '2027-03-24'],
    pays: ['Feb 24, 2027 $7.99', 'Jan 24, 2027 $7.99'],
  },
};

const begin = (who: string): Member => {
  start('2026-12-24');
  return memberNamed(who);
};

for (const [title, { who, does, comes_back, has, pays }] of Object.entries(lives))
  test(title, () => {
    const member = begin(who);
    const before = historyOf(member).length;
    does(member);
    at(comes_back);
    renewPlan(member);
    const own = ownPlan(member);
    expect(own && [own.nickname, own.until]).toEqual(has);
    // The history begins with the newest entry, so the older ones are cut off at the end. Without
    // older ones, -0 would cut off everything, hence `undefined`.
    expect(
      historyOf(member)
        .map(({ date, amount }) => `${date} ${amount}`)
        .slice(0, -before || undefined),
    ).toEqual(pays);
  });

test('nobody pays again for the plan that they have, whatever it costs now', () => {
  const member = begin('sharer');
  // The two prices have different nicknames, which alone must not make the plan look like a new
  // one.
  buy(member, 'premium-year-friend');
  expect(checkoutPlan(member, 'premium-year', false)).toBeUndefined();
});

test('nobody gets a second free trial', () => {
  const member = begin('sharer');
  buy(member, 'premium-month-budget');
  Object.assign(plan(member) ?? {}, { cancelled: true });
  at('2027-02-01');
  renewPlan(member);
  // The first free month is over by February. The same price is now due at once, as 799 cents
  // instead of nothing.
  const sold = findPrice('premium-month-budget', '1', true);
  expect(sold && quote(member, sold)).toMatchObject({ change: 'new', due: 799 });
});

test('credit outlives the plan, together with what an unpaid period took of it', () => {
  const member = begin('sharer');
  buy(member, 'premium-month-budget', '0341');
  member.billing.credit = 300;
  // The two weeks after January 24 end on February 7: the first day lies before that, the second
  // after it. The $3.00 must be there on both.
  for (const [day, has_plan] of [
    ['2027-01-30', true],
    ['2027-02-10', false],
  ] as const) {
    at(day);
    renewPlan(member);
    expect(ownPlan(member) !== null).toBe(has_plan);
    expect(leftCredit(member)).toContain('$3.00');
  }
});

test('members read that their card expires before the next payment, if that payment needs it', () => {
  const member = begin('monthly');
  const { billing } = member;
  const status = (): string => subscriptionsOf(member)[0]?.paymentStatusText ?? '';
  const warns = (): boolean => / expires before /.test(status());
  expect(warns()).toBe(false);
  // The card is valid through December 2026, but the next payment is due on January 4, 2027.
  Object.assign(billing.cards[0] ?? {}, { expMonth: 12, expYear: 2026 });
  expect(warns()).toBe(true);
  // Exactly the $9.99 of the next payment, so the card isn't needed.
  billing.credit = 999;
  expect(warns()).toBe(false);
  // A yearly plan costs more than the credit.
  Object.assign(plan(member) ?? {}, { next: 'premium-year' });
  expect(warns()).toBe(true);
  expect(status()).toContain('you pay $77.88 a year');
  Object.assign(plan(member) ?? {}, { cancelled: true });
  expect(warns()).toBe(false);
});

test('an upgrade never costs more than the member has agreed to', () => {
  const member = begin('monthly');
  const sold = findPrice('premium-plus-by-month', member.signon.groupId, true);
  const agreed = sold ? quote(member, sold).due : 0;
  const upgrade = {
    requestId: 'a',
    nickname: 'premium-plus-by-month',
    any_group: true,
    card: cardOf(member, 'pm_sample_4242'),
  };
  // The quote is from the day before, and the amount has changed since. The refused order must
  // leave the old plan as it is.
  at('2026-12-25');
  expect(() => order(member, { ...upgrade, agreed })).toThrow('The price has changed');
  expect(plan(member)).toMatchObject({ nickname: 'premium-by-month' });
  at('2026-12-24');
  // The same request ID works again, so the refused attempt doesn't count as an order.
  order(member, { ...upgrade, agreed });
  expect(plan(member)).toMatchObject({ nickname: 'premium-plus-by-month' });
});

test('a card that was declined is no longer the first choice once the plan has ended', () => {
  const member = begin('monthly');
  const [first, second] = member.billing.cards;
  Object.assign(first ?? {}, { last4: '0341' });
  // On the first day, the payment of January 4 can still be made; on the second, the time for it
  // has run out.
  for (const day of ['2027-01-10', '2027-02-10']) {
    at(day);
    renewPlan(member);
  }
  expect(ownPlan(member)).toBeNull();
  expect(member.billing.cards).toEqual([second, first]);
});

test('a mail says that a payment was declined, and another one that the plan has ended', () => {
  const member = begin('monthly');
  member.lock = 'locked';
  Object.assign(member.billing.cards[0] ?? {}, { last4: '0341' });
  // The day of the payment, the last day to pay it, and two days after that. Four calls lead to
  // two mails, so neither is sent twice.
  for (const day of ['2027-01-04', '2027-01-18', '2027-01-19', '2027-01-20']) {
    at(day);
    renewPlan(member);
  }
  expect(state.outbox.map(({ to, text }) => `${to} ${text}`)).toEqual([
    'monthly@quill.test Your Premium plan has ended. Your credit report is no longer locked.',
    'monthly@quill.test Your payment of $9.99 for Premium was declined. Your plan ends if it isn’t paid by Jan 18, 2027.',
  ]);
});

test('the card of a cancelled plan can be removed, and another one lets the plan go on', () => {
  const member = begin('sharer');
  buy(member, 'premium-year');
  const ask = askAs(member);
  const orderId = ownPlan(member)?.orderId ?? '';
  // The message of a refusal, or undefined if the request went through.
  const remove = () => ask('remove-payment-method', { paymentMethodId: 'pm_sample_4242' }).message;
  const keep = () => ask('keep-subscription', { orderId }).message;
  expect(remove()).toBe('Your plan is paid with this card.');
  ask('cancel-subscription', { orderId });
  expect(remove()).toBeUndefined();
  expect(() => cardOf(member, 'pm_sample_4242')).toThrow('This card has been removed.');
  // Going on means paying again, which takes a card. One that isn't the primary card is enough.
  expect(keep()).toBe('Please add a card first.');
  ask('payments/AddPaymentMethod', { paymentMethodId: 'pm_sample_4444_1230', primary: false });
  expect(keep()).toBeUndefined();
  expect(plan(member)).toMatchObject({ cancelled: false });
});
