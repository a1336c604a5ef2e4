import type { Off } from '../device';

/** The listeners for one kind of event from the phone. */
export class Listeners<T = void> {
  private readonly _handlers = new Set<(value: T) => void>();

  tell(value: T): void {
    for (const handle of [...this._handlers]) handle(value);
  }

  add(handle: (value: T) => void): Promise<Off> {
    const own = (value: T) => handle(value);
    this._handlers.add(own);
    return Promise.resolve(() => void this._handlers.delete(own));
  }
}
