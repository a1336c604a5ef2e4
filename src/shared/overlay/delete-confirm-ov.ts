import { Component, computed } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from './overlay-content';

export interface Confirmation {
  title: string;
  content?: string;
  /** The texts of the buttons may contain markup. */
  deleteBtnText?: string;
  keepBtnText?: string;
  deleteBtnClass?: 'red' | 'blue' | 'grey-dark';
  keepBtnClass?: 'red' | 'blue' | 'grey-dark';
  /** The position of the confirming button: 1 is first. */
  deleteBtnOrder?: 1 | 2;
  /** Shows only a notice, with a single button. */
  hideDeleteBtn?: boolean;
}

/** Before a form that isn't saved is left. */
export const discardQuestion: Confirmation = {
  title: 'Discard your changes?',
  content: 'What you typed or chose here will be lost.',
  deleteBtnText: 'Discard',
  keepBtnText: 'Keep editing',
};

/** Asks a question with two answers. Returns true if the member confirms. */
@Component({
  selector: 'delete-confirm-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      @if (data().content; as content) {
        <p [cleanHTML]="content"></p>
      }
      <div class="qf-dialog-actions">
        @for (button of buttons(); track $index) {
          <button class="qf-button" type="button" [class]="button.look" (click)="closeDialog?.(button.answer)">
            <span [cleanHTML]="button.text"></span>
          </button>
        }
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
export class DeleteConfirmOv extends OverlayContent<Confirmation, boolean> {
  protected readonly buttons = computed(() => {
    const { deleteBtnText, deleteBtnClass, deleteBtnOrder, hideDeleteBtn, keepBtnText, keepBtnClass } = this.data();
    const keep = { answer: false, text: keepBtnText ?? 'Cancel', look: keepBtnClass ?? 'blue' };
    const confirm = { answer: true, text: deleteBtnText ?? 'Delete', look: deleteBtnClass ?? 'red' };
    if (hideDeleteBtn) return [keep];
    return deleteBtnOrder === 1 ? [confirm, keep] : [keep, confirm];
  });
}
