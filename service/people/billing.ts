import {
  type BillingDetails,
  type Charge,
  type Invoice,
  isExpired,
  type SavedCard,
  type Subscription,
} from '../../contract/checkout.ts';
import type { CheckoutPlan, PlanPrice } from '../../contract/plans.ts';
import { daysBetween, shiftDays } from '../../contract/days.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { activePlan, endOfPeriod, monthsOf, nextPlan, ownPlan, planOf, priceCents, priceOn } from '../figures/plan.ts';
import type { Order, OwnPlan, Quote, StoredCharge, Waiting } from '../records/billing.ts';
import { heldBy } from '../seed/billing.ts';
import { isSynced } from './plan-features.ts';
import { noteReferral } from './referrals.ts';
import { findPrice, knownPrice, needsAccount, type SoldPrice, storePrice } from '../figures/plan-prices.ts';
import type { Member } from '../state.ts';

const period = ({ price }: SoldPrice): string => (monthsOf(price) === 12 ? 'year' : 'month');

/** The name of a payment in the billing history, such as "Premium, one year". `credit` is what was paid with credit, in cents. */
export function chargeText(nickname: string, credit = 0): string {
  const sold = knownPrice(nickname);
  return `${sold.title}, one ${period(sold)}${credit ? `, after ${showMoney(credit)} credit` : ''}`;
}

export const openInvoice = (member: Member) => member.billing.charges.find(({ open }) => open);

/** A declined payment can still be made for two weeks. Then the plan ends. */
export const lastDayToPay = ({ day }: Pick<StoredCharge, 'day'>): string => shiftDays(day, 14);

// Changing to a price

/** Each member gets one free trial. After that, the price applies from the first day. */
export function priceFor(member: Member | undefined, price: PlanPrice): PlanPrice {
  if (!member?.billing.had_trial) return price;
  return { ...price, freeTrial: undefined, freeTrialDurationInDays: undefined };
}
const hasTrial = (member: Member, { price }: SoldPrice): boolean => priceFor(member, price).freeTrial === true;

/** What a price costs this member now. The checkout shows it, and the order charges it. */
export function quote(member: Member, to: SoldPrice): Quote {
  const plan = ownPlan(member);
  const price = hasTrial(member, to) ? 0 : priceCents(to.price.introPrice ?? to.price.effectivePrice);
  const { credit: leftCredit } = member.billing;
  const at = (change: Quote['change'], credit = 0): Quote => {
    const now = change !== 'direct' && change !== 'none';
    return { change, price, credit, due: now ? Math.max(0, price - credit) : 0 };
  };
  if (!plan) return at('new', leftCredit);
  if (to.price.freeTrial || plan.in_store || openInvoice(member)) return at('none');

  const from = knownPrice(plan.nickname);
  const same = from.code === to.code;
  // Members keep the price that they began with.
  if (same && monthsOf(from.price) === monthsOf(to.price)) return at('none');
  if (plan.trial && !same) return at('none');
  const down = same ? monthsOf(to.price) < monthsOf(from.price) : to.code === 'QUILLFIN_PREMIUM';
  if (down || plan.trial) return at('direct');
  const left = Math.max(0, daysBetween(dayFromNow(0), plan.until)) / Math.max(1, daysBetween(plan.since, plan.until));
  return at(same ? 'interval' : 'upgrade', leftCredit + Math.round(plan.worth * Math.min(1, left)));
}

const regularPrice = (to: SoldPrice): string => `${showMoney(priceCents(to.price.effectivePrice))} a ${period(to)}`;

/** What a change costs that takes effect with the next period. */
const laterPrice = (to: SoldPrice, { until }: OwnPlan): string => `From ${showDay(until)} you pay ${regularPrice(to)}.`;

function textsOf(member: Member, to: SoldPrice, { change, price, due, credit }: Quote): Partial<CheckoutPlan> {
  const plan = ownPlan(member);
  const regular = regularPrice(to);
  const { introDuration = 1 } = to.price;
  if (plan && change === 'direct') return { summaryText: laterPrice(to, plan) };
  if (hasTrial(member, to)) {
    const days = to.price.freeTrialDurationInDays ?? 0;
    return { summaryText: `Free until ${showDay(dayFromNow(days))}, then ${regular}.` };
  }
  const is_regular = price === priceCents(to.price.effectivePrice);
  if (!credit) {
    if (is_regular) return { summaryText: `For one ${period(to)}.` };
    return {
      summaryText: introDuration > 1 ? `The same for ${introDuration} months, then ${regular}.` : `Then ${regular}.`,
    };
  }
  const first = introDuration > 1 ? `${introDuration} months` : `one ${period(to)}`;
  const costs = is_regular ? regular : `${showMoney(price)} a ${period(to)} for ${first}, then ${regular}`;
  const rest = credit > price ? ` The other ${showMoney(credit - price)} goes toward your next payments.` : '';
  return {
    summaryText: `After ${showMoney(credit)} credit.`,
    detailsText: `${to.title} costs ${costs}. You get ${showMoney(credit)} back for what you have paid and not used yet, which leaves ${showMoney(due)}.${rest}`,
  };
}

