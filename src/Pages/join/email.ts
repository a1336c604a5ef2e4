/*
 * Collects an email address for two flows. In a sign-up, the address and the agreement go to the
 * service through the inherited Submit. In an email change, this screen sends no request of its
 * own: it passes the address and the phone verification token to the emailverify screen in the
 * navigation state.
 */
import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { Agreement, missingAgreement } from '../../shared/join/agreement';
import { JoinPage, visitorScreen } from './join-page';
import { JoinScreen } from './join-screen';

/** Asks for an email address: that of a new member, or the new one of a member who has verified their phone. */
@Component({
  selector: 'email-page',
  imports: [Agreement, JoinScreen, pageParts],
  template: `
    <join-screen
      [page]="this"
      [heading]="emailFlow ? 'Your new email' : 'Your email'"
      sub="We'll send you a code to make sure it's yours."
    >
      <qf-text-field label="Email" type="email" autocomplete="email" [formField]="fields.email" />
      @if (!emailFlow) {
        <join-agreement [formField]="fields.agree" />
      }
    </join-screen>
  `,
})
export class EmailPage extends JoinPage<'signup', { email: string; agree: boolean }> {
  protected override action = 'signup' as const;
  /**
   * The path counts as well as the state. The pattern needs at least one more character after
   * "email", so /join/email is a sign-up, while /join/emailchange and /join/add-email are a change
   * of address.
   */
  protected readonly emailFlow = Boolean(this.state['emailFlow']) || /email\w+|add-email/.test(location.pathname);

  constructor() {
    super({ email: '', agree: false });
  }

  protected override _ValidateInputs(): void {
    const { email, agree } = this.input();
    if (!email.trim()) this._SetError('email', 'Enter your email');
    else if (!this.regex.email.test(email.trim())) this._SetError('email', 'Enter an email such as name@example.com');
    // The template hides the agreement in the email flow, so requiring it there would block the
    // member with an error they can't resolve.
    if (!agree && !this.emailFlow) this._SetError('agree', missingAgreement);
  }

  protected override _GetParams() {
    const { email, agree } = this.input();
    return { email: email.trim(), agree, ...this._Origin() };
  }

  override async Submit(): Promise<void> {
    if (!this.emailFlow) return super.Submit();
    // This branch doesn't reach the inherited Submit, so it has to ask for permission itself
    // before it moves on.
    if (!this._AllowSubmit()) return;
    const { phoneVerificationToken, lgdata, next } = this.state;
    const email = this.input().email.trim();
    // With resend set, the next screen sends the code as it opens. It also reads the token for its
    // own request and lgdata for the way back to this screen.
    const state = { email, emailFlow: true, resend: true, phoneVerificationToken, lgdata, next };
    await this._NextScreen('emailverify', { state });
  }
}

/** A member can only enter a new address after verifying their phone on the screens before. */
export const RoutePageModule = visitorScreen(
  EmailPage,
  (state, url) => Boolean(state['emailFlow']) || !/emailchange|add-email/.test(url),
  '/join/lostpass',
);
