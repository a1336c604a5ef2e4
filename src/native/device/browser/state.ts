import type { Notification } from '../device';

/** The state of this phone. It survives a reload and a sign-out. */
interface PhoneState {
  biometry: 'face' | 'touch' | 'none';
  /**
   * How many prompts were refused in a row. After five, biometrics are locked until the owner passes a prompt outside
   * the app.
   */
  refused: number;
  notifications: 'prompt' | 'granted' | 'denied';
  /** Notifications on the home screen that weren't tapped yet. */
  arrived: Notification[];
  /** The notification that started the app. */
  tapped: Notification | null;
  /** The search result that started the app. */
  result: string | null;
  badge: number;
  /** The id by which the push service knows this phone. */
  token: string;
  bundle: BundleState;
}

interface BundleState {
  /** The running bundle; null is the one that came with the app. */
  current: string | null;
  /** The bundle that the next start takes. */
  next: string | null;
  /** The bundle that ran before, or that has just failed. */
  previous: string | null;
  /** The current bundle didn't start, so the phone went back to the one that came with the app: see phone-watch.js. */
  rollback: boolean;
  /** The bundle has reported that it works. */
  ready: boolean;
  failed: string[];
  downloaded: string[];
}

const fresh = (): PhoneState => ({
  biometry: 'touch',
  refused: 0,
  notifications: 'prompt',
  arrived: [],
  tapped: null,
  result: null,
  badge: 0,
  token: crypto.randomUUID(),
  bundle: { current: null, next: null, previous: null, rollback: false, ready: true, failed: [], downloaded: [] },
});

export const phone = (): PhoneState => ({
  ...fresh(),
  ...(JSON.parse(localStorage.getItem('phone') ?? '{}') as Partial<PhoneState>),
});

export const setPhone = (fields: Partial<PhoneState>): void =>
  localStorage.setItem('phone', JSON.stringify({ ...phone(), ...fields }));

/** Starts the app anew, with the newest bundle that is installed. */
export function startApp(): void {
  const { bundle } = phone();
  const { next } = bundle;
  setPhone({ bundle: { ...bundle, current: next, ready: false } });
  location.assign(next ? `/updates/${next}/` : '/');
}
