import { captureException } from '../shared/core/report';
import { isNativeAndroid } from '../shared/util/platform';
import { wait } from '../shared/util/turns';
import { registerBoot, StartAppIndex } from './app-init';
import * as storage from './app-storage';
import { Device } from './device';

const checked = 'credit_builder_mode_install_referrer_checked';
/** Milliseconds. The app doesn't start before the store has answered. */
const patience = 2_000;

/**
 * Members who installed the app from the store's page for building credit may switch it to that mode. This is checked
 * once for each installation.
 */
export async function checkReferrer(): Promise<void> {
  if (!isNativeAndroid() || (await storage.get(checked).catch(() => null)) !== null) return;
  const from = await Promise.race([Device.referrer.get(), wait(patience)]);
  // Without an answer, the next start asks again.
  if (typeof from !== 'string') return;
  const campaign = new URLSearchParams(from).get('campaign');
  const ignored = (): void => undefined;
  if (campaign === 'credit-builder') await storage.set('credit_builder_mode', 'switchable').catch(ignored);
  await storage.set(checked, true).catch(ignored);
}

/** Starts the phone's part. `boot` starts the app itself, which the shell doesn't know. */
export async function StartApp(boot: () => Promise<void>): Promise<void> {
  const failed = (cause: unknown): void => captureException(new Error('Failed to initialize app:', { cause }));
  registerBoot(boot);
  await checkReferrer().catch(failed);
  await StartAppIndex().catch(failed);
}
