/*
 * Shows a finished link for copying and lets the member change whether viewers may edit. The
 * checkbox sends the new permission through shareId and is disabled until the request ends, so two
 * changes can't overlap.
 */
import { Component, inject, linkedSignal, signal } from '@angular/core';
import { OverlayContent } from '../../overlay/overlay-content';
import { copyText } from '../../share/copy-text';
import { Toast } from '../../overlay/toast';
import { change } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { shareId } from './share-id';

interface ShareData {
  id: string;
  link: string;
  allowEdit: boolean;
}

/** The link to a transaction, for devices without a sharing menu. */
@Component({
  selector: 'transaction-share',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Share Transaction</h2>
      <div class="qf-field">
        <textarea #field readonly rows="2" aria-label="Link" [value]="data().link" (focus)="field.select()"></textarea>
      </div>
      <ng-checkbox
        label="Allow viewer to edit the name and category"
        [clicktoggle]="false"
        [checked]="allowEdit()"
        [disabled]="allowing()"
        (checkedChange)="AllowEditChanged($event)"
      />
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="CopyUrl()">
          {{ link_copied() ? 'Link copied' : 'Copy Link' }}
        </button>
      </div>
    </div>
  `,
  styles: `
    .qf-field {
      margin: 18px 0 8px;
    }
  `,
})
export class TransactionShareComponent extends OverlayContent<ShareData> {
  /**
   * Starts with the caller's value and can be set here afterwards. If the dialog's data changed,
   * the value from there would apply again.
   */
  protected readonly allowEdit = linkedSignal(() => this.data().allowEdit);
  private readonly _permission = change({
    send: (allow: boolean) => shareId(this.data().id, allow),
    says: () => ['the permission', 'was changed'],
  });
  protected readonly allowing = this._permission.busy;
  /**
   * Nothing resets this, so the button keeps its new text after the first successful copy.
   */
  protected readonly link_copied = signal(false);
  private readonly _toast = inject(Toast);

  protected async CopyUrl(): Promise<void> {
    if (await copyText(this.data().link, this._toast)) this.link_copied.set(true);
  }

  /** Changes the setting only after the service has accepted it. */
  protected async AllowEditChanged(checked: boolean): Promise<void> {
    // After a failed request, the signal keeps the old value, so the checkbox doesn't show a
    // permission that the service hasn't accepted.
    if (await this._permission.run(checked)) this.allowEdit.set(checked);
  }
}
