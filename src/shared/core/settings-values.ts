/**
 * Supplies the constants that settings.ts passes on as `settings`, here with whole https addresses
 * for the service and its content. `host` ends without a "/" and `content` with one, so code that
 * joins a path to them must treat the two differently. The values become part of the app, whose
 * users can read them, so no secret belongs here.
 */
export const values = {
  host: 'https://app.quillfin.example',
  content: 'https://content.quillfin.example/',
  ipEcho: 'https://ip.quillfin.example/',
  development: false,
  fieldKey: '',
  fingerprint: true,
  socialAppId: '',
  smsNumber: '2125550100',
  outside: {
    captcha: '',
    cards: '',
    identity: 'https://cdn.withpersona.com/dist/persona-v5.10.0.js',
    maps: '',
    reports: '',
    video: 'https://video.quillfin.example',
  },
  support: 'support@quillfin.example',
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
  updates: { host: 'https://updates.quillfin.example', publicKey: '', deployments: { android: '', ios: '' } },
  groups: { test: [], evil: [], lockless: [] },
};
