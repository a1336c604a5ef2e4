/** The one form in which a request fails. Its message can be shown as it is. */
export class HttpFailure extends Error {
  constructor(
    /** -1 before it was sent, -10 without a connection, 408 when it took too long, 200 for a refusal, else the answer's. */
    readonly status: number,
    readonly details: {
      /** "session": for want of one, and the member is on the way to the sign-in. */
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

  get data(): unknown {
    return this.details.data;
  }

  get rayid(): string | undefined {
    return this.details.headers?.get('CF-Ray') ?? undefined;
  }
}

/** What the service says while it is being worked on. */
export interface Maintenance {
  hint: 'maintainance';
  title?: string;
  message?: string;
}

export const isMaintenance = (answer: unknown): answer is Maintenance =>
  (answer as Partial<Maintenance> | null)?.hint === 'maintainance';

/** Somebody called `$httpAbort`: nobody waits for this answer any more. */
export class HttpAborted extends Error {}

function textFor(status: number): string {
  if (status === -10)
    return 'Connection could not be established. Please make sure your internet is working properly and try again.';
  if (status === 408) return 'This takes longer than it should. Please try again.';
  if (status === 401) return 'Your session has ended. Please sign in again.';
  if (status === 503) return 'Sorry we are experiencing server issues please try again in few minutes.';
  return 'Something went wrong on our side. Please try again.';
}
