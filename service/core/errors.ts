import type { FieldError } from '../../contract/calls.ts';

/** Thrown to answer a call with this HTTP status. */
export class HttpError extends Error {
  readonly status: number;
  constructor(status: number, message = `Status ${status}`) {
    super(message);
    this.status = status;
  }
}

export class Refusal extends Error {
  readonly extras: object;
  constructor(message: string, extras: object) {
    super(message);
    this.extras = extras;
  }
}

/** Refuses a request. `message` is a code for the app, or a text for the member. */
export function refuse(message: string, extras: { errors?: FieldError[] } & Record<string, unknown> = {}): never {
  throw new Refusal(message, extras);
}
