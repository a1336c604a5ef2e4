import { Component, computed } from '@angular/core';
import cross from '@phosphor-icons/core/regular/x.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import { addressKind } from '../../core/address-kind';
import { navigateTo } from '../../core/navigate';
import { pageParts } from '../../forms/page-parts';
import { OverlayContent } from '../../overlay/overlay-content';
import { isOnOwnAccount, mayEdit } from '../../session/user-session';
import { isNativeApp } from '../../util/platform';
import { entriesOf, type MoreAction, type MoreActionsData, type MoreEntry } from './entries';

/** The entries for guests on a shared account leave out what changes it, and what only its owner may do. */
const changes: MoreAction[] = ['add-transaction', 'transactions-bulk', 'import'];
const personal: MoreAction[] = ['sync-new-account', 'transaction-alerts'];

/** A menu below a page's button. It opens other pages itself, and returns all other actions to the page. */
@Component({
  selector: 'more-actions-popup',
  imports: [pageParts],
  template: `
    @for (entry of entries(); track entry.key) {
      <button
        type="button"
        [attr.aria-pressed]="entry.key === 'transactions-bulk' ? !!data().edit_in_bulk : null"
        (click)="GoTo(entry)"
      >
        {{ entry.text }}
        @if (entry.key === 'transactions-bulk') {
          <qf-icon [src]="data().edit_in_bulk ? cross : right" />
        }
      </button>
    }
  `,
  styleUrl: '../../overlay/popup-list.scss',
  styles: ':host { width: 260px; }',
})
export class MoreActionsPopup extends OverlayContent<MoreActionsData, MoreAction> {
  protected readonly cross = cross;
  protected readonly right = right;
  protected readonly entries = computed(() =>
    entriesOf(this.data(), isNativeApp()).filter(
      ({ key, address }) =>
        (!address || addressKind(address) !== 'none') &&
        (mayEdit() || !changes.includes(key)) &&
        (isOnOwnAccount() || !personal.includes(key)),
    ),
  );

  protected GoTo({ key, address }: MoreEntry): void {
    this.closeDialog?.(address ? undefined : key);
    if (address) navigateTo(address);
  }
}
