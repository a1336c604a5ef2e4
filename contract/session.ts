import type { ActivePlanRecord, PlanCode } from './plans.ts';
import type { ReviewSettings } from './transactions.ts';

/**
 * The banner above every page, until the member has dealt with it. There is one at a time, the most urgent first: mails
 * to the member's address come back; the address or number can't receive our alerts; what offers depend on may be out
 * of date.
 */
export type Notice = 'invalid-email' | 'email' | 'phone' | OffersNotice;
export type OffersNotice = 'expenses' | 'income' | 'car-insurance';

/** The member who uses the app. The record is kept on the device, and its only secret is the private id. */
export interface SignOnRecord {
  /** The public id. */
  id: string;
  /** The member has finished signing up, with a credit report. */
  full: boolean;
  enhanced: boolean;
  groupId: string;
  userType: string;
  /** The member's own plan, and that of the account that they look at: another one on a shared account. */
  userPlan: PlanCode;
  viewedPlan: PlanCode;
  /** Whether the account that they look at has a credit report; its score, and what that is called. */
  has_report: boolean;
  score: number | null;
  standing: string;
  /** If the credit bureau knew too little about the member: the day from which they can ask it again. */
  report_from: string | null;
  /** The name of the owner of the account that they look at. */
  viewedName: string;
  /** Known once the plans were asked for. */
  activePlan?: ActivePlanRecord;
  accountId: string;
  /** The private id, for calls that use the access token. */
  lo_pvt_id: string;
  /** The private id of the shared account that the member is using. */
  authUser: string | null;
  /** The member may change the account that they look at. On a shared account, its owner has allowed it. */
  may_edit: boolean;
  userDashboards: string[];
  has_transactions: boolean;
  transactions_imported_background: boolean;
  /** The last day that the banks have reported, if the plan of the account doesn't include newer updates. */
  last_synced: string | null;
  has_debt: boolean;
  has_holiday_budget: boolean;
  alertsUnread: number;
  /** Rises with each change to the account that they look at, on whichever device it was made. */
  changes: number;
  notice: Notice | null;
  /** Somebody has invited the member to their account, and waits for the answer. */
  invited: boolean;
  /** The route of the second tab in the bottom bar, or "default". */
  userBtmNav: string;
  /** The member doesn't want their personal information to be sold or shared. */
  optout: boolean;
  /** Which new transactions need a review on the account that they look at. */
  tr_review_sett: Pick<ReviewSettings, 'requireMode'>;
  /** User name, full name, the part of it that is the first name, and the address of the profile picture. */
  un: string;
  ufn: string;
  first_name: string;
  pp: string;
}

export interface SessionInfo {
  cy_pvtid: string;
  cy_sesid: string;
  /** The id of the visit, which every POST contains, and the key with which its fields are enciphered. */
  __qfid: string;
  qfencrypt: string;
  /**
   * Milliseconds; null for members who stay signed in, because their session doesn't end. The cookie that identifies
   * them needs a `Max-Age` then: browsers and phones forget all others when the app is closed.
   */
  expiresIn: number | null;
  canExtend: boolean;
  signon: SignOnRecord;
}

/** How far a member is with signing up. */
export interface Registration {
  fullUser: boolean;
  registrationStatus: string;
  phone?: { maskedphone: string };
}

export interface LoginReply extends SessionInfo {
  fullUser: boolean;
  /** "ENHANCED" for a paid plan, "INTERCEPT" for members who are offered one. */
  enhancedStatus: string;
  formdata: Registration;
  /** A JSON web token. */
  accessToken: string;
  premiumInterceptEligible: boolean;
  /** The screen on which to continue, if signing up isn't finished. */
  reg_screen?: string;
  /** The address that the member chose to start with. */
  landing?: string;
  screen?: string;
  oauth_vars?: { data: { email: { id: string } } };
}

/** What the service stores about the device that somebody signs in on. Flags are texts. */
export interface DeviceRecord {
  deviceUniqueId: string;
  siteId: string | null;
  cookiesEnabled: string;
  userAgent: string;
  os: string;
  deviceType: string;
  /** The name of the time zone, or the minutes that local time is behind UTC. */
  timeZone: string | number;
  language: string;
  platform: string;
  doNotTrack: string;
}

export interface ScoreChangesRange {
  /** "YYYY/MM/DD". */
  dateFrom: string;
  dateTo: string;
  useCustom: 'true';
  latestReport: 'true';
}

export interface LoginData {
  email: string;
  password: string;
  captcha?: string;
  /** Keeps the session until the member signs out. */
  remember: boolean;
  device?: DeviceRecord;
  scoreChanges?: ScoreChangesRange;
  /** Something that a visitor started and continues as a member. */
  key?: string;
  content_type?: string;
  from?: string;
}

export interface SessionCalls {
  /** The id and the field key of a visit, before anybody signs in. */
  'GET /sid.php': { data: { a: 1 }; answer: Pick<SessionInfo, '__qfid' | 'qfencrypt'> };
  GetSessionInfo: { answer: SessionInfo };
  /** `days`: for how much longer the account is locked. */
  login: { data: LoginData; answer: LoginReply; refused: { phone: string; can_change_phone: boolean; days: number } };
  logout_me_out: { answer: object };
  /** Checks the password of the signed-in member. For ten minutes, changes that need it are then accepted. */
  'confirm-password': { data: { password: string; captcha?: string }; answer: object };
  /** From now on, the session ends after a while without use. For members who no longer want to stay signed in. */
  end_when_idle: { answer: Pick<SessionInfo, 'expiresIn' | 'canExtend'> };
  'get-my-ip': { answer: { ip: string } };
  /** Only shows whether the service answers. */
  'bogus-call': { answer: object };
}
