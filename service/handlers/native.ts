import { on } from '../registry.ts';

on('notifications/RegisterDevice', () => ({}), { session: false });
on('GET /quillfin/app/updates.json', () => ({ android: '5.2.0', ios: '5.2.0' }), { session: false });
on('GET /quillfin/app/bundle.json', () => ({ update: null }), { session: false });
