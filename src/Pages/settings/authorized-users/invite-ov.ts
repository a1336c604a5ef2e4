/*
 * Asks the member to answer an invitation to somebody's account and returns the answer with the
 * share. Accepting requires both terms to be ticked, while the two ways of declining close the
 * dialog at once. No request is made here; the opener sends it according to `action`.
 */
import { Component, signal } from '@angular/core';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/**
 * 'decline' and 'unknown' both turn the invitation down; 'unknown' adds that the member doesn't
 * know the sender.
 */
export interface InviteResult {
  action: 'accept' | 'decline' | 'unknown';
  share: ShareRecord;
}

@Component({
  selector: 'invite-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().name }} invites you</h2>
      <p>
        You will be able to {{ data().edit ? 'view and edit' : 'view' }} the Quillfin account of
        {{ data().name === data().email ? data().email : data().name + ' (' + data().email + ')' }}.
      </p>
      <div class="actions">
        <div class="terms">
          <ng-checkbox
            label="I will use what I see there only as {{ data().name }} wishes, and keep it to myself."
            [checked]="agree1()"
            (checkedChange)="agree1.set($event)"
          />
          <ng-checkbox
            label="I understand that {{ data().name }} can end my access at any time."
            [checked]="agree2()"
            (checkedChange)="agree2.set($event)"
          />
          @if (missing() && !(agree1() && agree2())) {
            <field-message role="alert" text="Please agree to the above terms." />
          }
        </div>
        <button class="qf-button" type="button" (click)="Accept()">Accept</button>
        <button class="qf-button tonal" type="button" (click)="closeDialog?.({ action: 'decline', share: data() })">
          Decline
        </button>
        <button class="qf-button quiet" type="button" (click)="closeDialog?.({ action: 'unknown', share: data() })">
          I don't know this person
        </button>
      </div>
    </div>
  `,
  styleUrl: 'overlays.scss',
})
export class InviteOv extends OverlayContent<ShareRecord, InviteResult> {
  protected readonly agree1 = signal(false);
  protected readonly agree2 = signal(false);
  /**
   * Set by the first attempt to accept without both ticks, and not reset afterwards. The template
   * also checks the boxes, so the message goes away once both are ticked and returns if one is
   * cleared.
   */
  protected readonly missing = signal(false);

  /**
   * The button stays enabled, so a click with a missing tick shows the message instead of doing
   * nothing.
   */
  protected Accept(): void {
    if (this.agree1() && this.agree2()) this.closeDialog?.({ action: 'accept', share: this.data() });
    else this.missing.set(true);
  }
}
