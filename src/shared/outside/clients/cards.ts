/*
 * Runs Stripe's payment form inside an element and hands back the object that controls it. `mount`
 * builds the form from the current options, `update` changes it in place where it can, and the
 * create and confirm methods read what the member typed. The form and the last options live in
 * variables shared by these methods, so one call to `showCards` has at most one form at a time.
 * Failures that Stripe reports come back as results, whereas using a form that isn't mounted
 * throws.
 */
import type { Appearance, StripeElements, StripeError } from '@stripe/stripe-js';
import { loadStripe } from '@stripe/stripe-js/pure';
import { settings } from '../../core/settings';
import type { BillingAddress, CardOptions, CardResult, Cards, CardSignals } from '../interfaces';

const failure = ({ type, message }: StripeError): CardResult => ({ error: { type, message: message ?? '' } });

/**
 * Stripe wants the name beside the address, not in it. The country comes last, so it is US
 * whatever the address holds.
 */
const detailsOf = ({ name, ...address }: BillingAddress) => ({ name, address: { ...address, country: 'US' } });

/** Copies our colors and fonts into the form. It is in a frame, where our CSS variables don't work. */
function appearanceOf(place: HTMLElement): Appearance {
  const style = getComputedStyle(place);
  // The browser only resolves colors that depend on light or dark mode when an element uses them.
  const probe = document.createElement('i');
  // The probe has to be in the document, inside `place`, to inherit the variables that apply
  // there. It is removed once the colors are read.
  place.append(probe);
  const color = (token: string): string => {
    probe.style.color = `var(--qf-${token})`;
    return getComputedStyle(probe).color;
  };
  const variables = {
    colorPrimary: color('primary'),
    colorBackground: color('card'),
    colorText: color('text'),
    colorTextSecondary: color('muted'),
    colorDanger: color('bad'),
    fontFamily: style.fontFamily,
    borderRadius: '14px',
  };
  probe.remove();
  return { theme: 'stripe', variables };
}

export async function showCards(place: HTMLElement, { ready, failed }: CardSignals): Promise<Cards> {
  const client = await loadStripe(settings.outside.cards);
  if (!client) throw new Error("Cards can't be used at the moment.");
  let elements: StripeElements | null = null;
  let options: CardOptions = { kind: 'payment', amount: 0 };

  // Each Stripe element gets a container of its own, appended at the end, so the address appears
  // below the payment fields.
  const part = (): HTMLElement => place.appendChild(document.createElement('div'));
  const addAddress = ({ name, line1 = '', ...rest }: BillingAddress): void =>
    elements
      ?.create('address', {
        mode: 'billing',
        allowedCountries: ['US'],
        defaultValues: { name, address: { line1, country: 'US', ...rest } },
      })
      .mount(part());

  // Also runs at the start of every `mount`, when there may be no form yet, hence the optional
  // calls. Setting `elements` to null makes the create and setup methods throw until the next
  // mount.
  function remove(): void {
    elements?.getElement('payment')?.destroy();
    elements?.getElement('address')?.destroy();
    elements = null;
    place.replaceChildren();
  }

  const cards: Cards = {
    mount(new_options) {
      remove();
      options = new_options;
      const { kind: mode, amount, order, address } = options;
      const common = { currency: 'usd', paymentMethodCreation: 'manual', appearance: appearanceOf(place) } as const;
      // Only a payment has an amount, in cents: 1999 is $19.99. The other kinds are set up without
      // one.
      elements = client.elements(mode === 'payment' ? { ...common, mode, amount } : { ...common, mode });
      const payment = elements.create('payment', { paymentMethodOrder: order });
      payment.on('ready', () => ready?.());
      payment.on('loaderror', ({ error }) => failed?.(error.message ?? ''));
      payment.mount(part());
      if (address) addAddress(address);
    },

    // Merges the change into the stored options first, so a later mount starts from them. Leaving
    // out `address` keeps it, while passing it as undefined removes the address fields.
    update(changed) {
      const { address: before } = options;
      options = { ...options, ...changed };
      // A new kind rebuilds the whole form, which discards what was typed. The mounts's options
      // already include the other changes, so nothing else is left to do.
      if (changed.kind) return cards.mount(options);
      if (changed.amount !== undefined && options.kind === 'payment') elements?.update({ amount: changed.amount });
      if (changed.order) elements?.getElement('payment')?.update({ paymentMethodOrder: changed.order });
      if (options.address && !before) addAddress(options.address);
      if (!options.address && before) elements?.getElement('address')?.destroy();
    },

    async createMethod(holder) {
      if (!elements) throw new Error('There is no card form');
      // Stripe requires `submit` before the payment method is created. It validates the fields,
      // and an invalid form ends here with its error.
      const { error: wrong } = await elements.submit();
      if (wrong) return failure(wrong);
      const params = holder && { billing_details: detailsOf(holder) };
      const { error, paymentMethod } = await client.createPaymentMethod({ elements, params });
      return error ? failure(error) : { id: paymentMethod.id };
    },

    async confirmSetup(clientSecret, holder) {
      if (!elements) throw new Error('There is no card form');
      const { error: wrong } = await elements.submit();
      if (wrong) return failure(wrong);
      const confirmParams = holder && { payment_method_data: { billing_details: detailsOf(holder) } };
      const { error, setupIntent } = await client.confirmSetup({
        elements,
        clientSecret,
        confirmParams,
        redirect: 'if_required',
      });
      if (error) return failure(error);
      // Stripe gives the payment method either as an id or as an expanded object.
      const method = setupIntent.payment_method;
      return { id: typeof method === 'string' ? method : (method?.id ?? '') };
    },

    // Needs no mounted form, since the client secret identifies the payment.
    async confirmCardPayment(secret) {
      const { error, paymentIntent } = await client.confirmCardPayment(secret);
      if (!error) return { id: paymentIntent.id };
      // The processor refuses to confirm a payment twice. If the first attempt succeeded, it is paid.
      const earlier = error.payment_intent;
      return earlier?.status === 'succeeded' ? { id: earlier.id } : failure(error);
    },

    destroy: remove,
  };
  return cards;
}
