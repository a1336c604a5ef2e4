import type { AlertKind, AlertRule, AlertRules, MonitorType } from '../../contract/monitoring.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { dayFromNow, now, showDay } from '../core/clock.ts';
import { fingerprint, locked } from '../core/vault.ts';
import type { AccountSeed } from './people.ts';

/**
 * Something that is monitored. Passwords and most numbers aren't stored, only their hash, by which they are recognized.
 */
export interface MonitoredItem {
  id: string;
  type: MonitorType;
  print: string;
  shown: string;
  /** A phone number, which is stored because its owner may read it. */
  number?: string;
  exposedCount: number;
  exposedAt: string | null;
  /** In milliseconds, by the clock of the sample. */
  addedAt: number;
  onMainPage: boolean;
}

export interface IdentitySeed {
  monitored: MonitoredItem[];
  /**
   * The fingerprints of the addresses and the number that the account had when they were last compared with the
   * monitored items. Those that the member has removed since aren't monitored again.
   */
  contacts: string[];
  /** When the member's one free search was made. */
  searchedAt: number | null;
  /** The index of the monitored address in the report. */
  mailAddress: number;
  alertRules: Record<AlertKind, AlertRules>;
  /** The thresholds that balances have been past since the last alert about them, by rule and account. */
  pastThreshold: string[];
}

/** What is monitored for this member from the start. */
function firstItems({ email, unconfirmed, moreEmails, phone, signon }: AccountSeed): MonitoredItem[] {
  if (!signon.full) return [];
  const confirmed = moreEmails.filter((address) => address.confirmed).map(({ value }) => value);
  const emails = [...(unconfirmed ? [] : [email]), ...confirmed];
  const items = [
    ...emails.map((address) => monitored('email', address)),
    ...(phone.verified ? [monitored('phone', phone.number)] : []),
    ...(email.startsWith('member') ? [monitored('password', 'sunshine'), monitored('credit_card', '4242')] : []),
  ];
  return items.map((item) => ({ ...item, addedAt: 0 }));
}

export const seedIdentity = (person: AccountSeed): IdentitySeed => ({
  monitored: firstItems(person),
  contacts: [],
  searchedAt: null,
  mailAddress: 0,
  alertRules: alertRules(),
  pastThreshold: [],
});

/** The alerts about these findings, which the member confirmed long ago. */
export const seedFindings = (items: MonitoredItem[]): TimelineEventRecord[] =>
  items
    .filter(({ exposedCount }) => exposedCount)
    .map((item) => ({ ...foundEvent(item, Date.parse(`${item.exposedAt}T15:00:00Z`)), accurate: 'true' }));

/**
 * What the sample's dark web contains: the addresses below, every address that begins with "found", and some common
 * passwords.
 */
const exposed: Partial<Record<MonitorType, Record<string, number>>> = {
  email: { 'maya@quill.test': 3 },
  password: { sunshine: 408_215, password: 9_545_824, '123456': 37_359_195, qwerty: 10_556_095 },
};
const breaches = (type: MonitorType, value: string): number =>
  exposed[type]?.[value] ?? (type === 'email' && value.startsWith('found') ? 1 : 0);

/** By which a monitored item is recognized. */
export const printOf = (type: MonitorType, value: string): string => fingerprint(`${type}:${value}`);

export function monitored(type: MonitorType, value: string): MonitoredItem {
  const exposedCount = breaches(type, value);
  return {
    id: `i${crypto.randomUUID()}`,
    type,
    print: printOf(type, value),
    shown: type === 'email' ? value : type === 'password' ? '••••••••' : `•••• ${value.slice(-4)}`,
    ...(type === 'phone' && { number: locked(value) }),
    exposedCount,
    exposedAt: exposedCount ? dayFromNow(-41) : null,
    addedAt: now().getTime(),
    onMainPage: true,
  };
}

export const foundEventId = ({ id }: MonitoredItem): string => `d${id}`;

/** The alert that a member gets when something of theirs is found. */
export function foundEvent(item: MonitoredItem, time: number): TimelineEventRecord {
  const { type, shown, exposedAt } = item;
  const what = type === 'email' ? shown : 'One of your passwords';
  return {
    id: foundEventId(item),
    eventId: foundEventId(item),
    category: 'personal_info',
    eventType: 'DARK_WEB',
    title: type === 'email' ? 'Email address found' : 'Password found',
    description: `${what} was found on the dark web.`,
    accurate: '',
    insertionTs: time,
    isStarred: false,
    details: exposedAt ? [{ name: 'Newest breach', value: showDay(exposedAt) }] : [],
    nextSteps: 'Change the password wherever you use it, and choose a different one for each place.',
    mainButton1Text: 'Got It',
    mainButton1Action: 'got it',
  };
}

const rule = (more: Partial<AlertRule> = {}): AlertRule => ({
  isActive: true,
  comparisonValue: null,
  dateSnoozeUntil: null,
  enabledPush: false,
  ...more,
});

const alertRules = (): Record<AlertKind, AlertRules> => ({
  ACCOUNT_BALANCE_ALERT: {
    ccRule: rule({ comparisonValue: 2500 }),
    chkgRule: rule({ comparisonValue: 500 }),
    svgRule: rule({ comparisonValue: 1000 }),
    invstgRule: rule({ comparisonValue: 5000 }),
  },
  AVAILABLE_SPENDING_ALERT: { ccRule: rule({ comparisonValue: 300 }), chkgRule: rule({ comparisonValue: 200 }) },
  CREDIT_UTILIZATION_ALERT: { ccRule: rule({ comparisonValue: 30 }) },
  NEW_MERCHANT_ALERT: { ccRule: rule(), chkgRule: rule() },
  INCOME_ALERT: { chkgRule: rule() },
  LARGE_PURCHASE_ALERT: { ccRule: rule(), chkgRule: rule() },
  SUSPICIOUS_TRANSACTION_ALERT: { ccRule: rule(), chkgRule: rule() },
  BANK_FEE_ALERT: { ccRule: rule(), chkgRule: rule() },
  SUBSCRIPTION_ALERT: { ccRule: rule({ isActive: false }), chkgRule: rule({ isActive: false }) },
  NEW_TRANSACTION_ALERT: {
    ccRule: rule({ isActive: false }),
    chkgRule: rule({ isActive: false }),
    svgRule: rule({ isActive: false }),
    invstgRule: rule({ isActive: false }),
    accountIds: null,
  },
});
