import { Component, signal } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import type { SaveOutcome } from './save-outcome';

export interface DisableBiometricData {
  biotype?: string;
  save?: () => Promise<SaveOutcome>;
  cancel?: () => void;
}

@Component({
  selector: 'disable-biometric-dialog',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Turn it off?</h2>
      <p>
        Turning off {{ data().biotype || 'Biometric Authentication' }} will prompt you to log in again and establish a
        PIN (if one hasn't been set up before).
      </p>
      @if (failed()) {
        <field-message role="alert" text="Error saving changes, please try again" />
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" [disabled]="submitting()" (click)="Cancel()">Cancel</button>
        <button
          class="qf-button"
          type="button"
          aria-describedby="then"
          [busy]="submitting()"
          [disabled]="submitting()"
          (click)="Continue()"
        >
          Continue
        </button>
      </div>
      <p id="then" class="then qf-caption qf-muted">(need to log in again)</p>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
    /* The text below "Continue". */
    .then {
      width: 50%;
      margin: 6px 0 0 auto;
      text-align: center;
    }
  `,
})
export class DisableBiometricDialog extends OverlayContent<
  DisableBiometricData,
  { saved: true } | { cancelled: true }
> {
  protected readonly submitting = signal(false);
  protected readonly failed = signal(false);

  protected Cancel(): void {
    this.data().cancel?.();
    this.closeDialog?.({ cancelled: true });
  }

  protected async Continue(): Promise<void> {
    if (this.submitting()) return;
    this.failed.set(false);
    this.submitting.set(true);
    const { save } = this.data();
    const { error } = (await save?.().catch(() => null)) ?? { error: true };
    this.submitting.set(false);
    if (error) this.failed.set(true);
    else this.closeDialog?.({ saved: true });
  }
}
