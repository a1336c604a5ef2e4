export const reqAnimationFrame = (handle: FrameRequestCallback): number => requestAnimationFrame(handle);
export const cancelAnimationFrame = (id: number): void => globalThis.cancelAnimationFrame(id);

/** Resolves after this many milliseconds. */
export const wait = (time: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, time));

/** Lets the page respond between two steps of long work. */
export const yieldToMain = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

/**
 * Walks through a long list in chunks of at most `time_per_chunk` ms, so that the page stays responsive. The walk ends
 * when the handler returns false, or when the returned function is called.
 */
export function arrayForEachAsync<T>(
  list: readonly T[],
  handle: (item: T, index: number, list: readonly T[]) => unknown,
  time_per_chunk = 200,
): () => void {
  let index = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const chunk = (): void => {
    const start = performance.now();
    while (index < list.length && performance.now() - start <= time_per_chunk) {
      if (handle(list[index] as T, index, list) === false) return;
      index += 1;
    }
    if (index < list.length) timer = setTimeout(chunk, 1);
  };
  chunk();
  return () => clearTimeout(timer);
}

/** Returns the result of `run`, or that of `otherwise` if it throws. */
export function tryCatch<T, F = undefined>(run: () => T, otherwise?: (error: unknown) => F): T | F | undefined {
  try {
    return run();
  } catch (error) {
    return otherwise?.(error);
  }
}
