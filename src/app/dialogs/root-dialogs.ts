/*
 * Opens the dialogs for errors and for password questions, each kind through a host of its own.
 * One effect shows the first error in the shared list and removes it when its dialog closes, which
 * brings up the next. The other waits for a password question and hands it the outcome.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { confirmPassword } from '../../shared/settings/confirm-password';
import { password_question } from '../../shared/session/password-question';
import { CommonErrorComponent } from './common-error';
import { Failures } from './failures';

/** The dialogs that don't belong to a page. */
@Component({ selector: 'root-dialogs', template: '' })
export class RootDialogs {
  private readonly _dialog = dialogHost();
  private readonly _question = dialogHost();
  private readonly _failures = inject(Failures);
  /**
   * A second error joins the end of the list and leaves this value unchanged, so the open dialog
   * isn't asked for again.
   */
  private readonly _first = computed(() => this._failures.open()[0]);

  constructor() {
    effect(() => {
      const error = this._first();
      if (!error) return;
      // Signals read while the dialog opens must not become triggers of this effect.
      const closed = untracked(() => this._dialog.Ask(CommonErrorComponent, error, { withclose: !error.hideX }));
      void closed.then(() => this._failures.open.update((open) => open.slice(1)));
    });
    effect(() => {
      const answer = password_question();
      if (answer) untracked(() => void this._AskPassword().then(answer));
    });
  }

  private async _AskPassword(): Promise<boolean> {
    const { PasswordCheckDialog } = await import('../../Pages/settings/login/password-check-dialog');
    // Closing without a result counts as false.
    return Boolean(await this._question.Ask(PasswordCheckDialog, { save: confirmPassword }, { withclose: false }));
  }
}
