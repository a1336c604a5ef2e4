/*
 * Demonstrates account linking and the sync banner for the gallery. The first component opens the
 * real dialogs from its buttons, waits for each to report whether accounts changed, and puts the
 * answer into a status line. The second shows the banner in fixed states and has no logic.
 */
import { Component, signal } from '@angular/core';
import { link, type LinkedFrom, openLinking } from '../../../shared/accounts/open-linking';
import { TradelineSyncing } from '../../../shared/accounts/syncing/tradeline-syncing';
import { dialogHost } from '../../../shared/overlay';
import type { GalleryEntry } from '../gallery-entry';

@Component({
  template: `
    <button class="qf-button blue-brds" type="button" (click)="Open()">Add an account</button>
    <button class="qf-button grey-brds" type="button" (click)="Open({}, true)">Link a bank</button>
    <button class="qf-button grey-brds" type="button" (click)="Match()">Match accounts</button>
    <button class="qf-button grey-brds" type="button" (click)="Stop()">Stop syncing</button>
    <p role="status">{{ status() }}</p>
  `,
  styles: `
    button {
      margin: 0 8px 8px 0;
    }
  `,
})
class Linking {
  protected readonly status = signal('');
  private readonly _dialog = dialogHost();

  /**
   * Both defaults serve the first button, which calls it without arguments. The second button
   * passes an empty account just to reach the direct flag.
   */
  protected async Open(account: LinkedFrom = {}, direct = false): Promise<void> {
    this._Tell(await openLinking(this._dialog, account, { direct }));
  }

  protected async Match(): Promise<void> {
    this._Tell(await link(this._dialog, { showlinking: true }));
  }

  /** Uses the sample member's first card. */
  protected async Stop(): Promise<void> {
    this._Tell(await link(this._dialog, { deletelinking: true, budgetingId: 'b10427-1' }));
  }

  /**
   * Every button ends here, so the status always tells the result of the dialog that finished
   * last.
   */
  private _Tell(changed: boolean): void {
    this.status.set(changed ? 'Your accounts have changed.' : 'Nothing has changed.');
  }
}

/**
 * Shows the testing messages 1 to 6, one banner each, and then a banner that starts with a sync
 * issue.
 */
@Component({
  imports: [TradelineSyncing],
  template: `
    @for (line of [1, 2, 3, 4, 5, 6]; track line) {
      <tradeline-syncing [show-testing-message]="true" [testing-message-number]="line" />
    }
    <tradeline-syncing [initial-data]="{ syncIssue: true }" />
  `,
  styles: `
    tradeline-syncing {
      margin-bottom: 8px;
    }
  `,
})
class Banner {}

/**
 * The gallery page uses the names as headings and to tell the entries apart, so they should differ
 * within a room.
 */
export const entries: GalleryEntry[] = [
  { name: 'Linking', component: Linking },
  { name: 'Sync banner', component: Banner },
];
