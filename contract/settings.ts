import type { AlertSettings } from './notifications.ts';
import type { ReportAddress } from './report.ts';

export interface EmailRecord {
  /** A number as text. It stays the same as long as the address exists. */
  id: string;
  value: string;
  primary: boolean;
  confirmed: boolean;
  /** Our emails to this address come back. */
  invalidEmail?: boolean;
  /** false for a confirmed address that works: it can only be removed. */
  editable: boolean;
}

/** What the member wants to be notified about, and how they sign in. Saves contain only what changes. */
export interface NotificationSettings extends AlertSettings {
  /** Digits, enciphered on their way; empty without a number. */
  phoneNumber: string;
  twoFactorAuthentication: boolean;
  /** Whether security alerts are also sent as texts. */
  enhancedSecurity: boolean;
  creditAlerts: boolean;
  savingsAlerts: boolean;
  newFollower: boolean;
  creditScoreUpdateFreq: string;
}

export interface DrivingIncident {
  incidentType?: 'TICKET' | 'ACCIDENT';
  type?: string;
  month?: number | string;
  year?: number | string;
}

export interface PrivateInfo {
  firstname?: string;
  lastname?: string;
  maritalStatus: string;
  occupation: string;
  education: string;
  income: number | null;
  familySize: number;
  totalDrivers: number;
  ageOfFirstLicense: number;
  heightFeet: string;
  heightInches: string;
  weight: number;
  tobaccoUsage: string;
  incidents: DrivingIncident[];
  losses: DrivingIncident[];
  /** "Main", a page's name, or "user_" and the name of a dashboard. */
  selectedLandingPage: string;
  bottomNavigation: string;
}

export interface SignInRecord {
  version: number;
  deviceType: string;
  isTablet: boolean;
  isMobile: boolean;
  /** City and state are enciphered on their way. */
  city: string;
  stateCode: string;
  country: string;
  browser: string;
  platform: string;
  platformVersion: string;
  creationTimestamp: number;
  current: boolean;
  ip: string;
}

/** Access that one member gives to another. */
export interface ShareRecord {
  shareToken: string;
  name: string;
  email: string;
  /** "PENDING" until it is accepted. */
  status: 'PENDING' | 'ACCEPTED';
  edit: boolean;
  avatar?: string;
  /** The account's private id, for the member who was given access, once the share is accepted. */
  accountId?: string;
}

export interface Referral {
  name: string;
  email: string;
  /** "payout", "pending", "Confirmed", "Not Qualified" or any other text. */
  status: string;
  /** The amount as it is shown. */
  revenue: string;
  date: string;
}

export interface ReferralProgram {
  affiliateProgramEligible: boolean;
  title: string;
  description: string;
  acceptedTerms: boolean;
  link: string;
  totalRevenue: number;
  currentRevenue: number;
  pendingRevenue: number;
  pendingDate: string | null;
  payoutAccount: string | null;
  activity: Referral[];
}

/** Refusals of these calls contain a text for the member. */
interface RefusalText {
  displayMessage: string;
}

/** Says that an account in the report is linked to the wrong company. */
export interface WrongLink {
  unlinking: true;
  tradeline: string;
  creditor_id: string;
  card_id?: string;
  subscribe_code: string;
  is_inquiry: boolean;
  reason: string;
}

export interface SettingsCalls {
  /** Without a code, it checks the number and the password. With one, it saves the number. */
  'update-phone': {
    data: { phone: string; password?: string; code?: string; captcha?: string };
    answer: object;
    refused: RefusalText;
  };
  'get-user-notifications': { answer: NotificationSettings };
  'update-notification-info': {
    data: { Request: Partial<NotificationSettings> };
    answer: NotificationSettings;
    refused: RefusalText;
  };

