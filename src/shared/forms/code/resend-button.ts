import { booleanAttribute, Component, computed, DestroyRef, inject, input, type OnInit, signal } from '@angular/core';
import { Busy } from '../../directives/busy';

const wait = 30_000;

/**
 * Sends another code. After each one, the member has to wait; if they tap during that time, they see how long. The
 * screen has usually just sent a code, so the wait starts at once, unless `sent` is false.
 */
@Component({
  selector: 'resend-button',
  imports: [Busy],
  template: `
    <button
      class="qf-link"
      type="button"
      [busy]="resending()"
      [class.disabled]="seconds()"
      [disabled]="disabled()"
      (click)="Resend()"
    >
      {{ caption() }}
    </button>
    <div
      class="qf-message"
      role="timer"
      [attr.aria-live]="tapped() ? 'polite' : 'off'"
      [textContent]="shows_wait() && seconds() ? text() : ''"
    ></div>
  `,
  styles: `
    .disabled {
      color: var(--qf-muted);
    }
  `,
})
export class ResendButton implements OnInit {
  /** Sends the code. If it returns false or rejects, the member can try again without waiting. */
  readonly send = input.required<() => Promise<unknown>>();
  readonly caption = input('Resend Code');
  /** The name of what is sent. */
  readonly what = input('code');
  readonly sent = input(true, { transform: booleanAttribute });

  /** Set while a code is being checked. */
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly resending = signal(false);
  protected readonly seconds = signal(0);
  protected readonly shows_wait = signal(false);
  /** True right after a tap, so that screen readers announce the remaining time once, not every second. */
  protected readonly tapped = signal(false);
  protected readonly text = computed(() => {
    const n = this.seconds();
    return `Please wait ${n} more ${n === 1 ? 'second' : 'seconds'} before requesting another ${this.what()}.`;
  });

  private _timer?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearInterval(this._timer));
  }

  ngOnInit(): void {
    if (this.sent()) this._CountDown();
  }

  protected async Resend(): Promise<void> {
    if (this.resending()) return;
    if (this.seconds()) {
      this.shows_wait.set(true);
      return this.tapped.set(true);
    }
    this.resending.set(true);
    const good = await this.send()().then(
      (answer) => answer !== false,
      () => false,
    );
    this.resending.set(false);
    if (good) this._CountDown();
  }

  private _CountDown(): void {
    // Uses the clock, because timers stop while the member reads the code in another app.
    const end = Date.now() + wait;
    const tick = (): void => {
      this.tapped.set(false);
      this.seconds.set(Math.max(0, Math.ceil((end - Date.now()) / 1000)));
      if (!this.seconds()) clearInterval(this._timer);
    };
    clearInterval(this._timer);
    this._timer = setInterval(tick, 1000);
    this.shows_wait.set(false);
    tick();
  }
}
