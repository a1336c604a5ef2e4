let counter = Math.floor(Math.random() * 123_456_789);

const hex = (value: number, length: number): string => value.toString(16).padStart(length, '0').slice(-length);

/** An id that no other call gives: the second, then a counter. As a "stamp" in an address it keeps caches out. */
export function uniqid(prefix = '', more_entropy = false): string {
  counter += 1;
  const more = more_entropy ? (Math.random() * 10).toFixed(8) : '';
  return prefix + hex(Math.floor(Date.now() / 1000), 8) + hex(counter, 5) + more;
}
