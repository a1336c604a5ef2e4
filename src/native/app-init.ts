import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';
import { hasSession } from '../shared/session/user-session';
import { isOnPhone } from '../shared/util/platform';
import { whenQuiet } from '../shared/util/when-quiet';
import { Device } from './device';
import { CachePlatform, MockNativeGlobals } from './platform';
import { ReportBooted, ReportUpdatesReady } from './updates-ready';

export interface StartOptions {
  /** Empty: the routes decide. */
  startPage?: string | null;
  /** Other groups in place of the phone's own. */
  plugins?: Partial<typeof Device>;
  /** Delay in milliseconds, and whether to check in any case. */
  updatesCheckFullArgs?: [delay: number, force: boolean];
}

let boot = (): Promise<void> => Promise.resolve();
export const registerBoot = (step: () => Promise<void>): void => void (boot = step);

export const withDefaults = ({ startPage, plugins, updatesCheckFullArgs }: StartOptions): Required<StartOptions> => ({
  startPage: startPage ?? '',
  plugins: { ...Device, ...plugins },
  updatesCheckFullArgs: updatesCheckFullArgs ?? [0, false],
});

export async function StartAppIndex(options: StartOptions = {}): Promise<void> {
  const merged = withDefaults(options);
  Object.assign(Device, merged.plugins);
  const known = CachePlatform();
  const ready = ReportUpdatesReady();
  // Ours is there since the page has been painted: it has the look of the splash screen until the first page shows.
  void Device.splash.hide();
  MockNativeGlobals();
  await known;
  await mainStep(merged, ready);
}

async function mainStep({ startPage, updatesCheckFullArgs }: Required<StartOptions>, ready: Promise<void>) {
  if (startPage && location.pathname === '/') history.replaceState(null, '', startPage);
  await boot();
  let begun: Promise<void> | undefined;
  const later = (): Promise<void> => (begun ??= afterwards(ready, updatesCheckFullArgs));
  // On a phone at once: a tapped notification may have started the app. And a member may leave it at once.
  if (isOnPhone() || hasSession()) void later();
  else whenQuiet(later);
  // A member's absence counts from the start.
  events.subscribe('$login:success', () => void later());
}

/** What the first page doesn't need. */
async function afterwards(ready: Promise<void>, updates: [number, boolean]): Promise<void> {
  ReportBooted();
  const { AfterStart } = await import('./after-start');
  await Promise.all([ready, AfterStart(updates)]).catch(captureException);
}
