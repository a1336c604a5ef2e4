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
  /** Our texts come from here, and START goes there: digits. */
  smsNumber: string;
  /** Keys of outside services; without one the app does without the service. Their hosts stand in index.html. */
  outside: {
    captcha: string;
    cards: string;
    /** Not a key but the address of the client that checks identity documents. */
    identity: string;
    maps: string;
    reports: string;
    /** A host. */
    video: string;
  };
  /** Hosts of YouTube. */
  youtube: { main: string; noCookie: string; short: string };
  /** Where members write to. */
  support: string;
  /** Where the credit bureau takes disputes. */
  disputes: string;
  /** Where the credit bureau freezes and unfreezes reports. */
  freezes: string;
  /** What the home valuation may be used for. */
  valuationTerms: string;
  /** The app's pages in the stores, and the links that open the stores themselves. */
  stores: { android: { page: string; app: string }; ios: { page: string; review: string } };
  updates: {
    /** Tells of newer bundles and store versions; empty where the service does. */
    host: string;
    /** A bundle is only installed when this key fits its signature. */
    publicKey: string;
    /** One stream of bundles for each platform. */
    deployments: { android: string; ios: string };
  };
  /** Ids of member groups that some pages treat apart. */
  groups: { test: string[]; evil: string[]; lockless: string[] };
}

/** The values stand in a file of their own, since a build replaces whole files: see angular.json. */
export const settings: Settings = values;
