/** Whether the text contains an entry of the list. */
export function stringContainsAny(text: string, list: unknown): boolean {
  if (typeof text !== 'string')
    throw new TypeError(`stringContainsAny called on a non-string. The given value is ${typeof text}`);
  return Array.isArray(list) && list.some((part) => typeof part === 'string' && text.includes(part));
}
