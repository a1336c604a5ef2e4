import { Component, computed, linkedSignal } from '@angular/core';
import { orNothing } from '../data/or-nothing';
import { hasCreditReport, isOnOwnAccount } from '../session/user-session';
import { creditLock, isFrozen, loadCreditLock, lockedAgain } from './credit-lock';
import { ManageCreditLock } from './manage-credit-lock';

/** For pages with offers of cards and loans: tells members that lenders can't see their report, and unlocks it. */
@Component({
  selector: 'lock-note',
  imports: [ManageCreditLock],
  template: `
    <p class="qf-banner" [class.warn]="is_closed()">
      <span
        >{{ text() }}
        @if (lock.plan() !== 'basic') {
          <button class="qf-link" type="button" (click)="lock.lockUnlockToggle()">
            {{ is_closed() ? 'Unlock it' : 'Lock it again' }}
          </button>
        }
      </span>
    </p>
    <manage-credit-lock #lock />
  `,
  styles: `
    :host(:not([hidden])) {
      display: block;
    }
    p {
      margin: 0;
    }
  `,
  host: { '[hidden]': '!was_closed()' },
})
export class LockNote {
  protected readonly is_closed = computed(() => (creditLock() ?? 'unlocked') !== 'unlocked');
  /** After the report was unlocked here, the note stays, so that the member can lock it again. */
  protected readonly was_closed = linkedSignal<boolean, boolean>({
    source: this.is_closed,
    computation: (is_closed, before) => is_closed || before?.value === true,
  });
  protected readonly text = computed(() => {
    if (!this.is_closed()) return `Lenders can see your TransUnion credit report${lockedAgain()}.`;
    const how = isFrozen(creditLock()) ? 'frozen' : 'locked';
    return `Your TransUnion credit report is ${how}. Lenders need to see it when you apply for a card or a loan.`;
  });

  constructor() {
    if (isOnOwnAccount() && hasCreditReport()) void orNothing(loadCreditLock());
  }
}
