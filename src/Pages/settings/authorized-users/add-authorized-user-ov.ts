/*
 * Collects a name, an email and the kind of access for a new authorized user, and sends the
 * invitation. `invitation` holds the typed values, checks them, and turns a refusal into a text
 * for the member. `Add` closes the dialog with the service's answer, from which the opener updates
 * its list.
 */
import { Component, signal } from '@angular/core';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { premiumFeatures } from '../../../shared/plans/plan-features';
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
  imports: [pageParts],
  templateUrl: 'add-authorized-user-ov.html',
  styleUrl: 'overlays.scss',
})
export class AddAuthorizedUserOv extends OverlayContent<AddUserData, AddUserResult> {
  protected readonly features = premiumFeatures;
  protected readonly show_features = signal(false);
  protected readonly access = access;
  protected readonly owner_only = ownerOnly;
  protected readonly invitation = draft({
    // New users start without the right to edit.
    start: () => ({ name: '', email: '', edit: false }),
    // An empty string means that the field is fine. Values are checked trimmed, so a name of three
    // spaces still asks for a name.
    check: ({ name, email }) => ({
      name: name.trim() ? '' : 'Please enter a name.',
      email: Validators.email.test(email.trim()) ? '' : 'Enter an email such as name@example.com',
    }),
    // The draft keeps the text as it was typed, so it is trimmed again for sending.
    send: ({ name, email, edit }, once) => shareCalls.AddShare({ name: name.trim(), email: email.trim(), edit }, once),
    says: ({ name }) => [`the invitation for ${name.trim()}`, 'was sent'],
    reason: ({ data, message }) => {
      const { displayMessage } = data as { displayMessage?: string };
      // The fixed texts come first, then the service's own text, then the bare message:
      // 'too-many-users' gives the sentence above even if a `displayMessage` came with it.
      return reasons[message] ?? displayMessage ?? message;
    },
  });

  protected async Add(): Promise<void> {
    const answer = await this.invitation.send();
    // Without an answer the dialog stays open and keeps the input.
    if (answer) this.closeDialog?.({ action: 'added', ...answer });
  }
}
