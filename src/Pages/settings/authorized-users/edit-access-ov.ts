/*
 * Shows one share and lets the member change its access, resend a pending invitation or remove the
 * share. Only a change of access is sent from here, through the `change` draft; the other two
 * choices are returned for the opener to carry out. The access form appears just for shares the
 * member gave that are no longer pending.
 */
import { Component } from '@angular/core';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { access, ownerOnly, refusalText, shareCalls } from '../shares';

/**
 * Says who shared: 'by' is the member, 'with' is somebody who shared an account with the member.
 */
export type SharedSide = 'by' | 'with';

/**
 * For 'update', `share` is the new record from the service. For the other two actions it is the
 * record the dialog was opened with.
 */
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
          <form class="actions" [formRoot]="change.fields" (submit)="Save()">
            <radio-group question="Access" [answers]="access" [formField]="change.fields.edit" />
            <p class="qf-support qf-muted">{{ owner_only }}</p>
            @if (change.problem(); as text) {
              <p class="qf-banner bad" role="alert">{{ text }}</p>
            }
            <button class="qf-button" [disabled]="!change.changed()" [busy]="change.busy()">Save</button>
          </form>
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
  protected readonly change = draft({
    // Starts from the current access; the Save button is disabled until `changed()` is true.
    start: () => ({ edit: this.data().edit }),
    send: ({ edit }, once) => shareCalls.UpdateShare({ shareToken: this.data().shareToken, edit }, once),
    says: () => [`the access of ${this.data().name}`, 'was changed'],
    reason: refusalText,
  });

  protected async Save(): Promise<void> {
    const answer = await this.change.send();
    // After a refusal there is no answer, so the dialog stays open and the template can show the
    // problem.
    if (answer) this.closeDialog?.({ action: 'update', share: answer.share });
  }

  /**
   * Sends nothing itself. The opener needs the share back to know whose access to remove or whose
   * invitation to resend.
   */
  protected _Close(action: 'remove' | 'resend'): void {
    this.closeDialog?.({ action, share: this.data() });
  }
}
