export const values = {
  host: 'https://app.quillfin.example',
  content: 'https://content.quillfin.example/',
  ipEcho: 'https://ip.quillfin.example/',
  development: false,
  fieldKey: '',
  fingerprint: true,
  socialAppId: '',
  supportEmail: 'support@quillfin.example',
  smsNumber: '2125550100',
  groups: { test: [], evil: [], lockless: [] },
};
