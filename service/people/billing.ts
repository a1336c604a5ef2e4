import type { Charge, Invoice, SavedCard, Subscription } from '../../contract/checkout.ts';
import type { CheckoutPlan } from '../../contract/plans.ts';
import { dayFromNow, monthsBefore, showDay } from '../core/clock.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { ownPlan } from '../figures/plan.ts';
import { heldBy, type Order, type Quote, type Waiting } from '../seed/billing.ts';
import { isSynced } from './plan-features.ts';
import { findPrice, knownPrice, needsAccount, type SoldPrice } from '../seed/plans.ts';
import type { Member } from '../core/state.ts';

const day_length = 24 * 60 * 60_000;
const daysBetween = (from: string, to: string): number => Math.round((Date.parse(to) - Date.parse(from)) / day_length);
const cents = (amount: number | string | undefined): number => centsOf(Number(String(amount).replace('$', '')));
const months = ({ price }: SoldPrice): number => (price.recurringInterval === 'YEAR' ? 12 : 1);

export const openInvoice = (member: Member) => member.billing.charges.find(({ open }) => open);

// Changing to a price

/** What a price costs this member now. The checkout shows it, and the order charges it. */
export function quote(member: Member, to: SoldPrice): Quote {
  const plan = ownPlan(member);
  const price = to.price.freeTrial ? 0 : cents(to.price.introPrice ?? to.price.effectivePrice);
  const { credit: kept } = member.billing;
  const at = (change: Quote['change'], credit = 0): Quote => {
    const now = change !== 'direct' && change !== 'none';
    return { change, price, credit, due: now ? Math.max(0, price - credit) : 0 };
  };
  if (!plan) return at('new', kept);
  if (plan.nickname === to.price.nickname || to.price.freeTrial || plan.in_store || openInvoice(member))
    return at('none');

  const from = knownPrice(plan.nickname);
  const same = from.code === to.code;
  if (plan.trial && !same) return at('none');
  const down = same ? months(to) < months(from) : to.code === 'QUILLFIN_PREMIUM';
  if (down || plan.trial) return at('direct');
  const left = Math.max(0, daysBetween(dayFromNow(0), plan.until)) / Math.max(1, daysBetween(plan.since, plan.until));
  return at(same ? 'interval' : 'upgrade', kept + Math.round(plan.worth * Math.min(1, left)));
}

const period = (sold: SoldPrice): string => (months(sold) === 12 ? 'year' : 'month');

function textsOf(member: Member, to: SoldPrice, { change, price, due, credit }: Quote): Partial<CheckoutPlan> {
  const until = ownPlan(member)?.until ?? '';
  const regular = `${showMoney(cents(to.price.effectivePrice))} a ${period(to)}`;
  if (change === 'direct') return { summaryText: `From ${showDay(until)} you pay ${regular}.` };
  if (to.price.freeTrial) {
    const days = to.price.freeTrialDurationInDays ?? 0;
    return { summaryText: `Free until ${showDay(dayFromNow(days))}, then ${regular}.` };
  }
  if (!credit)
    return { summaryText: price < cents(to.price.effectivePrice) ? `Then ${regular}.` : `For one ${period(to)}.` };
  const rest = credit > price ? ` The other ${showMoney(credit - price)} go towards your next payments.` : '';
  return {
    summaryText: `After ${showMoney(credit)} credit.`,
    detailsText: `${to.title} costs ${regular}. You get ${showMoney(credit)} back for what you have paid and not used yet, which leaves ${showMoney(due)}.${rest}`,
  };
}

export function checkoutPlan(member: Member, nickname: string, any_group: boolean): CheckoutPlan | undefined {
  const sold = findPrice(nickname, member.signon.groupId, any_group);
  const asked = sold && quote(member, sold);
  if (!asked || asked.change === 'none') return undefined;
  const { change, due, price } = asked;
  return {
    ...sold.price,
    productTitle: sold.title,
    amountInCents: due,
    isUpgrade: change === 'upgrade',
    isFreeUpgrade: change !== 'direct' && price > 0 && due === 0,
    isDirectChangeToPlan: change === 'direct',
    isChangeInterval: change === 'interval',
    ...(change === 'new' && lacksAccount(member, sold) && { requiresSync: true }),
    ...textsOf(member, sold, asked),
  };
}

export const lacksAccount = (member: Member, sold: SoldPrice): boolean => needsAccount(sold) && !isSynced(member);

// Cards

/** A card that the member has, or one that the processor has just taken from them. */
export function cardOf(member: Member, id: string): SavedCard {
  const saved = member.billing.cards.find(({ payment_method_id }) => payment_method_id === id);
  const [, last4] = /^pm_sample_(\d{4})$/.exec(id) ?? [];
  if (!saved && !last4) return refuse('Please choose a card.');
  return saved ?? { ...heldBy(member), payment_method_id: id, last4: last4 ?? '' };
}

export function keepCard(member: Member, card: SavedCard, primary: boolean): void {
  const billing = member.billing;
  const id = card.payment_method_id;
  billing.digits[id] = card.last4;
  if (!billing.cards.some(({ payment_method_id }) => payment_method_id === id)) billing.cards.push(card);
  if (primary || !billing.default_card) billing.default_card = id;
}

