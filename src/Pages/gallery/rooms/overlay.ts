/*
 * Opens the app's overlays from buttons: a confirmation, the same dialog as a notice, an error
 * toast and a short message. The dialog is awaited and its answer printed. The error toast follows
 * a signal, and the message is a direct call to the injected service.
 */
import { Component, inject, signal } from '@angular/core';
import { DeleteConfirmOv, dialogHost, ngErrorToast } from '../../../shared/overlay';
import { Toast } from '../../../shared/overlay/toast';
import type { GalleryEntry } from '../gallery-entry';

@Component({
  imports: [ngErrorToast],
  template: `
    <button class="qf-button blue-brds" type="button" (click)="Ask(false)">A question</button>
    <button class="qf-button grey-brds" type="button" (click)="Ask(true)">A notice</button>
    <button class="qf-button grey-brds" type="button" (click)="failed.set(!failed())">A failure</button>
    <button class="qf-button grey-brds" type="button" (click)="toast.Show('Copied')">A message</button>
    <p role="status">{{ answer() }}</p>
    <error-toast [show]="failed()" />
  `,
  styles: `
    button {
      margin: 0 8px 8px 0;
    }
  `,
})
class Dialogs {
  protected readonly answer = signal('');
  /**
   * The button flips this, so a second click takes the failure away again.
   */
  protected readonly failed = signal(false);
  protected readonly toast = inject(Toast);
  private readonly _dialog = dialogHost();

  /**
   * One dialog serves both buttons. With true, the delete button is hidden and the remaining one
   * reads "Got it" instead of "Keep it", as there is nothing left to decide.
   */
  protected async Ask(hideDeleteBtn: boolean): Promise<void> {
    const answer = await this._dialog.Ask(DeleteConfirmOv, {
      title: 'Are you sure you want to delete this goal?',
      content: 'Its <b>$1,200</b> go back to your budget.',
      deleteBtnText: 'Delete goal',
      keepBtnText: hideDeleteBtn ? 'Got it' : 'Keep it',
      hideDeleteBtn,
    });
    this.answer.set(`Answer: ${answer}`);
  }
}

export const entries: GalleryEntry[] = [{ name: 'Dialogs', component: Dialogs }];
