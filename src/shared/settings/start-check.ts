import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { settings } from '../core/settings';
import { pageParts } from '../forms/page-parts';
import { showPhone } from '../util/phone-number';

/** Whether the number accepts our text messages now: "same" if it still doesn't, false if that can't be checked. */
export type StartRetry = () => Promise<boolean | 'same'>;

const wait = 10_000;

/**
 * For numbers that have unsubscribed from our text messages. The member has to text us START, and we check whether it
 * has arrived.
 */
@Component({
  selector: 'start-check',
  imports: [pageParts],
  template: `
    <div aria-live="polite">
      @if (loading()) {
        <p>
          Hang on, we are making sure that<br /><span>{{ ours() }}</span> received your text message with the word
          <b>START</b>.
        </p>
      } @else if (nochange() || failed()) {
        <p>
          Oops, we did not get anything from <span>{{ theirs() }}</span>. Please make sure to text only the word
          <b>START</b> to <span>{{ ours() }}</span>.
        </p>
      } @else {
        <p>
          Our records show that <span>{{ theirs() }}</span> has unsubscribed from receiving Quillfin's text messages.
        </p>
        <p>
          In order to proceed, please text <b>START</b> to <span>{{ ours() }}</span>.
        </p>
      }
    </div>
    <button class="qf-button" type="button" [busy]="loading()" (click)="Retry()">Proceed - I just texted START</button>
    <button class="qf-button quiet" type="button" (click)="edit.emit()">
      {{ nochange() || failed() ? 'Edit my number' : 'Back' }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-3);
    }
    p {
      margin: 0 0 var(--qf-3);
    }
    span {
      white-space: nowrap;
    }
  `,
})
export class StartCheck {
  readonly number = input.required<string>();
  /** The number to text START to, if the service names a different one than usual. */
  readonly quillfin = input('');
  readonly retryCall = input.required<StartRetry>();
  /** The number accepts our text messages again. */
  readonly opted_in = output();
  readonly edit = output();

  protected readonly loading = signal(false);
  protected readonly nochange = signal(false);
  protected readonly failed = signal(false);
  protected readonly theirs = computed(() => showPhone(this.number()));
  protected readonly ours = computed(() => showPhone(this.quillfin() || settings.smsNumber));

  private _timer?: ReturnType<typeof setTimeout>;
  private _retried = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  /**
   * Checks whether START has arrived. Text messages take time, so it waits ten seconds, and then tries a second time.
   */
  Retry(): void {
    if (this.loading()) return;
    this.loading.set(true);
    this.nochange.set(false);
    this.failed.set(false);
    this._Wait();
  }

  private _Wait(): void {
    this._timer = setTimeout(() => void this._Look(), wait);
  }

  private async _Look(): Promise<void> {
    const result = await this.retryCall()().catch(() => null);
    if (result !== null && result !== true && !this._retried) {
      this._retried = true;
      return this._Wait();
    }
    this.loading.set(false);
    if (result === true) this.opted_in.emit();
    else if (result === 'same') this.nochange.set(true);
    else this.failed.set(true);
  }
}
