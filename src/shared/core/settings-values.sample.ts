/*
 * Provides values for development in the shape of `Settings`, with both public keys read from a
 * JSON file. settings.ts imports the name `values`, so a file that takes the place of
 * settings-values.ts must export it too.
 */
import keys from '../../../.sample/public.json';

/**
 * `content` and `ipEcho` name no host, so a browser resolves them against the origin of the page.
 */
export const values = {
  host: '',
  content: '/',
  ipEcho: '/home/rpc/v2/get-my-ip',
  development: true,
  fieldKey: keys.fields,
  fingerprint: false,
  socialAppId: '',
  smsNumber: '2125550100',
  outside: { captcha: '', cards: '', identity: '', maps: '', reports: '', video: '' },
  youtube: { main: 'youtube.com', noCookie: 'youtube-nocookie.com', short: 'youtu.be' },
  support: 'support@quill.test',
  disputes: 'https://dispute.transunion.com/',
  freezes: 'https://www.transunion.com/credit-freeze',
  valuationTerms: 'https://www.zillow.com/corp/Terms.htm',
  stores: {
    android: {
      page: 'https://play.google.com/store/apps/details?id=com.quillfin.app',
      app: 'market://details?id=com.quillfin.app',
    },
    ios: {
      page: 'https://apps.apple.com/app/id0000000000',
      review: 'itms-apps://apps.apple.com/app/id0000000000?action=write-review',
    },
  },
  updates: { host: '', publicKey: keys.updates, deployments: { android: 'sample-android', ios: 'sample-ios' } },
  groups: { test: [], evil: [], lockless: [] },
};
