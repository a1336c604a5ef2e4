import type { Answer } from '../../../contract/calls.ts';

/** Every failed request throws this. Its message can be shown to members as it is. */
export class HttpFailure extends Error {
  constructor(
    /**
     * 0 if a page's data couldn't be loaded, -1 if it was never sent, -10 without a connection, 408 if it took too long,
     * 200 for a refusal, otherwise the answer's status.
     */
    readonly status: number,
    readonly details: {
      /** "session": there was no valid session, and the member is being sent to the sign-in. */
      type?: 'session';
      data?: unknown;
      headers?: Headers;
      message?: string;
    } = {},
  ) {
    super(details.message ?? textFor(status));
  }

  get type(): 'http' | 'session' {
    return this.details.type ?? 'http';
  }

  /** The member has already been told that they may not do this on a shared account. */
  get isReported(): boolean {
    return this.data === 'noaccess';
  }

  get data(): unknown {
    return this.details.data;
  }

  get rayid(): string | undefined {
    return this.details.headers?.get('CF-Ray') ?? undefined;
  }
}

/** Every data module passes its answers through here, so that nobody can take a refusal for success. */
export function accepted<T>(answer: Answer<T>, headers?: Headers): T {
  if (answer.error)
    throw new HttpFailure(200, { data: answer, headers, message: answer.errors?.[0]?.message ?? answer.message });
  return answer;
}

/** Whether the request may succeed the next time. It may also have been carried out already: nobody knows. */
export const isTemporary = ({ status }: HttpFailure): boolean => status <= 0 || status === 408 || status >= 500;

/** The service's answer during maintenance. */
export interface Maintenance {
  hint: 'maintainance';
  title?: string;
  message?: string;
}

export const isMaintenance = (answer: unknown): answer is Maintenance =>
  (answer as Partial<Maintenance> | null)?.hint === 'maintainance';

/** The request was cancelled by `$httpAbort`, so nobody needs its answer anymore. */
export class HttpAborted extends Error {}

export const blockedText = 'Oops! This IP address has been blocked due to suspicious activity.';

function textFor(status: number): string {
  if (status === -10)
    return 'Connection could not be established. Please make sure your internet is working properly and try again.';
  if (status === 403) return blockedText;
  if (status === 408) return 'This is taking longer than it should. Please try again.';
  // The member reads this after the next sign-in, on the page that is open again.
  if (status === 401) return 'Your session had ended. Please try again.';
  if (status === 503) return 'Sorry we are experiencing server issues please try again in a few minutes.';
  return 'Something went wrong on our side. Please try again.';
}
