import type { Device } from '../device';
import { paused } from './life';
import { ask } from './panel';

const done = (): Promise<void> => Promise.resolve();

export const bars: Device['bars'] = { color: done, style: done, overlay: done };
export const splash: Device['splash'] = { hide: done };
export const keyboard: Device['keyboard'] = { on: () => Promise.resolve(() => undefined) };
export const reader: Device['reader'] = { running: () => Promise.resolve(false), speak: done };
export const analytics: Device['analytics'] = { start: done, log: done, screen: done, crash: done };
export const referrer: Device['referrer'] = { get: () => Promise.resolve('') };

/** What a partner's own screen ends with. */
async function screen(title: string, text: string, yes: string): Promise<{ status: string }> {
  const pressed = await paused(() => ask({ title, text, actions: ['Cancel', yes], form: 'sheet' }));
  if (pressed !== yes) throw { data: { status: 'canceled' } };
  return { status: 'completed' };
}

export const purchases: Device['purchases'] = {
  initStripe: done,
  loadProducts: ({ productIds }) =>
    Promise.resolve({ products: productIds.map((id) => ({ id, title: id, price: '$9.99' })) }),
  loadSubscriptions: () => Promise.resolve({ subscriptions: [] }),
  purchase: ({ productId }) => screen('Store', productId, 'Buy'),
};
export const finicity: Device['finicity'] = { launch: ({ url }) => screen('Link an account', url, 'Done') };
export const persona: Device['persona'] = {
  launch: ({ inquiryId }) => screen('Confirm your identity', inquiryId, 'Done'),
};
