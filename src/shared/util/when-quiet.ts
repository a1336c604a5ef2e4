const pause = 1_500;

/** Loads what will be wanted soon, once the page that the member waits for has had its turn. */
export const whenQuiet = (load: () => Promise<unknown>): void =>
  void setTimeout(() => load().catch(() => undefined), pause);

/** Resolves when what stands now has been painted. Code that comes later than that can't hold it up. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => void requestAnimationFrame(() => setTimeout(resolve)));
