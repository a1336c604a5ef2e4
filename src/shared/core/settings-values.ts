export const values = {
  host: 'https://app.quillfin.example',
  content: 'https://content.quillfin.example/',
  ipEcho: 'https://ip.quillfin.example/',
  development: false,
  fieldKey: '',
  fingerprint: true,
  socialAppId: '',
  groups: { test: [], evil: [], lockless: [] },
};
