/*
 * Asks the member to confirm a lock or an unlock of their credit report, sends the change and
 * hands a sentence about the result to the opener. Title, text and buttons are computed from the
 * question's type, the current screen and the failure of the last change. A tapped choice goes
 * through `_Run`, which lets one change run at a time, and `_change` passes it on to `_Lock` or
 * `_Unlock`. The text that they return ends up in `onDone`. Without an answer the dialog stays
 * open, and a failure replaces the question.
 */
import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { HttpFailure } from '../api/api';
import { change, type Once } from '../change/change';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { counted } from '../util/numbers';
import { loadCreditLock, lockFailureText, lockReport, unlockReport } from './credit-lock';

export interface LockQuestion {
  /** What the member wants to do. */
  type: 'lock' | 'unlock';
  /** Called even if the member has closed the dialog meanwhile. */
  onDone: (text: string) => void;
}

interface LockChange {
  type: 'lock' | 'unlock';
  /** After which the report is locked again; 0 for never. */
  days: number;
}

interface Choice {
  /** "lock", "unlock", or "unlock-3" to unlock the report for three days. */
  key: string;
  text: string;
  run: () => unknown;
}

/** Locks the report, or unlocks it for some days or until the member locks it again. */
@Component({
  selector: 'credit-lock-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <div aria-live="polite">
        <h2 #title tabindex="-1">{{ texts().title }}</h2>
        <p>{{ texts().content }}</p>
      </div>
      <div class="qf-dialog-actions">
        @for (choice of choices(); track choice.key) {
          <button
            class="qf-button"
            type="button"
            [class.grey-dark]="screen() !== 'initial' || !$first"
            [busy]="loading_btn() === choice.key"
            [disabled]="loading_btn() && loading_btn() !== choice.key"
            (click)="choice.run()"
          >
            {{ choice.text }}
          </button>
        }
        @if (!failure()) {
          <button class="qf-button quiet" type="button" [disabled]="loading_btn()" (click)="cancel()">Cancel</button>
        }
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
      white-space: pre-line;
    }
    h2 {
      outline: none;
    }
    .qf-dialog-actions {
      grid-template-columns: 1fr;
    }
  `,
})
export class CreditLockOv extends OverlayContent<LockQuestion> {
  /**
   * "unlock" is the second step of an unlock question, which asks for the number of days. A lock
   * question stays on "initial".
   */
  protected readonly screen = signal<'initial' | 'unlock'>('initial');
  /** The key of the choice whose request is running. */
  protected readonly loading_btn = signal('');

  private readonly _title = viewChild<ElementRef<HTMLElement>>('title');
  /**
   * `unlockScreen` runs on a tap, outside of an injection context, so `afterNextRender` has to be
   * given the injector.
   */
  private readonly _injector = inject(Injector);

  private readonly _change = change({
    send: async ({ type, days }: LockChange, once): Promise<{ text: string }> => {
      try {
        return { text: type === 'lock' ? await this._Lock(once) : await this._Unlock(once, days) };
      } catch (failure) {
        // The change may have been made, and the label must never say "Locked" about an open report.
        if (failure instanceof HttpFailure && failure.status !== 200) await loadCreditLock().catch(() => null);
        // Loading the status again only corrects the label. The change still counts as failed, so
        // the failure is passed on.
        throw failure;
      }
    },
    says: ({ type }) => ['your credit report', type === 'lock' ? 'was locked' : 'was unlocked'],
    reason: lockFailureText,
  });
  protected readonly failure = this._change.problem;

  protected readonly texts = computed(() => {
    const failure = this.failure();
    if (failure) return { title: 'Credit Lock', content: failure };
    if (this.data().type === 'lock')
      return {
        title: 'Lock your TransUnion credit report?',
        content:
          'Once it’s locked, nobody can use it to open a loan or a card in your name. Unlock it before you apply for one.',
      };
    return this.screen() === 'initial'
      ? {
          title: 'Unlock your TransUnion credit report?',
          content: 'Lenders need to see it when you apply for a loan or a card.',
        }
      : { title: 'For how long?', content: 'After that time, your report is locked again.' };
  });

  /**
   * The cases are checked in the same order as in `texts`, so that the buttons fit the title. Each
   * key that starts a request must equal the key given to `_Run`, or the wrong button would look
   * busy.
   */
  protected readonly choices = computed((): Choice[] => {
    if (this.failure()) return [{ key: 'close', text: 'Got It', run: () => this.cancel() }];
    if (this.data().type === 'lock') return [{ key: 'lock', text: 'Lock', run: () => this.lock() }];
    if (this.screen() === 'initial')
      return [
        { key: 'unlock', text: 'Unlock', run: () => this.unlock() },
        { key: 'days', text: 'Unlock for a few days', run: () => this.unlockScreen() },
      ];
    // For 3 days, the key is "unlock-3" and `unlock(3)` is called, which later asks for a lock
    // after 3 * 24 = 72 hours.
    return [1, 3, 7].map((days) => ({
      key: `unlock-${days}`,
      text: counted(days, 'day'),
      run: () => this.unlock(days),
    }));
  });

  protected lock(): Promise<void> {
    return this._Run('lock', { type: 'lock', days: 0 });
  }

  protected unlock(days = 0): Promise<void> {
    return this._Run(days ? `unlock-${days}` : 'unlock', { type: 'unlock', days });
  }

  private async _Lock(once: Once): Promise<string> {
    await lockReport(once);
    return 'Your TransUnion credit report is now locked.';
  }

  /**
   * Unlocking for some days takes two requests: one unlocks now, the other orders the lock for
   * later. If the first is refused, the second is never sent.
   */
  private async _Unlock(once: Once, days: number): Promise<string> {
    await unlockReport(once);
    if (!days) return 'Your TransUnion credit report is now unlocked.';
    try {
      await lockReport(once, days * 24);
      return `Your TransUnion credit report is now unlocked for ${counted(days, 'day')}.`;
    } catch (failure) {
      // At this point the report is already unlocked and its new status stored, so a refused
      // second request must not be shown as a failed unlock. Errors of other kinds are passed on.
      if (!(failure instanceof HttpFailure)) throw failure;
      // The member expects the report to be locked again, so they must know that it won't be.
      return "Your report is now unlocked, but it won't lock automatically. Please lock it when you are done.";
    }
  }

  protected unlockScreen(): void {
    this.screen.set('unlock');
    // The tapped button is gone, so the title gets the focus.
    afterNextRender(() => this._title()?.nativeElement.focus(), { injector: this._injector });
  }

  protected cancel(): void {
    this.closeDialog?.();
  }

  /**
   * An empty `loading_btn` means that nothing is running; a second tap during a request is
   * ignored.
   */
  private async _Run(key: string, change: LockChange): Promise<void> {
    if (this.loading_btn()) return;
    this.loading_btn.set(key);
    const answer = await this._change.run(change);
    this.loading_btn.set('');
    // Without an answer the dialog must stay open, because it shows why the change failed.
    if (!answer) return;
    this.closeDialog?.();
    this.data().onDone(answer.text);
  }
}
