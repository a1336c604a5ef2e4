import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { ngModalDialog } from '../../shared/overlay';
import { confirmPassword } from '../../shared/settings/confirm-password';
import { password_question } from '../../shared/session/password-question';
import { CommonErrorComponent } from './common-error';
import { Failures } from './failures';

/** The dialogs that don't belong to a page. */
@Component({
  selector: 'root-dialogs',
  imports: [ngModalDialog],
  template: '<modal-dialog #host /><modal-dialog #question />',
})
export class RootDialogs {
  private readonly _host = viewChild<ngModalDialog>('host');
  private readonly _question = viewChild<ngModalDialog>('question');
  private readonly _failures = inject(Failures);
  private readonly _first = computed(() => this._failures.open()[0]);

  constructor() {
    effect(() => {
      const [host, error] = [this._host(), this._first()];
      if (!host || !error) return;
      const closed = untracked(() => host.Ask(CommonErrorComponent, error, { withclose: !error.hideX }));
      void closed.then(() => this._failures.open.update((open) => open.slice(1)));
    });
    effect(() => {
      const [host, answer] = [this._question(), password_question()];
      if (host && answer) untracked(() => void this._AskPassword(host).then(answer));
    });
  }

  private async _AskPassword(host: ngModalDialog): Promise<boolean> {
    const { PasswordCheckDialog } = await import('../../Pages/settings/login/password-check-dialog');
    return Boolean(await host.Ask(PasswordCheckDialog, { save: confirmPassword }, { withclose: false }));
  }
}
