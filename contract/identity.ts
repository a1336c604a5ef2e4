import type { CreditScoreValues } from './dashboard.ts';
import type { TimelineEventRecord } from './report.ts';

/** Whether lenders can see the report. "frozen" means that the member froze it at the bureau itself. */
export type LockStatus = CreditScoreValues['lock'];

export interface LockState {
  lock: LockStatus;
  /** When an unlocked report will be locked again, in milliseconds. */
  locksAt?: number;
}

export interface LockRefusal {
  /** The reasons, worded for the member. */
  displayMessages: string[];
}

/** The alerts of one category that the member hasn't confirmed yet, the newest first. */
export interface IdentityStack {
  id: string;
  /** Only the requested part of the alerts. */
  events: TimelineEventRecord[];
  total: number;
}

export interface UspsAddress {
  addressLine1: string;
  addressLine2?: string;
  city: string;
  state: string;
  zipcode: string;
}

export interface UspsMonitoring {
  /** Mail can't be delivered to the monitored address. */
  errorStatus: boolean;
  /** The index of the monitored address. */
  activeIndex: number;
  addresses: UspsAddress[];
}

export interface IdentityProtection extends LockState {
  /** By which the resolution specialist knows the member whose account this is. */
  customerId: string;
  transactions: { unconfirmedAlerts: number; accountsMonitored: number; transactionsScanned: number };
  usps: UspsMonitoring;
}

export interface IdentityCalls {
  'get-identity-protection': { answer: IdentityProtection };
  /** Without a category, the answer holds the first alerts of every category that has some. */
  'get-identity-protection-events': {
    data: { limit?: number; offset?: number; pageCategory?: string };
    answer: { stacks: IdentityStack[] };
  };
  'save-usps-address': { data: { index: number }; answer: UspsMonitoring };
  'get-credit-lock-status': { answer: LockState };
  /** With `hours`, the lock begins after that time, and the report stays as it is until then. */
  make_credit_lock_lock: { data: { hours?: number }; answer: LockState; refused: LockRefusal };
  make_credit_lock_unlock: { answer: LockState; refused: LockRefusal };
}
