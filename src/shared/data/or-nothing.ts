import { HttpFailure } from '../api/api';

/** For data that a page can do without: resolves with null if it can't be loaded. */
export const orNothing = <T>(asked: Promise<T>): Promise<T | null> =>
  asked.catch((failure: unknown) => {
    if (failure instanceof HttpFailure && failure.type !== 'session') return null;
    throw failure;
  });
