import { Component, signal } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface CreditBuilderNotice {
  title?: string;
  /** May contain markup. */
  content?: string;
  button: string;
  button_cancel?: string;
  /** Asks a question with two answers. If missing, the dialog is a notice with one button. */
  is_confirm?: boolean;
  confirm_blue_btn?: boolean;
  cancel_blue_btn?: boolean;
  reverse_buttons?: boolean;
  /** Disables the loading state of the confirming button. */
  suppress_loading?: boolean;
}

/** The questions and notices of the credit builder. Returns true if the member confirms. */
@Component({
  selector: 'credit-builder-bill-added',
  imports: [pageParts],
  template: `
    @let options = data();
    <div class="qf-dialog">
      <h2>{{ options.title ?? 'Your bill was added' }}</h2>
      <p
        [cleanHTML]="
          options.content ?? (options.title ? '' : 'We are reviewing it. This page shows when we begin to report it.')
        "
      ></p>
      <div class="qf-dialog-actions">
        @if (options.is_confirm) {
          <button
            class="qf-button"
            type="button"
            [class.grey-dark]="!options.cancel_blue_btn"
            [style.order]="options.reverse_buttons ? 2 : 1"
            (click)="closeDialog?.(false)"
          >
            {{ options.button_cancel ?? 'Cancel' }}
          </button>
        }
        <button
          class="qf-button"
          type="button"
          [class.red]="options.is_confirm && !options.confirm_blue_btn"
          [busy]="loading()"
          [style.order]="options.reverse_buttons ? 1 : 2"
          (click)="Confirm()"
        >
          {{ options.button }}
        </button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class CreditBuilderBillAdded extends OverlayContent<CreditBuilderNotice, boolean> {
  protected readonly loading = signal(false);

  protected Confirm(): void {
    this.loading.set(!this.data().suppress_loading);
    this.closeDialog?.(true);
  }
}
