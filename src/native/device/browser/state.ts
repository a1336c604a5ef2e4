import type { Notification } from '../device';

/** What this phone is like. It outlasts a reload, and a sign-out. */
interface PhoneState {
  biometry: 'face' | 'touch' | 'none';
  /** Refused prompts in a row: after five the phone locks them out until the next one that its owner passes elsewhere. */
  refused: number;
  notifications: 'prompt' | 'granted' | 'denied';
  /** On the home screen, not yet tapped. */
  arrived: Notification[];
  /** The one that started the app. */
  tapped: Notification | null;
  /** Or the search result that did. */
  found: string | null;
  badge: number;
  /** By which the push service knows this phone. */
  token: string;
  bundle: BundleState;
}

interface BundleState {
  /** null is the one that came with the app. */
  current: string | null;
  /** The one before, in case the current one doesn't start: see phone-watch.js. */
  previous: string | null;
  next: string | null;
  /** It has said that it is good. */
  ready: boolean;
  failed: string[];
}

const fresh = (): PhoneState => ({
  biometry: 'touch',
  refused: 0,
  notifications: 'prompt',
  arrived: [],
  tapped: null,
  found: null,
  badge: 0,
  token: crypto.randomUUID(),
  bundle: { current: null, previous: null, next: null, ready: true, failed: [] },
});

export const phone = (): PhoneState => ({
  ...fresh(),
  ...(JSON.parse(localStorage.getItem('phone') ?? '{}') as Partial<PhoneState>),
});

export const setPhone = (fields: Partial<PhoneState>): void =>
  localStorage.setItem('phone', JSON.stringify({ ...phone(), ...fields }));

/** Where the installed bundle lies. */
export const startAddress = (): string => {
  const { current } = phone().bundle;
  return current ? `/updates/${current}/` : '/';
};
