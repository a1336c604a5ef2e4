import type { RecoveryData, RecoveryStep } from '../../../contract/recovery.ts';
import type { Registration } from '../../../contract/session.ts';
import { onForget } from '../core/forget';

/** What one screen hands to the next: single values, and records by group. In memory only. */
interface Keys {
  cdn_url: string;
  cdn_static_url: string;
  fb_app_id: string;
  'credit-card-placeholder': string;
  apiAccessToken: string;
  apiConfirmKey: string;
  apiAlertToken: string;
  apiUserGroup: string;
  offers_from_tab: string;
  transactionsFile: File;
}

/** What the screens of signing up know of each other. */
export interface JoinData {
  regstarted?: boolean;
  basehref?: string;
  from_login?: boolean;
  from_prequal?: boolean;
  from_prequal_signup?: boolean;
  light_signup?: boolean;
  budget_light_signup?: boolean;
  credit_builder_full_reg?: boolean;
  signup_em?: string;
  plantype?: string | null;
  upgrade_to?: string;
  upgview_id?: string;
  /** A visitor posted something, which a light account puts its name to. */
  posted?: boolean;
  /** Premium may be offered at the end. */
  intercept?: boolean;
  redirect?: string;
  from?: string;
  content_type?: string;
  key?: string;
  formdata?: Registration;
  test?: boolean;
  testError?: number;
  testStatus?: string;
  cardUniverse?: string | null;
  apidelay?: number;
  /** The value of the test switch, when it is more than "yes". */
  testvalue?: string;
  /** What the page of lost passwords goes on with: it takes it out. */
  lostpass?: LostPassword;
}

/** Where a recovery stands, for its page. */
export interface LostPassword extends RecoveryStep {
  /** A mailed link was refused, or there were too many tries. */
  error?: boolean;
  blocked?: boolean;
  emailId?: string;
  needsHelpFlow?: boolean;
  /** For a lost phone or password, and for who needs more help. */
  fpdata?: RecoveryData;
  nhdata?: RecoveryData;
}

/** Whoever hands over a new kind of record names it here. */
export interface Groups {
  'join-data': JoinData;
  'qp-data': {
    oauth_mode?: string;
    oauth_redirect?: string;
    oauth_app_login_url?: string;
    quillPassRequestId?: string;
  };
  /** Digits, and how the number shows where it isn't known whole. */
  'join:/phone': { phone?: string; maskedphone?: string; required?: boolean };
  'join:/addtld': { college: boolean; checkings: boolean };
  /** A sign-in that waits for its texted code. */
  'join:/loginverify': {
    email: string;
    password: string;
    remember: boolean;
    can_change_phone: boolean;
    lastfour: string;
  };
  'join:/resetphone': {
    email?: string;
    password?: string;
    code?: string;
    step?: 1 | 2;
    fpdata?: RecoveryData;
    /** An identity document was checked: no more questions. */
    recoveryFlow?: boolean;
  };
  /** For the phone's quick login, until it has taken them. */
  'join:/native-cred': { email: string; password: string };
  /** What was typed, by screen and without secrets: who goes back finds it again. */
  'join:/typed': Record<string, object>;
  'profile-data': { type?: string; is_author?: boolean };
  /** Of a form of the score that a link in it led away from: it is there again on the way back. */
  'quillmark:/typed': { address: string; answers: object };
  /** What the member has just done on another page of the credit builder. */
  'credit-builder': { bill_added?: true };
}
type Group = keyof Groups;

const keys = new Map<string, unknown>();
const groups = new Map<string, object>();
onForget(() => groups.clear());

function group<G extends Group>(name: G): Groups[G] | undefined;
function group<G extends Group>(name: G, data: Groups[G]): void;
function group(name: Group, data?: object): object | undefined {
  if (data) groups.set(name, data);
  return groups.get(name);
}

export const AppData = {
  hasGroup: (name: string): boolean => groups.has(name),
  group,
  /** For data that serves once. */
  take(name: string): object | undefined {
    const data = groups.get(name);
    groups.delete(name);
    return data;
  },
  clearGroup: (name: string): void => void groups.delete(name),

  setKey: <K extends keyof Keys>(key: K, value: Keys[K]): void => void keys.set(key, value),
  getKey: <K extends keyof Keys>(key: K): Keys[K] | undefined => keys.get(key) as Keys[K] | undefined,
  clearKey: (key: keyof Keys): void => void keys.delete(key),

  /** Takes over what the service wrote into the page: `{keys, groups}`. */
  pageLoadPopulate(): void {
    const embedded = document.querySelector('script[type="application/json"]')?.textContent;
    if (!embedded) return;
    const data = JSON.parse(embedded) as { keys?: object; groups?: Record<string, object> };
    for (const [key, value] of Object.entries(data.keys ?? {})) keys.set(key, value);
    for (const [name, record] of Object.entries(data.groups ?? {})) groups.set(name, record);
  },
};