export function checkoutPlan(member: Member, nickname: string, any_group: boolean): CheckoutPlan | undefined {
  const sold = findPrice(nickname, member.signon.groupId, any_group);
  const quoted = sold && quote(member, sold);
  if (!quoted || quoted.change === 'none') return undefined;
  const { change, due, price } = quoted;
  return {
    ...priceFor(member, sold.price),
    productTitle: sold.title,
    amountInCents: due,
    isUpgrade: change === 'upgrade',
    isFreeUpgrade: change !== 'direct' && price > 0 && due === 0,
    isDirectChangeToPlan: change === 'direct',
    isChangeInterval: change === 'interval',
    ...(change === 'new' && lacksAccount(member, sold) && { requiresSync: true }),
    ...textsOf(member, sold, quoted),
  };
}

/** The price of a free trial, if this member can begin it now or once they have linked an account. */
export function trialFor(member: Member, nickname: string, any_group: boolean): SoldPrice | undefined {
  const sold = findPrice(nickname, member.signon.groupId, any_group);
  return sold && hasTrial(member, sold) && quote(member, sold).change === 'new' ? sold : undefined;
}

export const lacksAccount = (member: Member, sold: SoldPrice): boolean => needsAccount(sold) && !isSynced(member);

// Cards

/** Refuses a card that has expired, also if nothing is due yet: it couldn't pay for the next period. */
export function valid(card: SavedCard): SavedCard {
  if (isExpired(card, dayFromNow(0))) refuse('Your card has expired.');
  return card;
}

function holderIn(query: string): BillingDetails {
  const fields = Object.fromEntries(new URLSearchParams(query));
  const { name = '', line1 = '', line2 = '', city = '', state = '', postal_code: postalCode = '' } = fields;
  return { name, line1, line2, city, state, postalCode };
}

/** One of the member's cards, or a card that they have just entered at the payment processor. Others were removed. */
export function cardOf(member: Member, id: string): SavedCard {
  const saved = member.billing.cards.find(({ payment_method_id }) => payment_method_id === id);
  if (saved) return valid(saved);
  // In the sample, the id of a new card contains what the processor knows: "pm_sample_4242_0829?line1=12+Elm+St".
  const [, last4, month, year, holder] = /^pm_sample_(\d{4})_(\d\d)(\d\d)(?:\?(.+))?$/.exec(id) ?? [];
  if (!last4) return refuse('This card has been removed. Please choose another one.');
  return valid({
    ...heldBy(member),
    ...(holder && holderIn(holder)),
    payment_method_id: `pm_sample_${last4}`,
    last4,
    expMonth: Number(month),
    expYear: 2000 + Number(year),
  });
}

export function keepCard(member: Member, card: SavedCard, primary: boolean): void {
  const billing = member.billing;
  const id = card.payment_method_id;
  billing.digits[id] = card.last4;
  const saved = billing.cards.find(({ payment_method_id }) => payment_method_id === id);
  if (saved) Object.assign(saved, card);
  else billing.cards.push(card);
  // A default card is only needed for a plan that we charge ourselves, not for one that was bought in a phone's store.
  const pays = billing.plan && !billing.plan.in_store;
  if (pays && (primary || !billing.default_card)) billing.default_card = id;
}

/**
 * Charges a card. If the member has to confirm the payment first, its secret is returned. In the sample, cards that end
 * with 0341 are declined, and those that end with 3184 have to be confirmed.
 */
function charge(member: Member, card: SavedCard, what: Omit<Waiting, 'card'>): string | undefined {
  if (card.last4 === '0341') refuse('Your card was declined.');
  if (card.last4 !== '3184') return undefined;
  const secret = `secret_${crypto.randomUUID()}`;
  member.billing.waiting[secret] = { ...what, card };
  return secret;
}

// Orders

