export interface NotificationPayload extends Record<string, unknown> {
  title?: unknown;
  message?: unknown;
  /** The notification was tapped while the app was away or closed. */
  background?: boolean;
}
type Fields = Record<string, unknown>;

const record = (value: unknown): Fields | undefined =>
  value && typeof value === 'object' ? (value as Fields) : undefined;

/** The fields of `data` come up to the top, unless the top has the same field already. */
function android({ data, ...top }: Fields): NotificationPayload {
  const payload: NotificationPayload = { ...record(data), ...top };
  if ('body' in top) payload.message = top['body'];
  if (top['tap'] === 'background') payload.background = true;
  return payload;
}

function ios(raw: Fields): NotificationPayload {
  const aps = record(raw['aps']);
  const base = record(aps?.['data']) ?? record(raw['data']) ?? aps ?? raw;
  const payload: NotificationPayload = { ...base };
  if (aps && base !== aps) {
    Object.assign(payload, aps);
    delete payload['data'];
  }
  if (raw['tap'] === 'background' || raw['background']) payload.background = true;
  const alert = aps?.['alert'];
  if (alert) payload.message = record(alert)?.['body'] ?? alert;
  return payload;
}

/** The two systems nest a notification's fields differently. */
export const notificationPayload = (raw: Fields, is_ios: boolean): NotificationPayload =>
  is_ios ? ios(raw) : android(raw);
