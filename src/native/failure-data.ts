/** Plugins put what the service said into a field of their own failure. */
export const withData = <T>(answer: Promise<T>): Promise<T> =>
  answer.catch((failure: { data?: unknown } | undefined) => Promise.reject(failure?.data ?? failure));
