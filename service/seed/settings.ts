import {
  type AlertSettings,
  type CommunitySettings,
  type MailTier,
  type OptionalMail,
  savingsMails,
  type ScoreUpdates,
  textTopics,
} from '../../contract/notifications.ts';
import type { NotificationSettings, PrivateInfo } from '../../contract/settings.ts';
import type { AccountSeed } from './people.ts';
import { type PublicInfoSeed, seedPublicInfo } from './public-info.ts';
import { seedReferral, type StoredReferral } from './referral.ts';
import { type CheckIns, seedCheckIns, seedSignIns, type StoredSignIn } from './sign-ins.ts';

const flags = Object.keys({ ...textTopics, ...savingsMails }).map((key) => [key, true]);

const mail = (comm_id: string, heading: string, text: string, code: string, Tier: MailTier): OptionalMail => ({
  comm_id,
  'Notifications Page Heading': heading,
  'Notifications Page Text': text,
  'Event Code': code,
  Tier,
});

/** The emails that members can turn off. */
export const mails = {
  summary: mail('3101', 'Monthly Summary', 'What came in and went out last month.', 'Money_Monthly_Summary', 'All'),
  score: mail('3103', 'New Score', 'Your credit score, when it is new.', 'Alerts_Credit_Score_Update', 'Important'),
  bills: mail('3102', 'Bills Due', 'Bills that are overdue, or due within a week.', 'Money_Bills_Due', 'Important'),
};

export interface SettingsSeed {
  /** News from questions and reviews. */
  community: CommunitySettings;
  /** The tier of emails that the member gets, and the emails that they turned off. */
  mails: { tier: MailTier; off: OptionalMail[] };
  /** The newest notification that was sent as a test, and when. */
  pushCheck?: { uuid: string; at: number };
  /** The phone number itself is stored with the account. */
  notifications: Omit<NotificationSettings, 'phoneNumber'>;
  /** The names are in the account, too, and the income is part of what they entered for their Quillmark. */
  privateInfo: Omit<PrivateInfo, 'firstname' | 'lastname' | 'income'>;
  /** What everybody can see. */
  publicInfo: PublicInfoSeed;
  snapshot: boolean;
  optOut: boolean;
  /** The newest first. */
  signIns: StoredSignIn[];
  /** Times in which the member has opened the app in every month, the newest last. */
  checkIns: CheckIns[];
  /** For each invitation that the member has sent, the day from which it no longer counts. */
  invitations: string[];
  /** null if the member isn't invited to the referral programme. */
  referral: StoredReferral | null;
  /** The id of the address whose PayPal account receives the earnings. */
  payoutEmailId?: string;
}

export const seedSettings = (person: AccountSeed): SettingsSeed => ({
  community: {
    notification_answers_topics: [],
    notification_answers_topics_frequency: 'weekly',
    notification_activity_new_mention: true,
    notification_activity_new_reply: true,
    notification_review_requested: true,
    notification_starts_following: false,
  },
  mails: {
    tier: 'All',
    off: Object.values(mails),
  },
  notifications: {
    ...(Object.fromEntries(flags) as Omit<AlertSettings, keyof ScoreUpdates>),
    creditScoreUpdateNotification: false,
    creditScoreUpdateNotificationFreq: 'WEEKLY',
    creditScoreUpdateNotificationEmail: true,
    creditScoreUpdateNotificationPush: false,
    twoFactorAuthentication: person.email.startsWith('twostep'),
    enhancedSecurity: false,
    creditAlerts: false,
    savingsAlerts: true,
    newFollower: true,
    creditScoreUpdateFreq: 'MONTHLY',
  },
  privateInfo: {
    maritalStatus: '',
    occupation: '',
    education: '',
    familySize: 1,
    totalDrivers: 0,
    ageOfFirstLicense: 0,
    heightFeet: '',
    heightInches: '',
    weight: 0,
    tobaccoUsage: '',
    incidents: [],
    losses: [],
    selectedLandingPage: 'Main',
    bottomNavigation: 'default',
  },
  publicInfo: seedPublicInfo(person),
  snapshot: false,
  optOut: false,
  signIns: seedSignIns(person),
  checkIns: seedCheckIns(person),
  invitations: [],
  ...(person.email.startsWith('member')
    ? { referral: seedReferral('maya@quill.test'), payoutEmailId: '12' }
    : { referral: null }),
});
