/** Picks one of a list. */
export type Pick = <T>(from: readonly T[]) => T;

/** For tests that make random changes: the same number always gives the same choices. */
export function picker(number: number): Pick {
  let random = number;
  return (from) => {
    random = Math.imul(random ^ (random >>> 15), 0x2c1b3c6d) + 0x9e3779b9;
    return from[((random ^ (random >>> 13)) >>> 0) % from.length] as never;
  };
}
