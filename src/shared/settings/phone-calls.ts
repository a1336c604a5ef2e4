import type { NotificationSettings } from '../../../contract/settings.ts';
import { API } from '../api/api';
import { ProfileClear } from '../data/profile-data';

/** How the service takes a number: what it refuses with, and what it says beside. */
export interface Outcome {
  refused?: string;
  displayMessage?: string;
}

const outcome = (reply: { error?: true; message?: string; displayMessage?: string }): Outcome =>
  reply.error ? { refused: reply.message ?? 'unknown', displayMessage: reply.displayMessage } : {};

const quiet = { events: false, encryptprops: ['phone', 'number', 'phoneNumber'], apiencryptprops: ['password'] };

/** Without a code it asks whether the number may be used; with one the number is the member's from then on. */
export const updatePhone = async (phone: string, password?: string, code?: string): Promise<Outcome> =>
  outcome(await API.fetch({ data: { action: 'update-phone', phone, password, code }, ...quiet }));

export const sendPhoneCode = async (number: string): Promise<Outcome> =>
  outcome(await API.fetch({ data: { action: 'phone_send_verify_code', number }, ...quiet }));

/** What texts are for is saved with the number that they go to. */
export async function saveNotifications(Request: Partial<NotificationSettings>): Promise<Outcome> {
  const saved = outcome(await API.fetch({ data: { action: 'update-notification-info', Request }, ...quiet }));
  ProfileClear();
  return saved;
}
