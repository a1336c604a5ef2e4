import type { WorkerFailure, WorkerSetUp } from '../../shared/core/web-worker';

/** One computation: a record answers as it is, anything else as `data`. */
export type WorkerMain = (message: never) => unknown;
type Request = { id: number } & object;

/** What a worker does with its messages: the first says which computation it is to run. */
export function workerHost(
  mains: Record<string, WorkerMain>,
  post: (reply: object) => void,
): (message: WorkerSetUp | Request) => Promise<void> {
  let main: WorkerMain | undefined;
  return async (message) => {
    if ('type' in message && message.type === 'init') {
      main = mains[message.main];
      if (!main) captureError(new Error(`No computation "${message.main}"`));
      return;
    }
    const { id } = message as Request;
    try {
      if (!main) throw new Error('The worker has no computation');
      const result = await main(message as never);
      const is_record = typeof result === 'object' && result !== null && !Array.isArray(result);
      post(is_record ? { ...result, id } : { data: result, id });
    } catch (error) {
      captureError(error, id);
    }
  };

  /** The page reports it: there is one client for that. */
  function captureError(failure: unknown, id?: number): void {
    const original = (failure as { originalError?: unknown } | null)?.originalError ?? failure;
    const reply: WorkerFailure = { ...(id !== undefined && { id }), error: true, message: String(original) };
    try {
      reply.originalError = JSON.stringify(original);
    } catch {
      // One that refers to itself has no text.
    }
    post(reply);
  }
}