/** Begins a plan. Without a card, it was bought in the phone's own store, which takes all payments for it. */
function begin(
  member: Member,
  { requestId, nickname, quote: { due, price, credit } }: Order,
  card: SavedCard | null,
): void {
  const billing = member.billing;
  const sold = knownPrice(nickname);
  const trial = hasTrial(member, sold);
  const since = dayFromNow(0);
  const began = trial ? dayFromNow(sold.price.freeTrialDurationInDays ?? 0) : since;
  billing.orders.push(requestId);
  billing.waiting = {};
  // The store doesn't know about a credit, so it is kept.
  billing.credit = card ? Math.max(0, credit - price) : Math.max(billing.credit, credit);
  billing.plan = {
    orderId: `QF-${crypto.randomUUID().slice(0, 8)}`,
    nickname,
    since,
    until: trial ? began : endOfPeriod({ nickname, began }, since),
    began,
    worth: price,
    trial,
    cancelled: false,
    in_store: card === null,
    next: null,
  };
  billing.had_trial ||= trial;
  if (price)
    billing.charges.unshift({
      id: `in_${crypto.randomUUID()}`,
      day: since,
      description: chargeText(nickname, price - due),
      cents: due,
      status: 'paid',
      card: (due && card?.payment_method_id) || null,
    });
  if (card) keepCard(member, card, true);
  else billing.default_card = null;
  member.signon.enhanced = true;
  noteReferral(member);
}

interface OrderOptions {
  requestId: string;
  nickname: string;
  any_group: boolean;
  card: SavedCard;
  /** The member pays at most this, in cents. What is due can change each day, and with what they do elsewhere. */
  agreed?: number;
}

/**
 * Buys a plan. If the member has to confirm the payment first, its secret is returned and the plan doesn't begin yet.
 */
export function order(
  member: Member,
  { requestId, nickname, any_group, card, agreed }: OrderOptions,
): string | undefined {
  const sold = findPrice(nickname, member.signon.groupId, any_group) ?? refuse('This plan isn’t sold anymore.');
  const quoted = quote(member, sold);
  // It may have been bought on another device.
  if (quoted.change === 'none' && planOf(member) === sold.code)
    refuse('You have this plan already. Nothing was charged.');
  if (quoted.change === 'none' || quoted.change === 'direct')
    refuse('You can’t buy this plan now. Nothing was charged.');
  if (quoted.due > (agreed ?? Infinity))
    refuse('The price has changed since you opened this page. Nothing was charged. Please open it again.');
  const new_order: Order = { requestId, nickname, quote: quoted };
  const secret = quoted.due ? charge(member, card, { order: new_order }) : undefined;
  if (!secret) begin(member, new_order, card);
  return secret;
}

/** Begins a plan that the phone's own store has sold. It also replaces a plan whose payment was declined. */
export function soldInStore(member: Member, product: string): void {
  const sold = storePrice(product);
  if (openInvoice(member)) {
    dropInvoice(member);
    member.billing.plan = null;
  }
  const quoted = quote(member, sold);
  const { nickname } = sold.price;
  begin(member, { requestId: crypto.randomUUID(), nickname, quote: { ...quoted, due: quoted.price } }, null);
}

/** Whether an order has arrived. The app asks this when the answer to an order was lost. */
export function findOrder(member: Member, requestId: string): { found: boolean; secret?: string } {
  const { orders, waiting } = member.billing;
  const [secret] = Object.entries(waiting).find(([, { order }]) => order?.requestId === requestId) ?? [];
  return { found: orders.includes(requestId) || secret !== undefined, ...(secret && { secret }) };
}

export function payInvoice(member: Member, invoiceId: string, card: SavedCard): string | undefined {
  const invoice = member.billing.charges.find(({ id }) => id === invoiceId);
  // It may have been paid in another tab.
  if (invoice?.status === 'paid') return undefined;
  if (!invoice?.open) return refuse('This invoice is no longer due. Nothing was charged.');
  const secret = charge(member, card, { invoiceId });
  if (!secret) settle(member, invoiceId, card);
  return secret;
}

function settle(member: Member, invoiceId: string, card: SavedCard): void {
  const { billing } = member;
  const invoice = billing.charges.find(({ id, open }) => id === invoiceId && open);
  if (!invoice) return;
  billing.waiting = {};
  Object.assign(invoice, { status: 'paid', open: false, card: card.payment_method_id });
  keepCard(member, card, true);
}

/** Completes the order or invoice whose payment, identified by this secret, was confirmed by the processor. */
export function confirmed(member: Member, secret: string): void {
  const payment = member.billing.waiting[secret];
  if (!payment) return refuse('This payment wasn’t made.');
  if (payment.invoiceId) settle(member, payment.invoiceId, payment.card);
  if (payment.order) begin(member, payment.order, payment.card);
}

