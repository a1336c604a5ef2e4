/*
 * Builds the starting billing record of one account: its plan, its saved cards and the charges
 * that led up to today. All of it follows from the plan code, the start of the email address and
 * today's date, so one run of `seedBilling` keeps charges, plan period and cards in line with each
 * other. The first contact from the member's report becomes the holder of every card.
 */
import type { PlanCode } from '../../contract/plans.ts';
import type { BillingDetails, SavedCard } from '../../contract/checkout.ts';
import { shiftMonths } from '../../contract/days.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import type { Billing, OwnPlan, StoredCharge } from '../records/billing.ts';
import type { AccountSeed } from './people.ts';
import { knownPrice, plansFor, type Sold } from '../figures/plan-prices.ts';
import type { ReportSeed } from './report.ts';

export interface BillingSeed {
  billing: Billing;
}

type Buyer = AccountSeed & Pick<ReportSeed, 'report'>;

export function contactsOf({ firstName, lastName, signon, report }: Buyer): BillingDetails[] {
  // Without a full signon the addresses stay out. The list is then empty, and `heldBy` falls back
  // to the name with blank address fields.
  const addresses = signon.full ? report.userData.addresses : [];
  return addresses.map(({ houseNumber, direction, streetName, streetType, unit, city, stateCode, postalCode }) => ({
    name: `${firstName} ${lastName}`,
    line1: [houseNumber, direction, streetName, streetType].filter(Boolean).join(' '),
    line2: unit,
    city,
    state: stateCode,
    postalCode,
  }));
}

/** What only the processor knows of a card. */
export const heldBy = (member: Buyer): SavedCard => ({
  ...(contactsOf(member)[0] ?? {
    name: `${member.firstName} ${member.lastName}`,
    line1: '',
    line2: '',
    city: '',
    state: '',
    postalCode: '',
  }),
  payment_method_id: '',
  brand: 'visa',
  last4: '',
  expMonth: 12,
  expYear: Number(dayFromNow(0).slice(0, 4)) + 3,
});

const card = (last4: string, brand: string, expMonth: number, years: number, holder: SavedCard): SavedCard => ({
  ...holder,
  payment_method_id: `pm_sample_${last4}`,
  last4,
  brand,
  expMonth,
  expYear: Number(dayFromNow(0).slice(0, 4)) + years,
});

export function seedBilling(person: Buyer, plan: PlanCode): Billing {
  const { groupId } = person.signon;
  const holder = heldBy(person);
  const code: Sold = plan === 'QUILLFIN_PREMIUM_PLUS' ? plan : 'QUILLFIN_PREMIUM';
  // Built anew on each call, so accounts don't share these lists and objects. It is spread first,
  // so that later fields such as `digits` can replace its own.
  const none = {
    digits: {},
    credit: 0,
    orders: [],
    waiting: {},
    feedback: [],
    had_trial: false,
    offered: null,
    waits_for_advance: false,
  };
  if (plan === 'QUILLFIN_BASIC') return { ...none, plan: null, cards: [], default_card: null, charges: [] };

  const { price, title } = knownPrice(plansFor('', groupId)[code].price.nickname);
  const months = price.recurringInterval === 'YEAR' ? 12 : 1;
  const declined = person.email.startsWith('declined');
  const in_store = person.email.startsWith('appstore');
  const paid = months === 12 ? 4 : 9;
  // Puts today inside the current period. A monthly period ends in 11 days and started a month
  // before that day; `began` lies 8 more months back, because there are 9 charges. A declined
  // account's period started three days ago, with the charge that failed.
  const since = declined ? dayFromNow(-3) : monthsBefore(months, dayFromNow(months === 12 ? 147 : 11));
  const began = monthsBefore(months * (paid - 1), since);
  const cents = centsOf(Number(String(price.effectivePrice).replace('$', '')));
  const cards = in_store
    ? []
    : [card('4242', 'visa', 8, 2, holder), ...(declined ? [] : [card('4444', 'mastercard', 11, 1, holder)])];
  // Newest first: of 9 monthly charges, i = 0 falls 8 months after `began`, on the same day as
  // `own.since`, and i = 8 on `began` itself. That is why the declined charge is the one at index
  // 0.
  const charges = Array.from({ length: paid }, (_, i): StoredCharge => ({
    id: `in_${person.privateId}_${i}`,
    day: shiftMonths(began, months * (paid - 1 - i)),
    description: `${title}, ${months === 12 ? 'one year' : 'one month'}`,
    cents,
    ...(declined && i === 0 ? { status: 'declined', open: true } : { status: 'paid' }),
    card: in_store ? null : 'pm_sample_4242',
  }));
  const own: OwnPlan = {
    orderId: `QF-${person.privateId}`,
    nickname: price.nickname,
    since: shiftMonths(began, months * (paid - 1)),
    until: shiftMonths(began, months * paid),
    began,
    worth: cents,
    trial: false,
    cancelled: false,
    in_store,
    next: null,
  };
  const digits = Object.fromEntries(cards.map(({ payment_method_id, last4 }) => [payment_method_id, last4]));
  return { ...none, digits, plan: own, cards, default_card: cards[0]?.payment_method_id ?? null, charges };
}
