import { on } from '../calls/registry.ts';
import { newestBundle, storeVersion } from '../sample/updates.ts';

// Phones register for push notifications here. The sample never sends any; /__sample/calls shows the registrations.
on('notifications/RegisterDevice', 'visitor', () => undefined);

on('GET /quillfin/app/updates.json', 'visitor', () => ({ android: storeVersion(), ios: storeVersion() }));

on('GET /quillfin/app/bundle.json', 'visitor', ({ data }) => ({
  update: newestBundle(data.label ?? '', data.appVersion),
}));
