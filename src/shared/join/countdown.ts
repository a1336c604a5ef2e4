/*
 * Counts down from 30 in steps of a second and keeps `retry_disabled` true until zero; the owner's
 * `DestroyRef` ends the timer.
 */
import { computed, type DestroyRef, signal } from '@angular/core';

const wait = 30;

/** The time before another code can be sent. */
export class Countdown {
  private readonly _left = signal(0);
  private _timer?: ReturnType<typeof setInterval>;

  readonly retry_timer = this._left.asReadonly();
  readonly retry_disabled = computed(() => this._left() > 0);

  constructor(destroyRef: DestroyRef) {
    destroyRef.onDestroy(() => clearInterval(this._timer));
  }

  Start(): void {
    // Without this, a second start would leave two timers running, and the count would fall twice
    // as fast.
    clearInterval(this._timer);
    this._left.set(wait);
    this._timer = setInterval(() => {
      this._left.update((left) => left - 1);
      if (!this._left()) clearInterval(this._timer);
    }, 1_000);
  }

  Stop(): void {
    clearInterval(this._timer);
    this._left.set(0);
  }
}
