/*
 * Handles what members pay for: orders, trials, invoices, changes of plan and saved cards. Payment
 * secrets leave only enciphered with the field key of the visit. Plan changes go through `ownPlan`
 * and are written onto the stored plan, while card changes go to `billing.cards` and
 * `billing.default_card`. Handlers check first and write last, so a refused request leaves the
 * billing data as it was.
 */
import { isExpired } from '../../contract/checkout.ts';
import { encipher } from '../../contract/cipher.ts';
import { dayFromNow } from '../core/clock.ts';
import {
  cardOf,
  confirmed,
  findOrder,
  historyOf,
  invoiceOf,
  keepCard,
  lacksAccount,
  leftCredit,
  order,
  payInvoice,
  quote,
  subscriptionsOf,
  trialFor,
  valid,
} from '../people/billing.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { findPrice } from '../figures/plan-prices.ts';
import type { Member, Visit } from '../state.ts';
import { contactsOf } from '../seed/billing.ts';
import { ownPlan } from '../figures/plan.ts';
import type { OwnPlan } from '../records/billing.ts';

// Guests of a shared account only see, pay for and change their own plan. That is why all calls use `self`.

const enciphered = ({ fieldKey }: Visit, secret: string | undefined): { clientSecret?: string } =>
  secret ? { clientSecret: encipher(fieldKey, secret) } : {};

/** The card that pays for the plan. Nothing more is paid for a cancelled one. */
const payerOf = ({ billing: { plan, default_card } }: Member): string | null => (plan?.cancelled ? null : default_card);

on('payments/GetPaymentMethods', 'self', ({ self }) => ({
  methods: self.billing.cards,
  defaultPaymentMethodId: payerOf(self),
  contacts: contactsOf(self),
}));

on('payments/CreateSetupIntent', 'self', ({ visit }) => ({
  clientSecret: encipher(visit.fieldKey, `seti_${crypto.randomUUID()}`),
}));

on('POST payments/CreateOrderWithPaymentMethod', 'self', ({ self, visit, data }) => {
  const { requestId, priceNickname: nickname, paymentMethodId, skipGroupCheck: any_group, amountInCents } = data;
  const card = cardOf(self, paymentMethodId);
  // The amount that the member saw is passed on as `agreed`, so `order` can compare it with the
  // price.
  return enciphered(visit, order(self, { requestId, nickname, any_group, card, agreed: amountInCents }));
});

on('payments/GetOrder', 'self', ({ self, visit, data }) => {
  const { found, secret } = findOrder(self, data.orderRequestId);
  // Without a secret, the answer has only `found`.
  return { found, ...enciphered(visit, secret) };
});

on('payments/SubscribeToFreeTrialWithPaymentMethod', 'self', ({ self, data }) => {
  const { requestId, priceNickname: nickname, skipGroupCheck: any_group } = data;
  const message = 'This free trial isn’t open to you. Nothing was charged.';
  const sold = trialFor(self, nickname, any_group);
  // The message is sent twice: as the refusal itself and as an error code with a text to display.
  if (!sold) return refuse(message, { errorCodes: [{ displayMessage: message }] });
  // Checked only once the trial is known to be open, and still before the order is made.
  if (lacksAccount(self, sold)) refuse('Please sync an account first. Nothing was charged.', { errorCodes: [] });
  // A card that was just set up has priority over a saved one.
  const card = cardOf(self, data.stripeSetupIntentPaymentMethodId ?? data.paymentMethodId ?? '');
  // Unlike a normal order, this passes no agreed amount and returns no secret.
  order(self, { requestId, nickname, any_group, card });
});

/** In the sample, the payment's id contains the secret, and the app only gets the id once the payment was confirmed. */
on('payments/ConfirmPayment', 'self', ({ self, data }) => {
  confirmed(self, data.paymentId.replace(/^pi_sample_/, ''));
});

on('payments/GetBilling', 'self', ({ self }) => ({
  activeProducts: subscriptionsOf(self),
  history: historyOf(self),
  leftCredit: leftCredit(self),
}));

on('payments/GetInvoice', 'self', ({ self, data }) => ({ invoice: invoiceOf(self, data.invoiceId) }));

