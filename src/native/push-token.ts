import type { PushRegistration } from '../../contract/native.ts';
import { rpcV2Url } from '../shared/core/addresses';
import { $http } from '../shared/http/http-module';
import { apiSession } from '../shared/session/api-session';
import { getSignOn } from '../shared/session/user-session';
import * as storage from './app-storage';

const ignored = (): void => undefined;
const kept = <T>(key: string): Promise<T | null> => storage.get<T>(key).catch(() => null);

/** Who gets the notifications of this device, as far as the service knows. */
const owner = 'push_owner';
const member = (): string => getSignOn()?.id ?? '';

async function register(data: PushRegistration): Promise<void> {
  const session = apiSession();
  await $http({
    url: `${rpcV2Url()}/notifications/RegisterDevice`,
    data,
    headers: session ? { SessionID: session.sess_id, PrivateID: session.pvt_id } : {},
    events: false,
  });
  await storage.set(owner, member());
}

let last = Promise.resolve();

/**
 * The service hears of a new token, and of one whose phone has come to another member. With `force` in any case.
 * A start and a sign-in both bring the token: one waits for the other, so that it is told once.
 */
export function storeToken(token: string, force = false): Promise<void> {
  last = last.then(() => store(token, force)).catch(ignored);
  return last;
}

async function store(token: string, force: boolean): Promise<void> {
  const previous = await kept<string>('push_id');
  const is_new = token !== previous;
  if (is_new) {
    await storage.set('push_id_old', previous).catch(ignored);
    await storage.set('push_id', token).catch(ignored);
  }
  const nobody_new = !member() || (await kept(owner)) === member();
  if (!is_new && !force && nobody_new) return;
  const off = (await kept('push_system_enabled')) === false;
  await register({ token, previous, ...(off && { state: 'disabled' }) }).catch(ignored);
}

/** The member wants no more notifications here. */
export async function disableToken(): Promise<void> {
  const token = await kept<string>('push_id');
  if (token) await register({ token, previous: token, state: 'disabled' }).catch(ignored);
}
