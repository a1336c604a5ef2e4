import { values } from './settings-values';

export interface Settings {
  /**
   * The service's host; empty if the service also serves the app. The content policy in index.html must name it too.
   */
  host: string;
  /** The content host, with a "/" at the end. */
  content: string;
  /** Answers `{ip}` to "format=json". */
  ipEcho: string;
  development: boolean;
  /** Fields are encrypted with this public key, so that only the service can read them. */
  fieldKey: string;
  /** Whether devices are told apart by their browser. If not, every device counts as the same. */
  fingerprint: boolean;
  socialAppId: string;
  /** The number that sends our text messages, and to which members text START. Digits only. */
  smsNumber: string;
  /**
   * Keys of outside services. Without a key, the app works without that service. Their hosts are listed in index.html.
   */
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
  /** The address that members write to. */
  support: string;
  /** Where the credit bureau takes disputes. */
  disputes: string;
  /** Where the credit bureau freezes and unfreezes reports. */
  freezes: string;
  /** The page with the terms of use of the home valuation. */
  valuationTerms: string;
  /** The app's pages in the stores, and the links that open the stores themselves. */
  stores: { android: { page: string; app: string }; ios: { page: string; review: string } };
  updates: {
    /** The host that announces new bundles and store versions; empty if that is our service. */
    host: string;
    /** A bundle is only installed if its signature matches this key. */
    publicKey: string;
    /** One stream of bundles for each platform. */
    deployments: { android: string; ios: string };
  };
  /** Ids of member groups that some pages treat differently. */
  groups: { test: string[]; evil: string[]; lockless: string[] };
}

/** The values are in a file of their own, because a build can only replace whole files: see angular.json. */
export const settings: Settings = values;
