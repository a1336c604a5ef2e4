import { Component, linkedSignal } from '@angular/core';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { access, ownerOnly, refusalText, shareCalls } from '../shares';

export type SharedSide = 'by' | 'with';

export interface EditAccessResult {
  action: 'remove' | 'resend' | 'update';
  share: ShareRecord;
}

@Component({
  selector: 'edit-access-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().name }}</h2>
      <p class="qf-muted">{{ data().email }}</p>
      @if (data().shared === 'by') {
        @if (data().status === 'PENDING') {
          <p>Pending acceptance</p>
        } @else {
          <div class="actions">
            <radio-group question="Access" [answers]="access" [inert]="access_change.busy()" [(value)]="edit" />
            <p class="qf-support qf-muted">{{ owner_only }}</p>
            @if (access_change.problem(); as text) {
              <p class="qf-banner bad" role="alert">{{ text }}</p>
            }
            <button
              class="qf-button"
              type="button"
              [disabled]="edit() === data().edit"
              [busy]="access_change.busy()"
              (click)="Save()"
            >
              Save
            </button>
          </div>
        }
      }
      <div class="links">
        @if (data().shared === 'by' && data().status === 'PENDING') {
          <button class="qf-link" type="button" (click)="_Close('resend')">Resend Invite</button>
          <span aria-hidden="true"> • </span>
        }
        <button class="qf-link" type="button" (click)="_Close('remove')">Remove Access</button>
      </div>
    </div>
  `,
  styleUrl: 'overlays.scss',
})
export class EditAccessOv extends OverlayContent<ShareRecord & { shared: SharedSide }, EditAccessResult> {
  protected readonly access = access;
  protected readonly owner_only = ownerOnly;
  protected readonly edit = linkedSignal(() => this.data().edit);
  protected readonly access_change = change({
    send: shareCalls.UpdateShare,
    says: () => [`the access of ${this.data().name}`, 'was changed'],
    reason: refusalText,
  });

  protected async Save(): Promise<void> {
    const answer = await this.access_change.run({ shareToken: this.data().shareToken, edit: this.edit() });
    if (answer) this.closeDialog?.({ action: 'update', share: answer.share });
  }

  protected _Close(action: 'remove' | 'resend'): void {
    this.closeDialog?.({ action, share: this.data() });
  }
}
