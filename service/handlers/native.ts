import { on } from '../calls/registry.ts';
import { newestBundle, storeVersion } from '../sample/updates.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

// Phones register for push notifications here. The sample never sends any; /__sample/calls shows the registrations.
on('notifications/RegisterDevice', () => ({}), visitor);

on('GET /quillfin/app/updates.json', () => ({ android: storeVersion(), ios: storeVersion() }), visitor);

on(
  'GET /quillfin/app/bundle.json',
  ({ data }) => ({ update: newestBundle(data.label ?? '', data.appVersion) }),
  visitor,
);
