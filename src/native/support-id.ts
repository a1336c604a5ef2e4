import { LocalStorage } from '../shared/core/stored';
import * as storage from './app-storage';
import { Device } from './device';

const bundle = 'code_push_label';

/**
 * An id that names the phone and the bundle in reports and in emails to our support. Parts that aren't given stay as
 * they were.
 */
export async function SetSupportID(label?: string, user_id?: string): Promise<string> {
  if (label) await storage.set(bundle, label).catch(() => undefined);
  if (user_id) LocalStorage.set('sentry_pub_id', user_id);
  const [{ platform, model, version }, app, running] = await Promise.all([
    Device.info.get(),
    Device.app.info(),
    label ?? storage.get<string>(bundle).catch(() => ''),
  ]);
  const whole = (text: string): string => text.replace(/\s/g, '');
  const parts = [LocalStorage.get('sentry_pub_id'), whole(model), whole(platform), version, app.version, running];
  const id = parts.filter(Boolean).join('-');
  LocalStorage.set('support_id', id);
  return id;
}

export const GetSupportID = async (): Promise<string> => LocalStorage.get('support_id') ?? SetSupportID();
