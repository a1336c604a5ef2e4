import type { WorkerFailure, WorkerSetUp } from '../../shared/core/web-worker';

/** A computation. If it returns an object, that is the answer; any other value is sent as `data`. */
export type WorkerMain = (message: never) => unknown;
type Request = { id: number } & object;

/** Handles the messages of a worker. The first message says which computation to run. */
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

  /** Sends the failure to the page, because only the page has a client for reports. */
  function captureError(failure: unknown, id?: number): void {
    const original = (failure as { originalError?: unknown } | null)?.originalError ?? failure;
    const reply: WorkerFailure = { ...(id !== undefined && { id }), error: true, message: String(original) };
    try {
      reply.originalError = JSON.stringify(original);
    } catch {
      // An object that refers to itself can't be turned into text.
    }
    post(reply);
  }
}
