import type { PlanCode } from '../../contract/plans.ts';
import type { BillingDetails, SavedCard } from '../../contract/checkout.ts';
import { shiftMonths } from '../../contract/days.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import type { AccountSeed } from './people.ts';
import { knownPrice, plansFor, type Sold } from './plans.ts';
import type { ReportSeed } from './report.ts';

/** What a member pays for. Days are calendar days, "YYYY-MM-DD". */
export interface OwnPlan {
  orderId: string;
  /** The name of the price. */
  nickname: string;
  /** The period that is paid for, or the trial. */
  since: string;
  until: string;
  /**
   * When the first period at this price began. All later ones are counted from it, so that no short month shifts them.
   */
  began: string;
  /** What was paid for the period, in cents. A member who leaves early gets back the rest. */
  worth: number;
  trial: boolean;
  cancelled: boolean;
  in_store: boolean;
  /** The price that applies after this period. */
  next: string | null;
}

export interface StoredCharge {
  id: string;
  day: string;
  description: string;
  cents: number;
  status: 'paid' | 'declined';
  /** The payment was declined and is still due. */
  open?: boolean;
  card: string | null;
}

/** What a price costs a member on a certain day, in cents. */
export interface Quote {
  /** "direct": the plan changes when the period ends, without a payment. "none": this member can't have this price. */
  change: 'new' | 'upgrade' | 'interval' | 'direct' | 'none';
  price: number;
  due: number;
  /** The value of unused days and earlier plans, which is deducted. */
  credit: number;
}

export interface Order {
  requestId: string;
  nickname: string;
  quote: Quote;
}

export interface Waiting {
  order?: Order;
  invoiceId?: string;
  card: SavedCard;
}

export interface Billing {
  plan: OwnPlan | null;
  cards: SavedCard[];
  default_card: string | null;
  /** The last digits of all cards by id, including removed ones, for the history. */
  digits: Record<string, string>;
  /** The newest first. */
  charges: StoredCharge[];
  /** What is left over from earlier plans, in cents. It is used for the next payments first. */
  credit: number;
  /** The `requestId` of every order so far. */
  orders: string[];
  /** Payments that the member still has to confirm with their bank, by their secret. */
  waiting: Record<string, Waiting>;
  feedback: { reasons: string[]; more_reason: string }[];
  /** Each member gets one free trial. */
  had_trial: boolean;
  /** When Premium was offered at the end of joining. */
  offered: string | null;
  /** The member wants to hear when the cash advance is available. */
  waits_for_advance: boolean;
}

export interface BillingSeed {
  billing: Billing;
}

type Buyer = AccountSeed & Pick<ReportSeed, 'report'>;

export function contactsOf({ firstName, lastName, signon, report }: Buyer): BillingDetails[] {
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
  const since = declined ? dayFromNow(-3) : monthsBefore(months, dayFromNow(months === 12 ? 147 : 11));
  const began = monthsBefore(months * (paid - 1), since);
  const cents = centsOf(Number(String(price.effectivePrice).replace('$', '')));
  const cards = in_store
    ? []
    : [card('4242', 'visa', 8, 2, holder), ...(declined ? [] : [card('4444', 'mastercard', 11, 1, holder)])];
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
