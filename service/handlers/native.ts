import { on } from '../core/registry.ts';
import { newestBundle, storeVersion } from '../core/updates.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

// The phone says where it can be reached. Nothing is ever sent there: see what came in at /__sample/calls.
on('notifications/RegisterDevice', () => ({}), visitor);

on('GET /quillfin/app/updates.json', () => ({ android: storeVersion(), ios: storeVersion() }), visitor);

on(
  'GET /quillfin/app/bundle.json',
  ({ data }) => ({ update: newestBundle(data.label ?? '', data.appVersion) }),
  visitor,
);
