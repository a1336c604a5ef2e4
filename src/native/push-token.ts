import type { PushRegistration } from '../../contract/native.ts';
import { rpcV2Url } from '../shared/core/addresses';
import { $http } from '../shared/http/http-module';
import { apiSession } from '../shared/session/api-session';
import { getSignOn } from '../shared/session/user-session';
import * as storage from './app-storage';

const ignored = (): void => undefined;
const stored = <T>(key: string): Promise<T | null> => storage.get<T>(key).catch(() => null);

/** What the service knows about this device: the member who gets its notifications, and whether they are off. */
const owner = 'push_owner';
const ownerOf = ({ state }: PushRegistration): string => [getSignOn()?.id, state].filter(Boolean).join(' ');

async function register(data: PushRegistration): Promise<void> {
  const session = apiSession();
  await $http({
    url: `${rpcV2Url()}/notifications/RegisterDevice`,
    data,
    headers: session ? { SessionID: session.sess_id, PrivateID: session.pvt_id } : {},
    expectedType: 'data',
    events: false,
  });
  await storage.set(owner, ownerOf(data));
}

let last = Promise.resolve();

/**
 * Tells the service about a new token, and about a known one when notifications were turned on, another member uses the
 * phone, or nobody does. `force` tells it in any case. A start and a sign-in both bring the token, so one waits for the
 * other and the service is told only once.
 */
export function storeToken(token: string, force = false): Promise<void> {
  last = last.then(() => store(token, force)).catch(ignored);
  return last;
}

async function store(token: string, force: boolean): Promise<void> {
  const previous = await stored<string>('push_id');
  const is_new = token !== previous;
  if (is_new) {
    await storage.set('push_id_old', previous).catch(ignored);
    await storage.set('push_id', token).catch(ignored);
  }
  const off = (await stored('push_system_enabled')) === false;
  const data: PushRegistration = { token, previous, ...(off && { state: 'disabled' }) };
  const is_known = ((await stored<string>(owner)) ?? '') === ownerOf(data);
  if (is_new || force || !is_known) await register(data).catch(ignored);
}

/** Does the same with the saved token, because the phone may not send it again. */
export async function storeSavedToken(): Promise<void> {
  const token = await stored<string>('push_id');
  if (token) await storeToken(token);
}

/** Tells the service that the member wants no more notifications on this device. */
export async function disableToken(): Promise<void> {
  const token = await stored<string>('push_id');
  if (token) await register({ token, previous: token, state: 'disabled' }).catch(ignored);
}
