import type { RecoveryData, RecoveryStep } from '../../../contract/recovery.ts';
import type { Registration } from '../../../contract/session.ts';
import { onForget } from '../core/forget';

/** What one screen hands to the next: single values, and records by group. Held in memory only. */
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
  /** What the phone had saved for the sign-in was refused while the app was locked. The sign-in page says so. */
  saved_sign_in_refused: true;
  transactionsFile: File;
}

/** What the screens for joining share with each other. */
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
  /** Premium may be offered at the end. */
  intercept?: boolean;
  redirect?: string;
  from?: string;
  content_type?: string;
  /** What the visitor has posted. The service publishes it under the name of the light account that they create. */
  key?: string;
  formdata?: Registration;
  test?: boolean;
  testError?: number;
  testStatus?: string;
  cardUniverse?: string | null;
  apidelay?: number;
  /** The value of the test switch, if it has one besides "yes". */
  testvalue?: string;
  /** Where the recovery of a password goes on. The page for lost passwords reads and removes it. */
  lostpass?: LostPassword;
}

/** How far the recovery of a password is, for its page. */
export interface LostPassword extends RecoveryStep {
  /** The link from the email was refused, or there were too many attempts. */
  error?: boolean;
  blocked?: boolean;
  emailId?: string;
  needsHelpFlow?: boolean;
  /** For members who lost their phone or password, and for those who need more help. */
  fpdata?: RecoveryData;
  nhdata?: RecoveryData;
}

/** Each kind of record that a screen hands over is listed here. */
export interface Groups {
  'join-data': JoinData;
  'qp-data': {
    oauth_mode?: string;
    oauth_redirect?: string;
    oauth_app_login_url?: string;
    quillPassRequestId?: string;
  };
  /** The number in digits, and its masked form if only the last digits are known. */
  'join:/phone': { phone?: string; maskedphone?: string; required?: boolean };
  'join:/addtld': { college: boolean; checkings?: true };
  /** A sign-in that waits for the code from a text message. */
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
    /** The member's identity document was checked, so they get no more questions. */
    recoveryFlow?: boolean;
  };
  /** The credentials for the phone's quick login, until it has read them. */
  'join:/native-cred': { email: string; password: string };
  /** What was typed on each screen, without secrets. It is filled in again when the visitor goes back. */
  'join:/typed': Record<string, object>;
  'profile-data': { type?: string; is_author?: boolean };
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
  /** Returns the group and removes it, for data that is used once. */
  take(name: string): object | undefined {
    const data = groups.get(name);
    groups.delete(name);
    return data;
  },
  clearGroup: (name: string): void => void groups.delete(name),

  setKey: <K extends keyof Keys>(key: K, value: Keys[K]): void => void keys.set(key, value),
  getKey: <K extends keyof Keys>(key: K): Keys[K] | undefined => keys.get(key) as Keys[K] | undefined,
  clearKey: (key: keyof Keys): void => void keys.delete(key),

  /** Reads what the service wrote into the page: `{keys, groups}`. */
  pageLoadPopulate(): void {
    const embedded = document.querySelector('script[type="application/json"]')?.textContent;
    if (!embedded) return;
    const data = JSON.parse(embedded) as { keys?: object; groups?: Record<string, object> };
    for (const [key, value] of Object.entries(data.keys ?? {})) keys.set(key, value);
    for (const [name, record] of Object.entries(data.groups ?? {})) groups.set(name, record);
  },
};
