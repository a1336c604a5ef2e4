import { Component, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { HttpFailure } from '../../../shared/api/api';
import { featureList } from '../../../shared/plans/plan-features';
import { TextField } from '../../../shared/forms/text-field';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { OverlayContent } from '../../../shared/overlay';
import { messageForm } from '../../../shared/settings/message-form';
import { Validators } from '../../../shared/util/validators';
import { access, shareCalls } from '../shares';

export interface AddUserData {
  /** The account already has the maximum of five users. */
  at_limit: boolean;
  /** The member's plan includes account sharing. */
  allowed: boolean;
  /** The monthly price of Premium; "$" if it isn't known. */
  price: string;
}

export type AddUserResult =
  | { action: 'added'; share: ShareRecord; message: string }
  | { action: 'too-many-emails' }
  | { action: 'already-invited'; message: string }
  | { action: 'api-error'; title?: string; message: string }
  | { action: 'upgrade' };

@Component({
  selector: 'add-authorized-user-ov',
  imports: [MatButton, RadioGroup, TextField],
  templateUrl: 'add-authorized-user-ov.html',
  styleUrl: 'overlays.scss',
})
export class AddAuthorizedUserOv extends OverlayContent<AddUserData, AddUserResult> {
  protected readonly features = featureList;
  protected readonly show_features = signal(false);
  protected readonly form = messageForm({ name: '', email: '' });
  protected readonly access = access;
  protected readonly edit = signal(false);
  protected readonly saving = signal(false);
  protected readonly too_many = signal(false);
  protected readonly problem = signal('');
  /**
   * The id of the last invitation. After a lost answer, the same input is sent with the same id, so that nobody is
   * invited twice.
   */
  private _request = { text: '', id: '' };

  protected async Add(): Promise<void> {
    const { name, email } = this.form.input();
    const wrong = this.form.tell({
      name: name.trim() ? '' : 'Please enter a name.',
      email: Validators.email.test(email.trim()) ? '' : 'Enter an email such as name@example.com',
    });
    if (this.saving() || wrong) return;
    this.saving.set(true);
    this.problem.set('');
    const data = { name: name.trim(), email: email.trim(), edit: this.edit() };
    const text = JSON.stringify(data);
    if (text !== this._request.text) this._request = { text, id: crypto.randomUUID() };
    try {
      const reply = await shareCalls.AddShare({ ...data, requestId: this._request.id });
      if (!reply.error) this.closeDialog?.({ action: 'added', ...reply });
      else this._Refused(reply.message ?? 'Unknown error', reply.displayMessage);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }

  private _Refused(code: string, message = code): void {
    if (code === 'too-many-users') this.too_many.set(true);
    else if (code === 'too-many-emails') this.closeDialog?.({ action: code });
    else if (code === 'already-invited') this.closeDialog?.({ action: code, message });
    else this.closeDialog?.({ action: 'api-error', message });
  }
}
