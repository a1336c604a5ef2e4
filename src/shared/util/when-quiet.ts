const pause = 1_500;

/** Loads what will be wanted soon, once the page that the member waits for has had its turn. */
export const whenQuiet = (load: () => Promise<unknown>): void =>
  void setTimeout(() => load().catch(() => undefined), pause);
