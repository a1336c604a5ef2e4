/** Plugins put the service's answer into the `data` of their own failure. This rejects with the answer itself. */
export const withData = <T>(answer: Promise<T>): Promise<T> =>
  answer.catch((failure: { data?: unknown } | undefined) => Promise.reject(failure?.data ?? failure));
