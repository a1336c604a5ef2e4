import { values } from './settings-values';

export interface Settings {
  /** The service's host; empty where the service hands out the app. The policy in index.html has to name it too. */
  host: string;
  /** The content host, with a "/" at the end. */
  content: string;
  /** Answers `{ip}` to "format=json". */
  ipEcho: string;
  development: boolean;
  /** Only the service can open what is sealed with it. */
  fieldKey: string;
  /** Tells devices apart by their browser. Without it every device is the same. */
  fingerprint: boolean;
  socialAppId: string;
  supportEmail: string;
  /** Our texts come from here, and START goes there: digits. */
  smsNumber: string;
  /** Ids of member groups that some pages treat apart. */
  groups: { test: string[]; evil: string[]; lockless: string[] };
}

/** The values stand in a file of their own, since a build replaces whole files: see angular.json. */
export const settings: Settings = values;
