const secret = /token|session|sess_|private|pvt|passw|secret|ssn|birth|email|phone|qfid|cipher|auth|card|cvc/i;
const longest = 200;

/** Removes the queries of addresses, because they may contain tokens. */
export const safeText = (text: string): string =>
  text.replace(/((?:https?:\/)?\/[^\s?#]+)[?#]\S+/g, '$1').slice(0, longest * 5);

/** The data that a report may contain: single values with harmless names. Of records, only the type is sent. */
export function safeExtra(extra: Record<string, unknown> = {}): Record<string, unknown> {
  const safe = Object.entries(extra).filter(([name, value]) => value !== undefined && !secret.test(name));
  return Object.fromEntries(
    safe.map(([name, value]) => {
      if (value !== null && typeof value === 'object') return [name, Array.isArray(value) ? '[list]' : '[record]'];
      return [name, typeof value === 'string' ? safeText(value).slice(0, longest) : value];
    }),
  );
}