  'settings/GetPrivateInfo': { answer: PrivateInfo };
  'settings/UpdatePrivateInfo': { data: Partial<PrivateInfo>; answer: PrivateInfo };
  /** Forbids or allows the sale of the member's data. */
  'settings/UpdateOptOut': { data: { optOut: boolean }; answer: object };
  'GET settings/GetPrivateInfo': { answer: PrivateInfo };
  'POST settings/UpdatePrivateInfo': { data: Partial<PrivateInfo>; answer: PrivateInfo };
  'report/GetCustomerCreditReportAddresses': {
    answer: { addresses: ReportAddress[] };
  };

  'resend-email-verify': { data: { Email: string }; answer: object };
  /** Confirms the address to which the link with this key was sent. */
  'activate-user-token': { data: { key: string }; answer: object };
  'add-user-email': {
    data: { Email: string; Token: string; Password: string; Captcha?: string };
    answer: { emails: EmailRecord[] };
  };
  'update-user-email': {
    data: { Email: string; Password: string; PreviousEmail: string; Captcha?: string };
    answer: { emails: EmailRecord[] };
  };
  'remove-user-email': {
    data: { Email: string; Password: string; Captcha?: string };
    answer: { emails: EmailRecord[] };
  };
  'make-primary-user-email': { data: { Request: { Email: string } }; answer: { emails: EmailRecord[] } };

  'update-password': { data: { CurrentPassword: string; NewPassword: string; Captcha?: string }; answer: object };
  get_snapshot_flag: { data: { method?: 'get' }; answer: { status: boolean } };
  update_snapshot: { data: { flag: boolean; token?: string }; answer: { status: boolean } };
  get_sign_in_device: { answer: { events: SignInRecord[] } };

  'GET QuillfinAccess/GetShares': { answer: { sharedByMe: ShareRecord[]; sharedWithMe: ShareRecord[] } };
  'POST QuillfinAccess/AddShare': {
    data: { name: string; email: string; edit: boolean };
    answer: { share: ShareRecord; message: string };
    refused: RefusalText;
  };
  'POST QuillfinAccess/AcceptShare': { data: { shareToken: string }; answer: { share: ShareRecord; message: string } };
  'POST QuillfinAccess/UpdateShare': { data: { shareToken: string; edit: boolean }; answer: { share: ShareRecord } };
  'POST QuillfinAccess/ResendShare': { data: { shareToken: string }; answer: { message: string } };
  'POST QuillfinAccess/RemoveShare': { data: { shareToken: string }; answer: { message: string } };
  'POST QuillfinAccess/RejectShare': {
    data: { shareToken: string; notRecognized: boolean };
    answer: { message: string };
    refused: { errorCodes: { displayMessage: string }[] };
  };

  'POST /home/submit-feedback': {
    data: { subject: string; comment: string; email?: string; supportId?: string; captcha?: string } | WrongLink;
    answer: object;
    refused: { exception: { msg: string; bad?: string } };
  };

  'affiliateprograms/GetProgramInfo': { answer: ReferralProgram };
  'affiliateprograms/AcceptTerms': { answer: ReferralProgram };
  /** The id of one of the member's addresses. */
  'affiliateprograms/GetPaypalEmail': { answer: { paypalAccountEmailId?: string } };
  'affiliateprograms/UpdatePaypalEmail': { data: { paypalAccountEmailId: string }; answer: object };
}

/**
 * The pages that a member can start on after signing in, by their stored names. These are the dashboards that everybody
 * has, followed by other pages.
 */
export const landingDashboards: Readonly<Record<string, string>> = {
  Main: '/dashboard',
  INVESTMENTS: '/dashboard/investing',
  SPENDING: '/spending',
};
export const landingPages: Readonly<Record<string, string>> = {
  Transactions: '/transactions',
  Budget: '/budget',
  'Credit Analysis': '/credit-analysis',
  'Credit Report': '/credit-report',
  'Net Worth': '/net-worth',
  Quillmark: '/quillmark',
  'Debt Payoff': '/debt-payoff-plan',
};