on('pay-invoice', 'self', ({ self, visit, data }) =>
  enciphered(visit, payInvoice(self, data.invoiceId, cardOf(self, data.paymentMethodId))),
);

/**
 * Finds the member's plan for a change. The order id must be that of the current plan, so an old
 * screen can't cancel a newer plan. Plans from the App Store are refused because they are managed
 * there. Callers write directly to the returned object.
 */
const planOf = (self: Member, orderId?: string) => {
  const plan = ownPlan(self);
  if (!plan || plan.orderId !== orderId) return refuse('You don’t have this plan anymore.');
  if (plan.in_store) return refuse('This plan is managed by the App Store.');
  return plan;
};

on('cancel-subscription', 'self', ({ self, data }) => {
  // A planned change of price is dropped together with the renewal.
  Object.assign(planOf(self, data.orderId), { cancelled: true, next: null });
});

/** Lets the plan go on after its period, at another price if there is a `next` one. */
function renewLater({ billing }: Member, plan: OwnPlan, next: string | null): void {
  // The plan will be paid for again, so there has to be a card.
  if (!billing.default_card) refuse('Please add a card first.');
  Object.assign(plan, { cancelled: false, next });
}

// With null as `next`, the plan goes on at its present price, and a planned change is dropped.
on('keep-subscription', 'self', ({ self, data }) => void renewLater(self, planOf(self, data.orderId), null));

on('direct-change-to-plan', 'self', ({ self, data }) => {
  const plan = ownPlan(self);
  const sold = findPrice(data.nickname, self.signon.groupId, false);
  // The price must exist for the member's group, and the quote must allow a direct change. Other
  // changes don't go through this call.
  if (!plan || !sold || quote(self, sold).change !== 'direct') return refuse('This change isn’t possible now.');
  // The new price is only noted as the next one. This also takes back a cancellation.
  renewLater(self, plan, data.nickname);
});

on('settings/SaveCancellationFeedback', 'self', ({ self, data: { reasons, more_reason } }) => {
  self.billing.feedback.push({ reasons, more_reason });
});

// Saved cards

const savedCard = (self: Member, id: string) =>
  self.billing.cards.find(({ payment_method_id }) => payment_method_id === id) ?? refuse('This card has been removed.');

on('payments/AddPaymentMethod', 'self', ({ self, data }) => {
  // The card becomes the default one only if `primary` asks for it.
  keepCard(self, cardOf(self, data.paymentMethodId), data.primary);
});

on('payments/UpdatePaymentMethod', 'self', ({ self, data: { paymentMethodId, ...changes } }) => {
  const card = savedCard(self, paymentMethodId);
  // The changes are merged into a copy, so the checks see the complete card, including fields that
  // weren't sent.
  const details = { ...card, ...changes };
  // A street without a house number isn't a complete address.
  if (!/\d/.test(details.line1))
    refuse('The address is unknown.', { field: 'line1', messages: ['SMARTY_STREETS_VALIDATION_ERROR'] });
  // Exactly five digits are accepted: "12345" passes, "1234" and "12345-6789" don't.
  if (!/^\d{5}$/.test(details.postalCode)) refuse('The ZIP code is wrong.', { field: 'postalCode', messages: [] });
  if (isExpired(details, dayFromNow(0))) refuse('This card has expired.');
  // The stored card changes only here, after all checks have passed.
  Object.assign(card, details);
});

on('set-default-payment-method', 'self', ({ self, data }) => {
  // The saved card goes through `valid` before it becomes the default.
  keepCard(self, valid(savedCard(self, data.paymentMethodId)), true);
});

on('remove-payment-method', 'self', ({ self, data }) => {
  const { billing } = self;
  // After a cancellation `payerOf` gives null, so even the default card can then be removed.
  if (payerOf(self) === data.paymentMethodId) refuse('Your plan is paid with this card.');
  billing.cards = billing.cards.filter(({ payment_method_id }) => payment_method_id !== data.paymentMethodId);
  // If the default card was removed, the first remaining one takes its place, or null if there is
  // none. This has to follow the filter above, or the removed card could be chosen again.
  if (billing.default_card === data.paymentMethodId) billing.default_card = billing.cards[0]?.payment_method_id ?? null;
});
