/*
 * Lists checking accounts and passes the member's wishes on to the parent, which does the
 * repairing and removing. The component changes nothing itself: it emits the account concerned,
 * and the parent reports progress back through the deleting input. Both buttons are left out when
 * the session isn't on the member's own account, though the notice about stopped syncing stays
 * visible.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import type { CheckingAccount } from '../../../../contract/credit-builder.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { AccountLogo } from './account-logo';

/** Checking accounts with the logos of their banks. If an account has stopped syncing, it can be repaired here. */
@Component({
  selector: 'checking-accounts',
  imports: [AccountLogo, pageParts],
  template: `
    @for (account of accounts(); track account.id) {
      <div class="qf-row" role="listitem">
        <account-logo [account]="account" />
        <div class="main">
          <div class="qf-name">{{ account.display_name }}</div>
          @if (account.syncStopped) {
            <p class="qf-support">
              Your checking account has stopped syncing. Please fix the issue to {{ purpose() }}.
            </p>
            @if (is_own) {
              <button class="qf-button blue-brds" type="button" (click)="fix.emit(account)">Fix Syncing</button>
            }
          }
        </div>
        @if (is_own && removable()) {
          <button
            class="qf-link"
            type="button"
            [attr.aria-label]="'Remove ' + account.display_name"
            [busy]="deleting() === account.id"
            (click)="remove.emit(account)"
          >
            Remove
          </button>
        }
      </div>
    }
  `,
  styles: `
    .main {
      flex: 1;
      min-width: 0;
    }
    p {
      margin: 2px 0 8px;
      color: var(--qf-muted);
    }
  `,
  host: { role: 'list' },
})
export class CheckingAccounts {
  /**
   * Rows are tracked by the id of the account, so the ids have to be unique within the list.
   */
  readonly accounts = input.required<readonly CheckingAccount[]>();
  /** What members can do again once an account is synced. */
  readonly purpose = input('resume reporting');
  /**
   * The transform lets a parent write the bare attribute, without a value, to turn removal on.
   */
  readonly removable = input(false, { transform: booleanAttribute });
  /**
   * The id of the account being removed, or null. Only the button in the row with this id is shown
   * as busy.
   */
  readonly deleting = input<string | null>(null);
  readonly fix = output<CheckingAccount>();
  readonly remove = output<CheckingAccount>();

  /**
   * Read once when the component is created.
   */
  protected readonly is_own = isOnOwnAccount();
}
