import { Component } from '@angular/core';
import { CleanHTML } from '../../../shared/directives/clean-html';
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
  /** Cancelling is the answer that we suggest. */
  suggests_cancel?: boolean;
}

/** The questions and notices of the credit builder. Returns true if the member confirms. */
@Component({
  selector: 'credit-builder-notice-ov',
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
            [class]="options.suggests_cancel ? 'blue' : 'grey-dark'"
            [style.order]="options.suggests_cancel ? 2 : 1"
            (click)="closeDialog?.(false)"
          >
            {{ options.button_cancel ?? 'Cancel' }}
          </button>
        }
        <button
          type="button"
          [class]="options.is_confirm && !options.confirm_blue_btn ? 'red' : 'blue'"
          [style.order]="options.suggests_cancel ? 1 : 2"
          (click)="closeDialog?.(true)"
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
export class CreditBuilderNoticeOv extends OverlayContent<CreditBuilderNotice, boolean> {}
