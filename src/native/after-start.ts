import { whenQuiet } from '../shared/util/when-quiet';
import { Init, PauseEmitter, ResumeEmitter } from './app-notifications';
import { Device } from './device';
import { BackInForeground } from './foreground';

/** What the first page doesn't need. */
export async function AfterStart(updates: [delay: number, force: boolean]): Promise<void> {
  await Device.app.on('pause', PauseEmitter);
  await Device.app.on('resume', () => {
    ResumeEmitter();
    void BackInForeground();
  });
  await Init();
  whenQuiet(async () => (await import('./app-updater')).UpdatesCheckFull(...updates));
}