// What the member sees

/** The credit that is left once the plan has ended. A period that isn't paid for gives back what it took. */
export function creditAfterPlan(member: Member): number {
  const { plan, credit } = member.billing;
  const invoice = openInvoice(member);
  return credit + (plan && invoice ? plan.worth - invoice.cents : 0);
}

/** Members don't pay for a period that they couldn't use. */
export function dropInvoice(member: Member): void {
  const invoice = openInvoice(member);
  member.billing.credit = creditAfterPlan(member);
  if (invoice) invoice.open = false;
}

const creditText = (cents: number, use: string): string =>
  cents ? `<b>${showMoney(cents)}</b> in credit ${use}.` : '';

export const leftCredit = (member: Member): string => creditText(creditAfterPlan(member), 'stays for your next plan');

/** A warning if the card that pays for the plan expires before the next payment. */
function expiryText({ billing }: Member, plan: OwnPlan): string {
  const card = billing.cards.find(({ payment_method_id }) => payment_method_id === billing.default_card);
  const is_due = !plan.cancelled && !plan.in_store && billing.credit < priceOn(nextPlan(plan), plan.until);
  if (!is_due || !card || !isExpired(card, plan.until)) return '';
  return `Your card •••• ${card.last4} expires before ${showDay(plan.until)}. To keep your plan, please update it, or make another card the primary one.`;
}

export function subscriptionsOf(member: Member): Subscription[] {
  const plan = ownPlan(member);
  if (!plan) return [];
  const sold = knownPrice(plan.nickname);
  const { price, title } = sold;
  const next = plan.next ? knownPrice(plan.next) : null;
  const invoice = openInvoice(member);
  const until = showDay(plan.until);
  // The store doesn't know about a credit.
  const credit =
    plan.cancelled || plan.in_store
      ? leftCredit(member)
      : creditText(member.billing.credit, 'goes toward your next payments');
  const status = [next && laterPrice(next, plan), credit, expiryText(member, plan)].filter(Boolean).join(' ');
  const saving = priceCents(price.listPrice) - priceCents(price.effectivePrice);
  const { introPrice, introDuration } = activePlan(member) ?? {};
  const isCombined = price.groupPlanType === 'BOTH_MONTH_YEAR';
  return [
    {
      orderId: plan.orderId,
      productTitle: title,
      recurring: true,
      recurringInterval: price.recurringInterval,
      effectivePrice: showMoney(priceCents(price.effectivePrice)),
      ...(introPrice && {
        introOfferPrice: showMoney(priceCents(introPrice)),
        introOfferDurationInMonths: introDuration,
      }),
      nextPaymentDate: until,
      currentPeriodEndDate: until,
      isFreeTrial: plan.trial,
      cancelled: plan.cancelled,
      isAppleOrder: plan.in_store,
      isCombined,
      ...(isCombined && saving > 0 && { savingsAnnual: showMoney(saving) }),
      ...(next &&
        (next.code !== sold.code || monthsOf(next.price) > monthsOf(price)) && { pendingDowngradeExpiresDate: until }),
      ...(next && monthsOf(next.price) < monthsOf(price) && { pendingPlanChangeExpiresDate: until }),
      ...(status && { paymentStatusText: status }),
      hasFailedPayment: invoice !== undefined,
      ...(invoice && {
        lastFailedPaymentDate: showDay(invoice.day),
        lastFailedInvoiceId: invoice.id,
        lastDayToPay: showDay(lastDayToPay(invoice)),
      }),
    },
  ];
}

export function historyOf(member: Member): Charge[] {
  const { charges, cards, digits } = member.billing;
  return charges.map(({ id, day, description, cents: amount, status, card }) => ({
    id,
    date: showDay(day),
    description,
    amount: showMoney(amount),
    status,
    card:
      card === null
        ? null
        : {
            brand: cards.find(({ payment_method_id }) => payment_method_id === card)?.brand ?? 'card',
            last4: digits[card] ?? '',
          },
  }));
}

export function invoiceOf(member: Member, invoiceId: string): Invoice | null {
  const invoice = openInvoice(member);
  const plan = ownPlan(member);
  if (!invoice || !plan || (invoiceId && invoice.id !== invoiceId)) return null;
  return {
    invoiceId: invoice.id,
    productTitle: knownPrice(plan.nickname).title,
    amountInCents: invoice.cents,
    dueDate: showDay(invoice.day),
  };
}
