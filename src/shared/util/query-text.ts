/** Joins pairs for an address and encodes them. Empty values are left out. */
export const objectSerialize = (record: object): string =>
  Object.entries(record)
    .filter(([, value]) => value !== null && value !== undefined && value !== '')
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&');

/** A list as a single value of an address. A comma separates the entries, so commas within an entry are encoded. */
export const packed = (list: readonly (string | number)[]): string =>
  list.map((entry) => String(entry).replaceAll('%', '%25').replaceAll(',', '%2C')).join();
export const unpacked = (text: string): string[] =>
  text
    .split(',')
    .filter(Boolean)
    .map((entry) => entry.replaceAll('%2C', ',').replaceAll('%25', '%'));

/** Decodes a text from an address. One with a stray "%" isn't encoded, and stays as it is. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

interface SeparateParams<N> {
  params: Record<string, string | N>;
  /** The pairs as they were in the address, still encoded. */
  paramstring: string;
  /** Names without a value. */
  nulls: Record<string, N>;
}

function decode<N>(value: string, null_value: N): string | N {
  try {
    return decodeURIComponent(value);
  } catch {
    return null_value;
  }
}

/** Reads the query of an address. Names without a readable value get `null_value`. "+" is not read as a space. */
export function objectFromParam<N = null>(text: string, null_value?: N, separate?: false): Record<string, string | N>;
export function objectFromParam<N = null>(text: string, null_value: N, separate: true): SeparateParams<N>;
export function objectFromParam<N>(text: string, null_value = null as N, separate = false) {
  const parts = text.split('&').filter(Boolean);
  const pairs = parts.filter((part) => part.includes('='));
  // Only the first "=" separates name and value, because tokens can end with "=".
  const params = pairs.map((pair) => {
    const at = pair.indexOf('=');
    const [name, value] = [pair.slice(0, at), pair.slice(at + 1)];
    return [name, name ? decode(value, null_value) : value] as const;
  });
  const nulls = parts.filter((part) => !part.includes('=')).map((name) => [name, null_value] as const);
  if (!separate) return Object.fromEntries([...params, ...nulls]);
  return { params: Object.fromEntries(params), paramstring: pairs.join('&'), nulls: Object.fromEntries(nulls) };
}
