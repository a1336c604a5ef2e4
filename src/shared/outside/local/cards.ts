/*
 * Builds a card form from plain inputs and answers every call locally. Mounting draws rows from
 * the options and keeps their inputs in `typed`, which `check` later reads for both `createMethod`
 * and `confirmSetup`. Problems come back as error values, not as rejected promises.
 * `confirmCardPayment` looks only at its secret, so it needs no earlier mount.
 */
import { today } from '../../util/dates';
import type { BillingAddress, CardOptions, CardResult, Cards, CardSignals } from '../interfaces';

const fields = {
  number: { label: 'Card number', autocomplete: 'cc-number', form: /^\d{16}$/ },
  expiry: { label: 'Expiry (MM/YY)', autocomplete: 'cc-exp', form: /^(0[1-9]|1[0-2])\d\d$/ },
  cvc: { label: 'Security code', autocomplete: 'cc-csc', form: /^\d{3,4}$/ },
};
const address = { name: 'Name on card', line1: 'Street', city: 'City', state: 'State', postal_code: 'ZIP code' };

const declined = '4000000000000002';
const refusal = (type: string, message: string): CardResult => ({ error: { type, message } });

/**
 * The label wraps its input, which ties the two together without ids. `check` relies on this to
 * name the faulty field through `labels`.
 */
function field(
  label: string,
  value = '',
  autocomplete: AutoFill = 'off',
): { row: HTMLElement; input: HTMLInputElement } {
  const row = document.createElement('label');
  const input = document.createElement('input');
  Object.assign(input, { value, autocomplete });
  Object.assign(row.style, { display: 'grid', gap: '6px', marginBottom: '12px' });
  Object.assign(input.style, {
    width: '0', // Browsers make room for 20 letters otherwise.
    minWidth: '100%',
    minHeight: '48px',
    padding: '0 14px',
    border: '1.5px solid var(--qf-control)',
    borderRadius: '14px',
    background: 'var(--qf-card)',
    color: 'inherit',
    font: 'inherit',
  });
  row.append(label, input);
  return { row, input };
}

/**
 * Accepts any number that looks like a card; 4000 0000 0000 0002 is declined. Only its last digits leave the form, with
 * the expiry date and the billing address, which a processor would tell the service. The sample service refuses to charge
 * cards ending in 0341, and requires a confirmation for those ending in 3184. Google Pay already has a card.
 */
export function showCards(place: HTMLElement, { ready }: CardSignals): Promise<Cards> {
  let options: CardOptions = { kind: 'payment', amount: 0 };
  let typed: Record<string, HTMLInputElement> = {};

  // Drops spaces and slashes before the patterns are tested, so "12 / 30" becomes "1230". A field
  // that isn't shown gives an empty text.
  const digits = (name: string): string => (typed[name]?.value ?? '').replace(/[\s/]/g, '');

  const in_wallet = (): boolean => options.order?.[0] === 'google_pay';

  function check(holder: BillingAddress = {}): CardResult {
    // Adds three years to the current one so that the card hasn't expired: a date starting with
    // 2031 gives the expiry 1234.
    if (in_wallet()) return { id: `pm_sample_1881_12${Number(today().slice(2, 4)) + 3}` };
    // Finds the first problem, card fields before address fields. An address field that isn't
    // shown yields undefined rather than an empty text, so it never counts as incomplete.
    const wrong =
      Object.keys(fields).find((name) => !fields[name as keyof typeof fields].form.test(digits(name))) ??
      Object.keys(address).find((name) => typed[name]?.value.trim() === '');
    if (wrong) {
      typed[wrong]?.focus();
      return refusal('validation_error', `${typed[wrong]?.labels?.[0]?.textContent} is incomplete.`);
    }
    if (digits('number') === declined) return refusal('card_error', 'Your card was declined.');
    const typed_address = Object.keys(address).map((name) => [name, typed[name]?.value ?? '']);
    // The entries of `holder` come last and win over typed ones. Address fields that aren't shown
    // start as empty texts here.
    const known = new URLSearchParams({ ...Object.fromEntries(typed_address), ...holder });
    // The number 4111 1111 1111 0341 with 12/30 gives "pm_sample_0341_1230?", followed by the
    // address as a query.
    return { id: `pm_sample_${digits('number').slice(-4)}_${digits('expiry')}?${known}` };
  }

  const cards: Cards = {
    mount(new_options) {
      options = new_options;
      const card_fields = in_wallet() ? [] : Object.entries(fields);
      const rows = [
        ...card_fields.map(([name, { label, autocomplete }]) => ({
          name,
          ...field(label, typed[name]?.value, autocomplete as AutoFill),
        })),
        ...(options.address
          ? Object.entries(address).map(([name, label]) => ({
              name,
              ...field(label, options.address?.[name as keyof typeof address]),
            }))
          : []),
      ];
      // Replaced only after the new rows were built, because those copy the card values from the
      // old inputs. Address rows start from the options instead.
      typed = Object.fromEntries(rows.map(({ name, input }) => [name, input]));
      place.replaceChildren(...rows.map(({ row }) => row));
      if (in_wallet()) place.prepend('Google Pay opens when you continue.');
      // Deferred so that `ready` runs after `mount` has returned to its caller.
      queueMicrotask(() => ready?.());
    },
    update(changed) {
      const { address: before } = options;
      options = { ...options, ...changed };
      // A new amount alone leaves the inputs untouched. Rows are rebuilt for a kind or an order,
      // or when the address appears or disappears.
      if (changed.kind || changed.order || Boolean(options.address) !== Boolean(before)) cards.mount(options);
    },
    createMethod: (holder) => Promise.resolve(check(holder)),
    confirmSetup: (_, holder) => Promise.resolve(check(holder)),
    /** Refuses a secret that ends in "_declined". */
    confirmCardPayment: (secret) =>
      Promise.resolve(
        secret.endsWith('_declined') ? refusal('card_error', 'Your card was declined.') : { id: `pi_sample_${secret}` },
      ),
    destroy: () => place.replaceChildren(),
  };
  return Promise.resolve(cards);
}
