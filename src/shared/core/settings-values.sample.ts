import keys from '../../../.sample/public.json';

export const values = {
  host: '',
  content: '/',
  ipEcho: '/home/rpc',
  development: true,
  fieldKey: keys.fields,
  fingerprint: false,
  socialAppId: '',
  outside: { captcha: '', cards: '', maps: '', reports: '', video: '' },
  groups: { test: [], evil: [], lockless: [] },
};
