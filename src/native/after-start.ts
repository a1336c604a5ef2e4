import { isNativeApp } from '../shared/util/platform';
import { whenQuiet } from '../shared/util/when-quiet';
import { InitAppEvents } from './app-events';
import { Init } from './app-notifications';
import { IndexSpotlight } from './modules/spotlight';
import { InitAppPages } from './pages';
// From now on, this notices whether an update would throw away what is being typed.
import './typing';

/** Starts what the first page doesn't need. */
export async function AfterStart(updates: [delay: number, force: boolean]): Promise<void> {
  await InitAppEvents();
  InitAppPages();
  await Init();
  whenQuiet(async () => {
    if (isNativeApp()) await (await import('./app-updater')).UpdatesCheckFull(...updates);
    await IndexSpotlight();
  });
}
