import { Component, type OnInit, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { API } from '../api/api';
import { change } from '../change/change';
import { ajaxUrl } from '../core/addresses';
import { Busy } from '../directives/busy';
import { ngFocus } from '../directives/focus';
import { Plume } from '../display/plume';
import { TextField } from '../forms/text-field';
import { OverlayContent } from '../overlay/overlay-content';
import { askSignIn } from '../reviews/reviews-data';
import { hasSession } from '../session/user-session';
import { messageForm } from '../settings/message-form';
import { Validators } from '../util/validators';

interface ProfileMessage {
  id: string;
  message: string;
  /** Only visitors enter their name and email address. */
  name?: string;
  email?: string;
}

interface Recipient {
  id: string;
  name: string;
  /** The start of the message, which the sender can change. */
  message?: string;
}

/** Sends a message to the owner of a profile. Our staff read it before they pass it on. */
@Component({
  selector: 'send-message-popup',
  imports: [Busy, FormField, ngFocus, Plume, TextField],
  template: `
    <div class="qf-dialog">
      @if (sent()) {
        <div class="qf-state">
          <qf-plume kind="whole" />
          <h2 focus-when="true">Thank You</h2>
          <p>Your message will get delivered once approved by our moderators</p>
          <button class="qf-button" type="button" (click)="closePopup()">Close</button>
        </div>
      } @else {
        <h2>Message to {{ data().name }}</h2>
        <form novalidate (submit)="$event.preventDefault(); Send()">
          @if (!is_member) {
            <qf-text-field label="Your name" autocomplete="name" [formField]="form.fields.name" />
            <qf-text-field label="Your email" type="email" autocomplete="email" [formField]="form.fields.email" />
          }
          <qf-text-field label="Your message" [rows]="5" [formField]="form.fields.message" />
          @if (message.problem(); as text) {
            <p class="qf-message bad" role="alert">{{ text }}</p>
          }
          <button class="qf-button" [busy]="message.busy()">Send Message</button>
        </form>
      }
    </div>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
      margin-top: 20px;
    }
    .qf-message {
      margin: 0;
    }
  `,
})
export class ngSendMessagePopup extends OverlayContent<Recipient> implements OnInit {
  /** The same until the message is sent: if the session ends meanwhile, the member signs in again. */
  protected readonly is_member = hasSession();
  protected readonly form = messageForm({ name: '', email: '', message: '' });
  protected readonly sent = signal(false);
  protected readonly message = change({
    send: (data: ProfileMessage, once) =>
      API.fetch({ url: ajaxUrl(), data: { action: 'Profile.SendMessage', ...data }, needs_session: false, ...once }),
    says: () => [`your message to ${this.data().name}`, 'was sent'],
    refused: ({ data }) => {
      const { redirect } = data as { redirect?: string };
      if (redirect) askSignIn('review-login', redirect);
      return Boolean(redirect);
    },
  });

  ngOnInit(): void {
    const { message = '' } = this.data();
    this.form.input.update((input) => ({ ...input, message }));
  }

  protected closePopup(): void {
    this.closeDialog?.();
  }

  protected async Send(): Promise<void> {
    const { name, email, message } = this.form.input();
    const visitor = !this.is_member;
    const wrong = this.form.tell({
      name: visitor && !name.trim() ? 'Please enter your name.' : '',
      email: visitor && !Validators.email.test(email.trim()) ? 'Enter an email such as name@example.com' : '',
      message: message.trim() ? '' : 'Please write your message.',
    });
    if (wrong) return;
    const data = { id: this.data().id, message, ...(visitor && { name: name.trim(), email: email.trim() }) };
    if (await this.message.run(data)) this.sent.set(true);
  }
}
