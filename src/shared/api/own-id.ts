import type { Once } from './api';

/**
 * For the few calls that change something without `change()`: purchases, which later ask by their id whether the
 * payment was made, and what the app sends without being asked, such as the count of a click. Nobody is told how these
 * end.
 */
export const ownId = (requestId: string = crypto.randomUUID()): Pick<Once, 'once'> => ({
  once: () => Promise.resolve(requestId),
});
