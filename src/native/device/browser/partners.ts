/*
 * Replaces the screens of payment, banking and identity partners with panels that ask how the
 * visit should end. Success resolves with a status, and any other end rejects with an object that
 * holds the status under `data`. For purchases and identity checks the outcome is also posted to
 * the sample service before the app hears of it.
 */
import type { FinicityPlugin, PersonaPlugin, PurchasesPlugin } from '../plugins/partners';
import { paused } from './app';
import { ask } from './panel';

/** Shows a partner's own screen, and returns how it ended. */
async function screen(title: string, text: string, yes: string): Promise<{ status: string }> {
  const pressed = await paused(() => ask({ title, text, actions: ['Cancel', yes], form: 'sheet' }));
  // Cancel and a closed panel are the same to the caller.
  if (pressed !== yes) throw { data: { status: 'canceled' } };
  return { status: 'completed' };
}

const purchases: PurchasesPlugin = {
  initStripe: () => Promise.resolve(),
  // Every id that is asked for gets a product, in the same order and at the same price.
  loadProducts: ({ productIds }) =>
    Promise.resolve({ products: productIds.map((id) => ({ id, title: id, price: '$9.99' })) }),
  loadSubscriptions: () => Promise.resolve({ subscriptions: [] }),
  async purchase({ productId, token }) {
    // A cancelled purchase throws here, so nothing is posted for it.
    const outcome = await screen('Store', productId, 'Buy');
    // The store reports the purchase to the service. The app never does.
    await fetch('/__sample/purchase', { method: 'POST', body: JSON.stringify({ product: productId, buyer: token }) });
    return outcome;
  },
};
const finicity: FinicityPlugin = { launch: ({ url }) => screen('Link an account', url, 'Done') };
const persona: PersonaPlugin = {
  // This asks by itself instead of through `screen`, because the check can also fail, which is a
  // third outcome.
  async launch({ inquiryId }) {
    const title = 'Confirm your identity';
    const actions = ['Cancel', 'Fail', 'Complete'] as const;
    const pressed = await paused(() => ask({ title, text: inquiryId, actions, form: 'sheet' }));
    if (!pressed || pressed === 'Cancel') throw { data: { status: 'canceled' } };
    // The partner reports the outcome to the service. The app never does.
    const outcome = pressed === 'Complete' ? 'completed' : 'failed';
    // A failure is posted as well, and so the request has to come before the throw. A cancel has
    // already left the method by then.
    await fetch('/__sample/inquiry', { method: 'POST', body: JSON.stringify({ id: inquiryId, outcome }) });
    if (outcome === 'failed') throw { data: { status: outcome } };
    return { status: outcome };
  },
};

export { finicity as FinicitySdk, persona as PersonaSdk, purchases as QuillfinPurchases };
