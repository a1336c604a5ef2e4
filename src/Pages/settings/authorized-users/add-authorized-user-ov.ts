import { Component, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { premiumFeatures } from '../../../shared/plans/plan-features';
import { TextField } from '../../../shared/forms/text-field';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { OverlayContent } from '../../../shared/overlay';
import { messageForm } from '../../../shared/settings/message-form';
import { Validators } from '../../../shared/util/validators';
import { access, ownerOnly, shareCalls } from '../shares';

export interface AddUserData {
  /** The account already has the maximum of five users. */
  at_limit: boolean;
  /** The member's plan includes account sharing. */
  allowed: boolean;
  /** The monthly price of Premium; "$" if it isn't known. */
  price: string;
}

export type AddUserResult = { action: 'added'; share: ShareRecord; message: string } | { action: 'upgrade' };

/** Other refusals come with a text that can be shown as it is. */
const reasons: Record<string, string> = {
  'too-many-users': 'You already have five authorized users on your account, which is the maximum allowed.',
  'too-many-emails': "You've been sending quite a few invites lately. Please try again in a few days.",
};

@Component({
  selector: 'add-authorized-user-ov',
  imports: [Busy, FormField, RadioGroup, TextField],
  templateUrl: 'add-authorized-user-ov.html',
  styleUrl: 'overlays.scss',
})
export class AddAuthorizedUserOv extends OverlayContent<AddUserData, AddUserResult> {
  protected readonly features = premiumFeatures;
  protected readonly show_features = signal(false);
  protected readonly form = messageForm({ name: '', email: '' });
  protected readonly access = access;
  protected readonly owner_only = ownerOnly;
  protected readonly edit = signal(false);
  protected readonly invitation = change({
    send: shareCalls.AddShare,
    says: ({ name }) => [`the invitation for ${name}`, 'was sent'],
    reason: ({ data, message }) => {
      const { displayMessage } = data as { displayMessage?: string };
      return reasons[message] ?? displayMessage ?? message;
    },
  });

  protected async Add(): Promise<void> {
    const { name, email } = this.form.input();
    const wrong = this.form.tell({
      name: name.trim() ? '' : 'Please enter a name.',
      email: Validators.email.test(email.trim()) ? '' : 'Enter an email such as name@example.com',
    });
    if (wrong) return;
    const answer = await this.invitation.run({ name: name.trim(), email: email.trim(), edit: this.edit() });
    if (answer) this.closeDialog?.({ action: 'added', ...answer });
  }
}
