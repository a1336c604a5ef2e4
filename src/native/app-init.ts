import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';
import { isOnPhone } from '../shared/util/platform';
import { whenQuiet } from '../shared/util/when-quiet';
import { ShowSplashScreen } from './components/splashscreen';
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
  ShowSplashScreen();
  MockNativeGlobals();
  await known;
  await mainStep(merged, ready);
}

async function mainStep({ startPage, updatesCheckFullArgs }: Required<StartOptions>, ready: Promise<void>) {
  if (startPage && location.pathname === '/') history.replaceState(null, '', startPage);
  await boot();
  ReportBooted();
  ready.catch(captureException);
  let begun: Promise<void> | undefined;
  const later = (): Promise<void> => (begun ??= afterwards(updatesCheckFullArgs).catch(captureException));
  // On a phone at once: a tapped notification may have started the app.
  if (isOnPhone()) void later();
  else whenQuiet(later);
  // A member's absence counts from the start.
  events.subscribe('$login:success', () => void later());
}

/** What the first page doesn't need. */
async function afterwards(updates: [number, boolean]): Promise<void> {
  const [{ InitAppEvents }, { InitAppPages }, { Init }] = await Promise.all([
    import('./app-events'),
    import('./pages'),
    import('./app-notifications'),
  ]);
  await InitAppEvents();
  InitAppPages();
  await Init();
  whenQuiet(async () => (await import('./app-updater')).UpdatesCheckFull(...updates));
}
