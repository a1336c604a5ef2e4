const pause = 1_500;

/** Loads what will be needed soon, after the page that the member is waiting for. */
export const whenQuiet = (load: () => Promise<unknown>): void =>
  void setTimeout(() => load().catch(() => undefined), pause);

/** Resolves when the current page has been painted, so that code that runs afterwards can't delay it. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => void requestAnimationFrame(() => setTimeout(resolve)));
