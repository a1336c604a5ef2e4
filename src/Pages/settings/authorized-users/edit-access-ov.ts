import { Component, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { HttpFailure } from '../../../shared/api/api';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { OverlayContent } from '../../../shared/overlay';
import { access, shareCalls } from '../shares';

export type SharedSide = 'by' | 'with';

export interface EditAccessResult {
  action: 'remove' | 'resend' | 'update';
  share: ShareRecord;
}

@Component({
  selector: 'edit-access-ov',
  imports: [MatButton, RadioGroup],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().name }}</h2>
      <p class="qf-muted">{{ data().email }}</p>
      @if (data().shared === 'by') {
        @if (data().status === 'PENDING') {
          <p>Pending acceptance</p>
        } @else {
          <div class="actions">
            <radio-group question="Access" [answers]="access" [(selected)]="edit" />
            @if (problem(); as text) {
              <p class="qf-banner bad" role="alert">{{ text }}</p>
            }
            <button
              matButton="filled"
              type="button"
              [disabled]="edit() === data().edit"
              [class.loadactive]="saving()"
              [attr.aria-busy]="saving()"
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
  protected readonly edit = linkedSignal(() => this.data().edit);
  protected readonly saving = signal(false);
  protected readonly problem = signal('');

  protected async Save(): Promise<void> {
    if (this.saving()) return;
    this.saving.set(true);
    this.problem.set('');
    try {
      const reply = await shareCalls.UpdateShare(this.data().shareToken, this.edit());
      if (reply.error) this.problem.set(reply.message ?? 'Unknown error');
      else this.closeDialog?.({ action: 'update', share: reply.share });
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }

  protected _Close(action: 'remove' | 'resend'): void {
    this.closeDialog?.({ action, share: this.data() });
  }
}
