import type { NotificationSettings } from '../../../contract/settings.ts';
import { API } from '../api/api';
import { ProfileClear } from '../data/profile-data';

/** The service's answer: the reason for a refusal, and a text for the member. */
export interface Outcome {
  refused?: string;
  displayMessage?: string;
}

const outcome = (reply: { error?: true; message?: string; displayMessage?: string }): Outcome =>
  reply.error ? { refused: reply.message ?? 'unknown', displayMessage: reply.displayMessage } : {};

const quiet = { events: false, encryptprops: ['phone', 'number', 'phoneNumber'], apiencryptprops: ['password'] };

/** Without a code, checks whether the number can be used. With a code, saves it as the member's number. */
export const updatePhone = async (data: {
  phone: string;
  password?: string;
  code?: string;
  captcha?: string;
}): Promise<Outcome> => outcome(await API.fetch({ data: { action: 'update-phone', ...data }, ...quiet }));

export const sendPhoneCode = async (number: string): Promise<Outcome> =>
  outcome(await API.fetch({ data: { action: 'phone_send_verify_code', number }, ...quiet }));

/** Saves what the member wants text messages for. The phone number is part of the same record. */
export async function saveNotifications(Request: Partial<NotificationSettings>): Promise<Outcome> {
  const saved = outcome(await API.fetch({ data: { action: 'update-notification-info', Request }, ...quiet }));
  ProfileClear();
  return saved;
}
