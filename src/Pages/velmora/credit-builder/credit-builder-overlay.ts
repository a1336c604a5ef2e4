import { Component, signal } from '@angular/core';
import { CleanHTML } from '../../../shared/directives/clean-html';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface CreditBuilderNotice {
  title?: string;
  /** May hold markup. */
  content?: string;
  button: string;
  button_cancel?: string;
  /** A question with two answers; missing, a notice with one button. */
  is_confirm?: boolean;
  confirm_blue_btn?: boolean;
  cancel_blue_btn?: boolean;
  reverse_buttons?: boolean;
  /** The confirming button doesn't turn busy. */
  suppress_loading?: boolean;
}

/** All that the credit builder's pages ask and tell. True for who confirms. */
@Component({
  selector: 'credit-builder-bill-added',
  imports: [CleanHTML],
  template: `
    @let options = data();
    <div class="qf-dialog">
      <h2>{{ options.title ?? 'Your bill was added' }}</h2>
      <p
        [cleanHTML]="
          options.content ?? (options.title ? '' : 'We are reviewing it, and will tell you once it is being reported.')
        "
      ></p>
      <div class="qf-dialog-actions">
        @if (options.is_confirm) {
          <button
            type="button"
            [class]="options.cancel_blue_btn ? 'blue' : 'grey-dark'"
            [style.order]="options.reverse_buttons ? 2 : 1"
            (click)="closeDialog?.(false)"
          >
            {{ options.button_cancel ?? 'Cancel' }}
          </button>
        }
        <button
          type="button"
          [class]="options.is_confirm && !options.confirm_blue_btn ? 'red' : 'blue'"
          [class.loadactive]="loading()"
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
