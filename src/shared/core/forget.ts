const clears: (() => void)[] = [];

/** Every store that holds a member's data calls this once. `clear` runs when the member signs out. */
export const onForget = (clear: () => void): void => void clears.push(clear);

export const forgetAll = (): void => clears.forEach((clear) => clear());
