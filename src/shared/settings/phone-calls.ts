import type { Reply } from '../../../contract/calls.ts';
import type { NotificationSettings } from '../../../contract/settings.ts';
import { API } from '../api/api';
import type { Once } from '../change/change';

const secret = { encryptprops: ['phone', 'number', 'phoneNumber'], apiencryptprops: ['password'], events: false };

/** Without a code, checks whether the number can be used. With a code, saves it as the member's number. */
export const updatePhone = (
  data: { phone: string; password?: string; code?: string; captcha?: string },
  once: Once,
): Promise<object> => API.fetch({ data: { action: 'update-phone', ...data }, ...secret, ...once });

export const sendPhoneCode = (number: string, once?: Once): Promise<Reply<'phone_send_verify_code'>> =>
  API.fetch({ data: { action: 'phone_send_verify_code', number }, ...secret, ...once });

/** Saves what the member wants text messages for. The phone number is part of the same record. */
export const saveNotifications = (Request: Partial<NotificationSettings>, once: Once): Promise<object> =>
  API.fetch({ data: { action: 'update-notification-info', Request }, ...secret, ...once });
