import type { Feature } from './plan-features.ts';

/** Topics of text messages. */
export const textTopics = {
  inquiries: 'New inquiries',
  newAccounts: 'New accounts',
  missedPayments: 'Missed payments',
  accountReportChanges: 'Changes on your accounts',
  enhancedLoanMonitoring: 'New loans in your name',
  darkWeb: 'Dark web alerts',
  transactionAlerts: 'Transaction alerts',
  creditLockFreeze: 'Credit lock changes',
  nameAddress: 'New names and addresses',
  bankAccounts: 'New bank accounts',
  criminal: 'Court records',
} as const;

/** The topics that belong to a feature of a paid plan. All others are included in every plan. */
export const textFeatures: Partial<Record<TextTopic, Feature>> = {
  enhancedLoanMonitoring: 'loan-monitoring',
  darkWeb: 'dark-web-monitoring',
  transactionAlerts: 'transaction-alerts',
  creditLockFreeze: 'credit-lock',
  nameAddress: 'identity-texts',
  bankAccounts: 'identity-texts',
  criminal: 'identity-texts',
};

/** Emails about ways to save money. */
export const savingsMails = {
  sendCreditCardSavingsEmail: 'Credit cards',
  sendHomeLoanSavingsEmail: 'Home loans',
  sendCarLoanSavingsEmail: 'Car loans',
  sendOtherSavingsEmail: 'Everything else',
} as const;

export type TextTopic = keyof typeof textTopics;
export type SavingsMail = keyof typeof savingsMails;

/** Notifications about a new score, once a week or once a month. */
export interface ScoreUpdates {
  creditScoreUpdateNotification: boolean;
  creditScoreUpdateNotificationFreq: 'WEEKLY' | 'MONTHLY' | 'NEVER';
  creditScoreUpdateNotificationEmail: boolean;
  creditScoreUpdateNotificationPush: boolean;
}

export type AlertSettings = Record<TextTopic | SavingsMail, boolean> & ScoreUpdates;

/** News from questions and reviews. */
export interface CommunitySettings {
  /** The ids of the topics for which the member wants to answer new questions. */
  notification_answers_topics: number[];
  notification_answers_topics_frequency: 'weekly' | 'on the spot';
  notification_activity_new_mention: boolean;
  notification_activity_new_reply: boolean;
  notification_review_requested: boolean;
  notification_starts_following: boolean;
}

export const communityTopics: Readonly<Record<number, string>> = {
  1: 'Credit Cards',
  2: 'Home Loans',
  3: 'Car Loans',
  4: 'Student Loans',
  5: 'Other Loans',
  6: 'Debt',
  7: 'Credit Report & Scores',
  8: 'Savings & CDs',
  9: 'Budgeting & Planning',
  10: 'Taxes',
  11: 'Investing',
  12: 'Health Insurance',
  13: 'Home Insurance',
  14: 'Life Insurance',
  15: 'Car Insurance',
  16: 'Other Insurance',
  580: 'Small Business',
  597: 'Quillfin Site Help',
  606: 'Home Equity',
  607: 'Personal Loans',
  608: 'Checking & Debit Cards',
};

/** The tiers of emails: all of them, or only the important ones. */
export const mailTiers = ['All', 'Important'] as const;
export type MailTier = (typeof mailTiers)[number];

/** An email that the member can turn on and off. */
export interface OptionalMail {
  'Notifications Page Heading': string;
  'Notifications Page Text': string;
  'Event Code': string;
  comm_id: string;
  Tier: MailTier;
}

export interface NotificationCalls {
  get_notification_rpc: { answer: { notif: CommunitySettings } };
  set_notification_rpc: { data: Partial<CommunitySettings>; answer: object };
  /**
   * In the list, one entry contains the tier. All others are the emails that the member has turned off. Those that are
   * turned on are in `on`. Without it, the page only shows what can be turned on again.
   */
  get_unsubscribed_notif: { answer: { list: (OptionalMail | { 'Tier Selected': MailTier })[]; on?: OptionalMail[] } };
  /** The tier is only sent if the member has changed it. */
  update_subscription_logged: {
    data: {
      preferences: { commId: string; emailType: string; emailStatus: 'true' | 'false' }[];
      tierSelected?: MailTier;
    };
    answer: object;
  };
  'GET settings/GetUserPushSettings': { answer: PushSettings };
  'settings/UpdateUserPushSettings': { data: PushSettings; answer: object };
  /** Sends a notification to the member's phone, to see whether it arrives. */
  'misc/InitializePushVerification': { answer: { uuid: string }; refused: { displayMessages: string[] } };
  poll_push_verification_status: {
    data: { uuid: string };
    answer: { isPollingComplete: boolean; isVerified?: boolean };
  };
}

export interface PushSettings {
  CREDIT_SCORE_ALERT: boolean;
}
