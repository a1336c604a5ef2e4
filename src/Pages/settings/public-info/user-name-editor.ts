import { Component, computed, effect, input, output, signal, untracked } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { API, HttpFailure } from '../../../shared/api/api';
import { Busy } from '../../../shared/directives/busy';
import { ngFocus } from '../../../shared/directives/focus';
import { TextField } from '../../../shared/forms/text-field';
import { messageForm } from '../../../shared/settings/message-form';
import { userNameProblem } from '../../../shared/settings/texts';

/** Changes the user name. The service first checks that it isn't taken. */
@Component({
  selector: 'user-name-editor',
  imports: [Busy, FormField, ngFocus, TextField],
  template: `
    @if (edit_username()) {
      <form novalidate (submit)="$event.preventDefault(); checkUserName()">
        <qf-text-field label="User name" autocomplete="username" [formField]="form.fields.username" />
        <div class="actions">
          @if (!refused()) {
            <button class="qf-button quiet" type="button" (click)="cancelPending()">Cancel</button>
          }
          <button class="qf-button tonal" type="submit" [busy]="checkingUsr()">Use Name</button>
        </div>
      </form>
    } @else {
      <div class="name">
        <div>
          <div class="qf-support qf-muted">User name</div>
          <div class="qf-name">{{ username() }}</div>
        </div>
        <button
          class="qf-link"
          type="button"
          aria-label="Change user name"
          [focus-when]="was_open()"
          (click)="editPending()"
        >
          Change
        </button>
      </div>
    }
  `,
  styleUrl: 'user-name-editor.scss',
  host: { class: 'qf-card' },
})
export class UserNameEditor {
  readonly username = input.required<string>();
  /** The service has refused this name. */
  readonly refused = input(false);
  readonly usernameChange = output<string>();

  protected readonly edit_username = signal(false);
  protected readonly was_open = signal(false);
  protected readonly checkingUsr = signal(false);
  protected readonly form = messageForm({ username: '' });
  protected readonly pending = computed(() => this.form.input().username.trim());

  constructor() {
    effect(() => {
      if (this.refused()) untracked(() => this._Reopen());
    });
  }

  private _Reopen(): void {
    this.editPending();
    this.form.tell({ username: 'Please choose another name.' });
  }

  protected editPending(): void {
    this.form.input.set({ username: this.username() });
    this.edit_username.set(true);
    setTimeout(() => this.form.fields.username().focusBoundControl());
  }

  protected cancelPending(returns_focus = true): void {
    this.was_open.set(returns_focus);
    this.edit_username.set(false);
  }

  protected async checkUserName(): Promise<void> {
    const UserName = this.pending();
    if (this.checkingUsr()) return;
    if (UserName === this.username() && !this.refused()) return this.cancelPending();
    this.form.tell({});
    this.checkingUsr.set(true);
    try {
      const answer = await API.fetch({ data: { action: 'user-name-check', UserName }, events: false });
      if (answer.error) return void this.form.refuse({ username: userNameProblem(answer.message) });
      this.usernameChange.emit(UserName);
      this.cancelPending(this.form.mayMoveFocus());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.form.refuse({ username: failure.message });
    } finally {
      this.checkingUsr.set(false);
    }
  }
}
