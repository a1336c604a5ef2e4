import { Component } from '@angular/core';
import { CleanHTML } from '../directives/clean-html';
import { OverlayContent } from './overlay-content';

export interface Confirmation {
  title: string;
  content?: string;
  /** The texts of the buttons may hold markup. */
  deleteBtnText?: string;
  keepBtnText?: string;
  deleteBtnClass?: 'red' | 'blue' | 'grey-dark';
  keepBtnClass?: 'red' | 'blue' | 'grey-dark';
  /** Where the confirming button stands: 1 is first. */
  deleteBtnOrder?: 1 | 2;
  /** Only a notice, with one button. */
  hideDeleteBtn?: boolean;
}

/** A question with two answers. True for the one that confirms. */
@Component({
  selector: 'delete-confirm-ov',
  imports: [CleanHTML],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      @if (data().content; as content) {
        <p [cleanHTML]="content"></p>
      }
      <div class="qf-dialog-actions">
        @if (!data().hideDeleteBtn) {
          <button
            type="button"
            [class]="data().deleteBtnClass ?? 'red'"
            [style.order]="data().deleteBtnOrder ?? 2"
            [cleanHTML]="data().deleteBtnText ?? 'Delete'"
            (click)="closeDialog?.(true)"
          ></button>
        }
        <button
          type="button"
          [class]="data().keepBtnClass ?? 'blue'"
          [style.order]="data().deleteBtnOrder === 1 ? 2 : 1"
          [cleanHTML]="data().keepBtnText ?? 'Cancel'"
          (click)="closeDialog?.(false)"
        ></button>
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
export class DeleteConfirmOv extends OverlayContent<Confirmation, boolean> {}
