/** Describes one box of an input that is split into several. */
export interface InputDefinition {
  name?: string;
  type?: string;
  placeholder?: string;
  css?: readonly string[];
  /** The number of characters. */
  length?: number;
  maxlength?: number;
  /** The id of the element that labels the box. */
  labelledby?: string;
}

/** Fills a text into the boxes, starting at `at`. What doesn't fit in a box goes into the next one. */
export function spread(parts: readonly string[], sizes: readonly number[], at: number, typed: string): string[] {
  // A complete code replaces everything, in whichever box it was pasted.
  const whole = typed.length >= sizes.reduce((sum, size) => sum + size, 0);
  let rest = typed;
  return sizes.map((size, i) => {
    const here = whole || i >= at;
    if (!here || (i > at && !rest)) return parts[i] ?? '';
    const part = rest.slice(0, size);
    rest = rest.slice(size);
    return part;
  });
}

/**
 * The box where typing continues. It moves on even if the next box is full, so that a wrong code can be overwritten.
 */
export function boxAfter(sizes: readonly number[], at: number, typed: number): number {
  let [box, rest] = [at, typed];
  while (box < sizes.length - 1 && rest >= (sizes[box] ?? 1)) rest -= sizes[box++] ?? 1;
  return box;
}
