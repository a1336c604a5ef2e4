import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';
import { hasSession } from '../shared/session/user-session';
import { isOnPhone } from '../shared/util/platform';
import { whenQuiet } from '../shared/util/when-quiet';
import { Device } from './device';
import { CachePlatform, MockNativeGlobals } from './platform';
import { ReportBooted, ReportUpdatesReady } from './updates-ready';

export interface StartOptions {
  /** If empty, the routes decide. */
  startPage?: string | null;
  /** Replacements for some of the phone's groups. */
  plugins?: Partial<typeof Device>;
  /** A delay in milliseconds, and whether to check even if there was a check before. */
  updatesCheckFullArgs?: [delay: number, force: boolean];
}

type Ready = ReturnType<typeof ReportUpdatesReady>;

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
  // Our own splash screen is there since the page was painted, and looks the same. So the system's can go.
  void Device.splash.hide();
  MockNativeGlobals();
  await known;
  await mainStep(merged, ready);
}

async function mainStep({ startPage, updatesCheckFullArgs }: Required<StartOptions>, ready: Ready) {
  if (startPage && location.pathname === '/') history.replaceState(null, '', startPage);
  await boot();
  let begun: Promise<void> | undefined;
  const later = (): Promise<void> => (begun ??= afterwards(ready, updatesCheckFullArgs));
  // On a phone this starts at once, because a tapped notification may have opened the app. For members it does too,
  // because they may leave at once, and the lock must notice.
  if (isOnPhone() || hasSession()) void later();
  else whenQuiet(later);
  // A member who signs in later can leave at once, too.
  events.subscribe('$login:success', () => void later());
}

/** Starts what the first page doesn't need. */
async function afterwards(ready: Ready, updates: [number, boolean]): Promise<void> {
  ReportBooted();
  const { AfterStart, noteStart } = await import('./after-start');
  await Promise.all([ready.then(noteStart), AfterStart(updates)]).catch(captureException);
}
