import { captureException } from './report';
import { settings } from './settings';
import { workerFor } from './workers';

/** The first message to a worker. It says which computation to run. */
export interface WorkerSetUp {
  type: 'init';
  main: string;
  dev: boolean;
  local: boolean;
  bundles: Record<string, string>;
}

export interface WorkerFailure {
  /** Missing when no request was under way. */
  id?: number;
  error: true;
  message: string;
  originalError?: string;
}

export interface Thread {
  /** Rejects when the computation fails, or the thread ends before it is done. */
  request<T>(message: object): Promise<T>;
  terminate(): void;
}

interface Waiting {
  resolve(answer: unknown): void;
  reject(error: Error): void;
}

export const webWorker = {
  /** Starts a thread for heavy work. The caller must terminate it. */
  createThread(path: string): Thread {
    const worker = workerFor(path);
    if (!worker) throw new Error(`No worker "${path}"`);
    const waiting = new Map<number, Waiting>();
    let count = 0;

    /** Why the thread can't answer anymore. */
    let failure: Error | undefined;
    const fail = (text: string): void => {
      failure = new Error(text);
      for (const { reject } of waiting.values()) reject(failure);
      waiting.clear();
    };
    worker.onerror = ({ message }) => {
      // If the script can't be loaded, there is no message.
      fail(message || "The worker couldn't be loaded");
      captureException(failure);
    };
    worker.onmessage = ({ data }: MessageEvent<{ id: number; error?: undefined } | WorkerFailure>) => {
      const request = waiting.get(data.id ?? -1);
      waiting.delete(data.id ?? -1);
      if (!data.error) request?.resolve(data);
      else if (request) request.reject(new Error(data.message, { cause: data.originalError }));
      else captureException(new Error(data.message));
    };
    const set_up: WorkerSetUp = {
      type: 'init',
      main: path,
      dev: settings.development,
      local: settings.development,
      bundles: {},
    };
    worker.postMessage(set_up);

    return {
      request<T>(message: object) {
        if (failure) return Promise.reject(failure);
        const id = (count += 1);
        return new Promise<T>((resolve, reject) => {
          waiting.set(id, { resolve: resolve as Waiting['resolve'], reject });
          worker.postMessage({ ...message, id });
        });
      },
      terminate() {
        worker.terminate();
        fail('The thread has ended');
      },
    };
  },
};
