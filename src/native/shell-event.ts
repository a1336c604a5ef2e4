/** Events between the parts of the shell. */
export class ShellEvent<T = void> {
  private _subscribers: ((value: T) => void)[] = [];
  private _completed = false;

  subscribe(fn: (value: T) => void): () => void {
    if (this._completed) throw new Error('Cannot subscribe to a completed Event.');
    this._subscribers.push(fn);
    return () => this.unsubscribe(fn);
  }

  emit(value: T): void {
    if (this._completed) throw new Error('Cannot emit to a completed Event.');
    // The loop runs over a copy, so a handler that subscribes during an event first hears the next
    // one. If a handler throws, those after it aren't called.
    for (const tell of [...this._subscribers]) tell(value);
  }

  unsubscribe(fn: (value: T) => void): void {
    // A function that was subscribed twice loses both entries here.
    this._subscribers = this._subscribers.filter((subscriber) => subscriber !== fn);
  }

  complete(): void {
    this._subscribers = [];
    this._completed = true;
  }
}
