import keys from '../../../.sample/public.json';

export const values = {
  host: '',
  content: '/',
  ipEcho: '/home/rpc',
  development: true,
  fieldKey: keys.fields,
  fingerprint: false,
  socialAppId: '',
  supportEmail: 'support@quillfin.example',
  smsNumber: '2125550100',
  groups: { test: [], evil: [], lockless: [] },
};
