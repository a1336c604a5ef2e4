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

/** Somebody called `$httpAbort`: nobody waits for this answer any more. */
export class HttpAborted extends Error {}

function textFor(status: number): string {
  if (status === -10) return "We can't reach the service. Check your connection and try again.";
  if (status === 408) return 'This takes longer than it should. Please try again.';
  if (status === 401) return 'Your session has ended. Please sign in again.';
  return 'Something went wrong on our side. Please try again.';
}
