/** One box of a split input, as pages describe it. */
export interface InputDefinition {
  name?: string;
  type?: string;
  placeholder?: string;
  css?: readonly string[];
  /** Characters that it takes. */
  length?: number;
  maxlength?: number;
  /** Id of the element that names it. */
  labelledby?: string;
}

/** Puts a text into the boxes from the one at `at` on; what a box has no room for goes into the next. */
export function spread(parts: readonly string[], sizes: readonly number[], at: number, typed: string): string[] {
  // A whole code replaces what is there, wherever it was pasted.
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

/** Where typing goes on: in the next box, also when that is full, since a wrong code is typed over. */
export function boxAfter(sizes: readonly number[], at: number, typed: number): number {
  let [box, rest] = [at, typed];
  while (box < sizes.length - 1 && rest >= (sizes[box] ?? 1)) rest -= sizes[box++] ?? 1;
  return box;
}
