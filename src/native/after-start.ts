import { appState } from '../shared/core/app-state';
import { getDarkModeScheme } from '../shared/session/user-session';
import { isNativeApp } from '../shared/util/platform';
import { whenQuiet } from '../shared/util/when-quiet';
import { InitAppEvents } from './app-events';
import { Init } from './app-notifications';
import { GetTheme } from './app-utilities';
import { Device } from './device';
import { IndexSpotlight } from './modules/spotlight';
import { InitAppPages } from './pages';
// From now on, this notices whether an update would throw away what is being typed.
import './typing';

export { noteStart } from './started-update';

/** Starts what the first page doesn't need. */
export async function AfterStart(updates: [delay: number, force: boolean]): Promise<void> {
  await InitAppEvents();
  InitAppPages();
  Device.keyboard.showDone().catch(() => undefined); // only an iPhone can
  // An Android phone works out "auto" only when it is set.
  getDarkModeScheme().addEventListener('change', () => {
    if (GetTheme() === 'auto' && !appState.locked()) Device.bars.style('auto').catch(() => undefined);
  });
  await Init();
  whenQuiet(async () => {
    if (isNativeApp()) await (await import('./app-updater')).UpdatesCheckFull(...updates);
    await IndexSpotlight();
  });
}
