import { on } from '../core/registry.ts';
import { newestBundle, storeVersion } from '../core/updates.ts';

// The phone says where it can be reached. Nothing is ever sent there: see what came in at /__sample/calls.
on('notifications/RegisterDevice', () => ({}), { session: false });

on('GET /quillfin/app/updates.json', () => ({ android: storeVersion(), ios: storeVersion() }), { session: false });

on('GET /quillfin/app/bundle.json', ({ data }) => ({ update: newestBundle(data.label ?? '', data.appVersion) }), {
  session: false,
});
