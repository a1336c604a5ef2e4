import type { SignOnRecord } from '../../../contract/session.ts';

/** Who a value belongs to: the member's values are deleted when they sign out, the device's values stay. */
type Owner = 'device' | 'member';
interface Key<T> {
  owner: Owner;
  /** Never set: it only carries the type. */
  value?: T;
}
/** When members were last asked to rate the app. */
export interface ReviewPrompt {
  /** Signed-in starts of the app. */
  starts: number;
  /** The app's version, and the time in milliseconds. */
  asked?: { version: string; at: number };
  /** The member has rated the app. */
  reviewed?: boolean;
}

/** A product that the visitor wants to compare. */
export interface CompareItem {
  name: string;
  pid: string;
  img: string;
  img_alt: string;
  /** Its category. Only products of the same category can be compared. */
  ptype: string;
  psubtype?: string;
}

/** How the member's holdings are sorted. */
export interface PortfolioSort {
  column: 'price' | 'day-change' | 'value' | 'gain-loss';
  /** "up": the largest first. */
  type: 'up' | 'down';
}

const device = <T>(): Key<T> => ({ owner: 'device' });
const member = <T>(): Key<T> => ({ owner: 'member' });

/**
 * Every key that is kept on the device. What a member chooses for all their devices is stored by the service. It comes
 * with the sign-on record, and only the session writes it here: see `setUserDetails`.
 */
const keys = {
  user_sign_on: member<SignOnRecord>(),
  'has-sess': member<boolean>(),
  /** Earlier versions kept the choice here. Now it belongs to the device: see `stays_signed_in`. */
  stay_signed_in: member<boolean>(),
  in_tab: member<boolean>(),
  /** When the session ends if nobody uses the app in any tab, in milliseconds. */
  session_ends: member<number>(),
  userAccessToken: member<string>(),
  refreshToken: member<string>(),
  'auth-user': member<string>(),
  /** Somebody has ended the access to their account. The tab that showed it tells the member once. */
  lost_access: member<boolean>(),
  full: member<boolean>(),
  enhanced: member<boolean>(),
  crd: member<string>(),
  vs: member<number>(),
  userPlan: member<string>(),
  accountId: member<string>(),
  has_debt: member<boolean>(),
  has_transactions: member<boolean>(),
  has_holiday_budget: member<boolean>(),
  transactions_imported_background: member<boolean>(),
  'is-inst-user': member<boolean>(),
  userBtmNav: member<string>(),
  tr_review_sett: member<SignOnRecord['tr_review_sett']>(),
  auto_suggestions: member<object>(),
  premium_interval: member<string>(),
  last_visited_page: member<string>(),
  portfolio_sort: member<PortfolioSort>(),
  /** How far the pages in the tab's history were scrolled, by the names of their entries. */
  places: member<[entry: string, top: number][]>(),
  skipped_tasks: member<string[]>(),
  compare_items: member<CompareItem[]>(),
  dashboard_hint_closed: member<boolean>(),
  quillmark_introduced: member<boolean>(),
  ofac_payments_url: member<string>(),
  esr: member<string>(),
  is_report_ready: member<boolean>(),
  /** What was typed into the form that has opened the camera. */
  camera_input: member<{ form: string; input: object }>(),
  revision: member<string>(),
  search_location: member<string>(),
  /** The lists have asked which credit unions the member can join. */
  'ng-src-banks-eligible': member<boolean>(),
  cc_id: member<number[]>(),
  force_op_cards: member<boolean>(),
  force_cc_id_ad: member<string>(),
  /** Whether members stay signed in on this device, as it was last chosen. If so, the app never locks. */
  stays_signed_in: device<boolean>(),
  theme: device<string>(),
  support_id: device<string>(),
  sentry_pub_id: device<string>(),
  pub_id: device<string>(),
  logout_group_id: device<string>(),
  logout_id_type: device<string>(),
  'is-new-sess': device<boolean>(),
  is_up_to_date: device<boolean>(),
  review_prompt: device<ReviewPrompt>(),
  start_counted: device<boolean>(),
} satisfies Record<string, Key<unknown>>;

/** Keys whose ending is only known at run time, by their beginning. */
type Families = Record<`cal_inputs_${string}`, object>;

type Values = { [Name in keyof typeof keys]: NonNullable<(typeof keys)[Name]['value']> } & Families;
export type StoredKey = keyof Values;

const kinds = ['string', 'number', 'boolean', 'object'] as const;
let group = 'cy';
let in_session = false;

const store = (): Storage => (in_session ? sessionStorage : localStorage);
const nameOf = (key: string, kind: string): string => `${group}_${key}.${kind}`;

/** Another version of the app may have written the value differently. A value that can't be read counts as missing. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/**
 * Values are stored under "<group>_<key>.<kind>", where the older application and the phone's shell look for them too.
 */
export const LocalStorage = {
  group: (name: string): void => void (group = name),

  /** Applies to all later calls, whoever makes them. Prefer `withSession`. */
  useSession: (on: boolean): void => void (in_session = on),

  /** Uses the same keys in the session storage, which ends with the tab. */
  withSession<T>(use: () => T): T {
    in_session = true;
    try {
      return use();
    } finally {
      in_session = false;
    }
  },

  get<K extends StoredKey>(key: K): Values[K] | undefined {
    const expires = store().getItem(nameOf(key, 'expires'));
    if (expires && Number(expires) <= Date.now()) LocalStorage.remove(key);
    for (const kind of kinds) {
      const text = store().getItem(nameOf(key, kind));
      if (text !== null) return (kind === 'string' ? text : parsed(text)) as Values[K];
    }
    return undefined;
  },

  /** `lifetime` is in milliseconds; null removes the entry. */
  set<K extends StoredKey>(key: K, value: Values[K] | null, lifetime?: number): void {
    if (value === null) return LocalStorage.remove(key);
    const kind = typeof value;
    // Nothing is removed before the new value is there: other tabs notice each step, and must never find the key empty.
    if (lifetime) store().setItem(nameOf(key, 'expires'), String(Date.now() + lifetime));
    else store().removeItem(nameOf(key, 'expires'));
    store().setItem(nameOf(key, kind), typeof value === 'string' ? value : JSON.stringify(value));
    // The key may hold an entry of another kind, which `get` would find first.
    for (const other of kinds) if (other !== kind) store().removeItem(nameOf(key, other));
  },

  remove(key: StoredKey): void {
    for (const kind of [...kinds, 'expires']) store().removeItem(nameOf(key, kind));
  },

  /** Removes everything except the device's own keys, including keys that aren't in the list. */
  forgetMember(): void {
    for (const storage of [localStorage, sessionStorage]) {
      for (const name of Object.keys(storage)) {
        const [, key] = /^cy_(.+)\.\w+$/.exec(name) ?? [];
        if (key && (keys as Record<string, Key<unknown>>)[key]?.owner !== 'device') storage.removeItem(name);
      }
    }
  },
};
