import type { FieldError } from '../../contract/calls.ts';

/** Ends a call with a status of its own. */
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

/** Ends a handler with an answer that says no: `message` is a code or a text for the member. */
export function refuse(message: string, extras: { errors?: FieldError[] } & Record<string, unknown> = {}): never {
  throw new Refusal(message, extras);
}