/** Ends with 0341: the bank says no. With 3184: it wants the member to confirm. */
function charge(member: Member, card: SavedCard, what: Omit<Waiting, 'card'>): string | undefined {
  if (card.last4 === '0341') refuse('Your card was declined.');
  if (card.last4 !== '3184') return undefined;
  const secret = `secret_${crypto.randomUUID()}`;
  member.billing.waiting[secret] = { ...what, card: card.payment_method_id };
  return secret;
}

// Orders

function begin(member: Member, { requestId, nickname, quote: { due, price, credit } }: Order, card: SavedCard): void {
  const billing = member.billing;
  const sold = knownPrice(nickname);
  const { freeTrial, freeTrialDurationInDays = 0 } = sold.price;
  const since = dayFromNow(0);
  billing.orders.push(requestId);
  billing.waiting = {};
  billing.credit = Math.max(0, credit - price);
  billing.plan = {
    orderId: `QF-${crypto.randomUUID().slice(0, 8)}`,
    nickname,
    since,
    until: freeTrial ? dayFromNow(freeTrialDurationInDays) : monthsBefore(-months(sold), since),
    worth: price,
    trial: freeTrial === true,
    cancelled: false,
    in_store: false,
    next: null,
  };
  if (due)
    billing.charges.unshift({
      id: `in_${crypto.randomUUID()}`,
      day: since,
      description: `${sold.title}, one ${period(sold)}`,
      cents: due,
      status: 'paid',
      card: card.payment_method_id,
    });
  keepCard(member, card, true);
  member.signon.enhanced = true;
}

interface OrderOptions {
  requestId: string;
  nickname: string;
  any_group: boolean;
  card: SavedCard;
}

/** What it gives is the secret of a payment that has to be confirmed first. */
export function order(member: Member, { requestId, nickname, any_group, card }: OrderOptions): string | undefined {
  const sold = findPrice(nickname, member.signon.groupId, any_group) ?? refuse('This plan isn’t sold any more.');
  const asked = quote(member, sold);
  if (asked.change === 'none' || asked.change === 'direct') refuse('You can’t buy this plan now. Nothing was charged.');
  const wanted: Order = { requestId, nickname, quote: asked };
  const secret = asked.due ? charge(member, card, { order: wanted }) : undefined;
  if (!secret) begin(member, wanted, card);
  return secret;
}

/** An order whose answer never came. */
export function findOrder(member: Member, requestId: string): { found: boolean; secret?: string } {
  const { orders, waiting } = member.billing;
  const [secret] = Object.entries(waiting).find(([, { order: one }]) => one?.requestId === requestId) ?? [];
  return { found: orders.includes(requestId) || secret !== undefined, ...(secret && { secret }) };
}

export function payInvoice(member: Member, invoiceId: string, card: SavedCard): string | undefined {
  const invoice = openInvoice(member);
  if (invoice?.id !== invoiceId) return refuse('This invoice has been paid.');
  const secret = charge(member, card, { invoiceId });
  if (!secret) settle(member, invoiceId, card);
  return secret;
}

function settle(member: Member, invoiceId: string, card: SavedCard): void {
  const billing = member.billing;
  const { plan, charges } = billing;
  const invoice = charges.find(({ id, open }) => id === invoiceId && open);
  if (!invoice) return;
  billing.waiting = {};
  Object.assign(invoice, { status: 'paid', open: false, card: card.payment_method_id });
  if (plan) {
    const length = months(knownPrice(plan.nickname));
    Object.assign(plan, { since: plan.until, until: monthsBefore(-length, plan.until) });
  }
  keepCard(member, card, true);
}

/** The processor says that the payment with this secret was made. */
export function confirmed(member: Member, secret: string): void {
  const payment = member.billing.waiting[secret];
  if (!payment) return refuse('This payment wasn’t made.');
  const card = cardOf(member, payment.card);
  if (payment.invoiceId) settle(member, payment.invoiceId, card);
  if (payment.order) begin(member, payment.order, card);
}

// What the member sees

export function subscriptionsOf(member: Member): Subscription[] {
  const plan = ownPlan(member);
  if (!plan) return [];
  const sold = knownPrice(plan.nickname);
  const { price, title } = sold;
  const next = plan.next ? knownPrice(plan.next) : null;
  const invoice = openInvoice(member);
  const until = showDay(plan.until);
  const { credit } = member.billing;
  const saving = cents(price.listPrice) - cents(price.effectivePrice);
  const isCombined = price.groupPlanType === 'BOTH_MONTH_YEAR';
  return [
    {
      orderId: plan.orderId,
      productTitle: title,
      recurring: true,
      recurringInterval: price.recurringInterval,
      effectivePrice: showMoney(cents(price.effectivePrice)),
      nextPaymentDate: until,
      currentPeriodEndDate: until,
      isFreeTrial: plan.trial,
      cancelled: plan.cancelled,
      isAppleOrder: plan.in_store,
      isCombined,
      ...(isCombined && saving > 0 && { savingsAnnual: showMoney(saving) }),
      ...(next && next.code !== sold.code && { pendingDowngradeExpiresDate: until }),
      ...(next && months(next) < months(sold) && { pendingPlanChangeExpiresDate: until }),
      ...(credit && { paymentStatusText: `<b>${showMoney(credit)}</b> credit go towards your next payments.` }),
      hasFailedPayment: invoice !== undefined,
      ...(invoice && { lastFailedPaymentDate: showDay(invoice.day), lastFailedInvoiceId: invoice.id }),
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
