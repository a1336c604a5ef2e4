import { HttpFailure } from '../api/api';

/** For what a page can do without: null when it can't be had. */
export const orNothing = <T>(asked: Promise<T>): Promise<T | null> =>
  asked.catch((failure: unknown) => {
    if (failure instanceof HttpFailure && failure.type !== 'session') return null;
    throw failure;
  });
