let table: Record<string, () => Worker> = {};

/** Called once by the app, like `registerModules`. */
export const registerWorkers = (workers: Record<string, () => Worker>): void => void (table = workers);

/** Starts the worker that is registered for a path. */
export const workerFor = (path: string): Worker | undefined => table[path]?.();
