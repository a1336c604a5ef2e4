/*
 * Shows one button for each app store and passes the choice to `openAppStore` as a boolean, true
 * for Google Play. On mobile devices that opens the store's page; elsewhere it uses the dialog
 * host held here to offer a text message with the link.
 */
import { Component } from '@angular/core';
import apple from '@phosphor-icons/core/regular/apple-logo.svg';
import google from '@phosphor-icons/core/regular/google-play-logo.svg';
import { pageParts } from '../forms/page-parts';
import { dialogHost } from '../overlay/modal-dialog';
import { openAppStore } from './open-app-store';

/** Buttons that lead to the app in the stores. */
@Component({
  selector: 'store-buttons',
  imports: [pageParts],
  template: `
    <button class="qf-button tonal" type="button" (click)="Open(false)">
      <qf-icon [src]="apple" />
      App Store
    </button>
    <button class="qf-button tonal" type="button" (click)="Open(true)">
      <qf-icon [src]="google" />
      Google Play
    </button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--qf-3);
    }
  `,
})
export class StoreButtons {
  protected readonly apple = apple;
  protected readonly google = google;
  private readonly _dialog = dialogHost();

  /**
   * Doesn't wait for the result, since that promise can stay open as long as the dialog does.
   */
  protected Open(is_android: boolean): void {
    void openAppStore(this._dialog, is_android);
  }
}
