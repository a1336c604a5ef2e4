import type { ActivePlanRecord, PlanCode } from './plans.ts';

/**
 * What stands above every page until the member has seen to it: one at a time, the most urgent first. Mails to an address
 * come back; the address, or the number, isn't one that our alerts reach; what offers depend on may be out of date.
 */
export type Notice = 'invalid-email' | 'email' | 'phone' | OffersNotice;
export type OffersNotice = 'expenses' | 'income' | 'car-insurance';

/** Who uses the app. It is kept on the device, and names no secret but the private id. */
export interface SignOnRecord {
  /** The public id. */
  id: string;
  /** Signed up to the end, with a credit report. */
  full: boolean;
  enhanced: boolean;
  standing: string;
  score: number | null;
  groupId: string;
  userType: string;
  /** The member's own plan, and that of the account that they look at: another one on a shared account. */
  userPlan: PlanCode;
  viewedPlan: PlanCode;
  /** Known once the plans were asked for. */
  activePlan?: ActivePlanRecord;
  accountId: string;
  /** For calls that are made with the access token. */
  lo_pvt_id: string;
  /** The private id of the shared account that the member acts on. */
  authUser: string | null;
  userDashboards: string[];
  has_transactions: boolean;
  transactions_imported_background: boolean;
  has_debt: boolean;
  has_holiday_budget: boolean;
  alertsUnread: number;
  notice: Notice | null;
  /** User name, full name, and the address of the profile picture. */
  un: string;
  ufn: string;
  pp: string;
}

export interface SessionInfo {
  cy_pvtid: string;
  cy_sesid: string;
  /** The visit's identity value, which every POST carries, and the key that its fields are enciphered with. */
  __qfid: string;
  qfencrypt: string;
  /** Milliseconds. Members who stay signed in have a session without an end. */
  expiresIn: number | null;
  canExtend: boolean;
  signon: SignOnRecord;
}

/** Where a member stands in signing up. */
export interface Registration {
  fullUser: boolean;
  registrationStatus: string;
  phone?: { maskedphone: string };
}

export interface LoginReply extends SessionInfo {
  fullUser: boolean;
  /** "ENHANCED" for a paid plan, "INTERCEPT" for who is offered one. */
  enhancedStatus: string;
  formdata: Registration;
  /** A JSON web token. */
  accessToken: string;
  premiumInterceptEligible: boolean;
  /** Signing up isn't finished: the screen to go on with. */
  reg_screen?: string;
  /** The address that the member chose to start with. */
  landing?: string;
  screen?: string;
  oauth_vars?: { data: { email: { id: string } } };
}

/** What the service keeps of the device that somebody signs in with. Flags are texts. */
export interface DeviceRecord {
  deviceUniqueId: string;
  siteId: string | null;
  cookiesEnabled: string;
  userAgent: string;
  os: string;
  deviceType: string;
  /** A name, or the minutes that the local time is behind UTC. */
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
  /** What a visitor started and goes on with as a member. */
  key?: string;
  content_type?: string;
  from?: string;
}

export interface SessionCalls {
  /** The identity value and field key of a visit, before anybody signs in. */
  'GET /sid.php': { data: { a: 1 }; answer: Pick<SessionInfo, '__qfid' | 'qfencrypt'> };
  GetSessionInfo: { answer: SessionInfo };
  login: { data: LoginData; answer: LoginReply; refused: { phone: string; can_change_phone: boolean } };
  logout_me_out: { answer: object };
  'get-my-ip': { answer: { ip: string } };
  /** Only shows whether the service answers. */
  'bogus-call': { answer: object };
}
