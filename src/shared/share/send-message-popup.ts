/*
 * Lets a member or a visitor write to the owner of a profile. Whether there is a session is read
 * once, into `is_member`, and that decides in step which fields the template shows, what `check`
 * demands and what `send` includes. `Send()` switches to the thank-you view after a success. A
 * refusal that carries a redirect leads to signing in instead.
 */
import { Component, signal } from '@angular/core';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { ajaxUrl } from '../core/addresses';
import { ngFocus } from '../directives/focus';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { askSignIn } from '../reviews/reviews-data';
import { hasSession } from '../session/user-session';
import { Validators } from '../util/validators';

/**
 * `id` addresses the message in the request, whereas `name` appears just in the heading and in the
 * result text.
 */
interface Recipient {
  id: string;
  name: string;
  /** The start of the message, which the sender can change. */
  message?: string;
}

/** Sends a message to the owner of a profile. Our staff read it before they pass it on. */
@Component({
  selector: 'send-message-popup',
  imports: [ngFocus, pageParts],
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
        <form [formRoot]="message.fields" (submit)="Send()">
          @if (!is_member) {
            <qf-text-field label="Your name" autocomplete="name" [formField]="message.fields.name" />
            <qf-text-field label="Your email" type="email" autocomplete="email" [formField]="message.fields.email" />
          }
          <qf-text-field label="Your message" [rows]="5" [formField]="message.fields.message" />
          @if (message.problem(); as text) {
            <field-message role="alert" [text]="text" />
          }
          <button class="qf-button" [busy]="message.busy()">Send Message</button>
        </form>
      }
    </div>
  `,
  styles: `
    form {
      margin-top: 20px;
    }
    .qf-message {
      margin: 0;
    }
  `,
})
export class ngSendMessagePopup extends OverlayContent<Recipient> {
  /** The same until the message is sent: if the session ends meanwhile, the member signs in again. */
  protected readonly is_member = hasSession();
  protected readonly sent = signal(false);
  protected readonly message = draft({
    start: () => ({ name: '', email: '', message: this.data().message ?? '' }),
    // Members never see the name and email fields, so these must pass while blank; otherwise a
    // problem in a hidden field would block the form. The message is required from everyone, and
    // spaces alone don't count.
    check: ({ name, email, message }) => ({
      name: this.is_member || name.trim() ? '' : 'Please enter your name.',
      email: this.is_member || Validators.email.test(email.trim()) ? '' : 'Enter an email such as name@example.com',
      message: message.trim() ? '' : 'Please write your message.',
    }),
    send: ({ name, email, message }, once): Promise<object> => {
      // For a member this is false, and spreading false adds nothing, so the request has no `name`
      // or `email` keys at all. For a visitor both are added without outer spaces. The message
      // itself goes out as typed.
      const visitor = !this.is_member && { name: name.trim(), email: email.trim() };
      const data = { action: 'Profile.SendMessage', id: this.data().id, message, ...visitor } as const;
      return API.fetch({ url: ajaxUrl(), data, needs_session: false, ...once });
    },
    says: () => [`your message to ${this.data().name}`, 'was sent'],
    // With a `redirect`, the sign-in prompt takes over and true is returned. Without one, the
    // empty object names no field, so no message is tied to the name, email or text.
    refused: ({ data }) => {
      const { redirect } = data as { redirect?: string };
      if (redirect) askSignIn('review-login', redirect);
      return redirect ? true : {};
    },
  });

  protected closePopup(): void {
    this.closeDialog?.();
  }

  /**
   * `sent` removes the form from the page, so it is set after a success alone. After a failure the
   * written message is still there to send again.
   */
  protected async Send(): Promise<void> {
    if (await this.message.send()) this.sent.set(true);
  }
}
