export const values = {
  host: 'https://app.quillfin.example',
  content: 'https://content.quillfin.example/',
  ipEcho: 'https://ip.quillfin.example/',
  development: false,
  fieldKey: '',
  fingerprint: true,
  socialAppId: '',
  outside: { captcha: '', cards: '', maps: '', reports: '', video: 'https://video.quillfin.example' },
  groups: { test: [], evil: [], lockless: [] },
};
