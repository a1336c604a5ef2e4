import type { TimelineEventRecord } from '../../../contract/report.ts';
import { Encryption } from '../api/encryption';
import { addressOf } from '../core/navigate';
import { phoneDigits, showPhone } from '../util/phone-number';

/** Whether the member has dealt with the event. */
export const isRead = ({ accurate }: Pick<TimelineEventRecord, 'accurate'>): boolean =>
  ['true', 'auto', 'fixed', 'confirmed'].includes(String(accurate).toLowerCase());

/** The member has reported the event as wrong, and that isn't resolved yet. */
export const isDisputed = ({ accurate }: Pick<TimelineEventRecord, 'accurate'>): boolean =>
  String(accurate).toLowerCase() === 'false';

const targets: Record<string, (id: string) => string> = {
  OPEN_TRADELINE: (id) => addressOf`/accounts/${id}`,
  CLOSED_TRADELINE: (id) => addressOf`/credit-report/account/${id}?closed=true`,
  OPEN_COLLECTION: (id) => addressOf`/credit-report/collection/${id}`,
  CLOSED_COLLECTION: (id) => addressOf`/credit-report/collection/${id}?closed=true`,
  PUBLIC_RECORD: (id) => addressOf`/credit-report/record/${id}`,
};

function deciphered(text: string): string {
  try {
    return Encryption.decrypt(text);
  } catch {
    return '';
  }
}

/** Prepares the markup of an event for the card: working links, formatted phone numbers and decrypted values. */
export const _parseEventContent = (html: string, tradelineId?: string): string =>
  html
    .replace(/<span\b[^>]*\bhm-tap=["'](\w+)["'][^>]*>(.*?)<\/span>/gs, (_, code: string, text: string) => {
      const target = targets[code];
      return target && tradelineId ? `<a href="${target(tradelineId)}">${text}</a>` : text;
    })
    .replace(/\{\{(.*?)\}\}/g, (_, number: string) => showPhone(phoneDigits(number)))
    .replaceAll('`', "'")
    .replaceAll('-$', '-\u2060$') // Safari would break the line behind the minus.
    .replace(/ENC\|\|(.*?)\|\|ENC/g, (_, sealed: string) => deciphered(sealed));
