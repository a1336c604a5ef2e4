/*
 * Lets a visitor join with an email address and the agreement, without leaving the landing page
 * first. A valid submission runs EmailSignUp, which holds the busy state and turns failed requests
 * into text, while _EmailSignUpCommon sends the request and picks the outcome. Success leads to
 * the next step of joining, an address in use shows a message here, and other refusals go on to
 * the full form through _Leave, which takes along what is known so far.
 */
import { Component, input, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { API, HttpFailure } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { emailRule } from '../../../shared/forms/email-rule';
import { pageParts } from '../../../shared/forms/page-parts';
import { AppData, type JoinData } from '../../../shared/http/app-data';
import { Agreement, agreementRule } from '../../../shared/join/agreement';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { withQuery } from '../../../shared/pixels/pixel';

/** The first step of joining, right on the landing page. */
@Component({
  selector: 'landing-sign-up',
  imports: [AdPixelViewDirective, Agreement, pageParts],
  template: `
    <form [formRoot]="signup_form">
      <qf-text-field label="Email" type="email" autocomplete="email" [formField]="signup_form.userEmail" />
      <join-agreement [formField]="signup_form.agree" />
      @if (in_use()) {
        <p class="qf-message bad" role="alert">
          <span>
            Email already in use, Please
            <button class="qf-link plain" type="button" (click)="Login()">click here</button>
            to log in to your existing account or register with a different email address
          </span>
        </p>
      }
      @if (problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <button class="qf-button" ad-pixel ad-type="upgrade" adview-section="premium-email" [busy]="submitting()">
        Sign Up
      </button>
    </form>
    <p class="other">
      Already have an account? <button class="qf-link plain" type="button" (click)="Login()">Login</button>
    </p>
  `,
  styles: `
    p {
      margin: 0;
    }
    .other {
      margin-top: var(--qf-3);
      text-align: center;
    }
  `,
})
export class LandingSignUp {
  /** Where the new member came from, for the next steps. */
  readonly origin = input.required<JoinData & { plantype: string }>();

  /**
   * EmailSignUp alone sets this, as both the busy state of the button and the lock against a
   * second submission.
   */
  protected readonly submitting = signal(false);
  protected readonly in_use = signal(false);
  protected readonly problem = signal('');
  /**
   * The form keeps no copy of its own but writes into this signal, so _Leave can read an address
   * that hasn't been submitted.
   */
  protected readonly input = signal({ userEmail: '', agree: false });
  protected readonly signup_form = form(
    this.input,
    ({ userEmail, agree }) => (emailRule(userEmail), agreementRule(agree)),
    {
      submission: {
        action: () => this.EmailSignUp(),
        // Only the first error gets the focus, even if both the address and the agreement are
        // invalid.
        onInvalid: (all) => all().errorSummary()[0]?.fieldTree().focusBoundControl(),
      },
    },
  );

  private readonly _ad = viewChild.required(AdPixelViewDirective);

  protected Login(): void {
    this._Leave('/join/login');
  }

  private _Leave(path: string): void {
    const { userEmail } = this.input();
    const { plantype, redirect } = this.origin();
    // An empty field leaves an address stored earlier as it was.
    if (userEmail) LocalStorage.set('esr', userEmail.trim());
    navigateTo(withQuery(path, { plantype, upgview_id: this._ad().viewId, redirect_to: redirect }));
  }

  private async EmailSignUp(): Promise<void> {
    // The flag is set before the first await, so a second submission during the request ends here.
    if (this.submitting()) return;
    this.submitting.set(true);
    this.in_use.set(false);
    this.problem.set('');
    // Not awaited, so the request doesn't wait for the pixel.
    void this._ad().TriggerClickPixel({ should_return: true });
    try {
      await this._EmailSignUpCommon(this.input().userEmail.trim());
    } catch (failure) {
      // Failed requests become a message above the button; other exceptions are thrown on, after
      // finally has released the button.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.submitting.set(false);
    }
  }

  private async _EmailSignUpCommon(email: string): Promise<void> {
    const { plantype, from } = this.origin();
    const answer = await API.fetch({
      data: { action: 'signup', email, agree: this.input().agree, from, planType: plantype },
      needs_session: false,
      skip_access_token: true,
      encryptprops: ['email'],
      events: false,
    });
    if (!answer.error) {
      // Stored before navigating, so that the next page can find it. The view and the address come
      // after the spread and win over fields of the same name in origin.
      AppData.group('join-data', { ...this.origin(), upgview_id: this._ad().viewId, signup_em: email });
      // A field in the answer's data replaces the typed email if it has the same name, but
      // transition comes last and stays 'fwd'.
      const state = { email, ...answer.data, transition: 'fwd' };
      navigateTo(`/join/${answer.next ?? 'emailverify'}`, { state });
    } else if (answer.errors?.some(({ message }) => message.includes('in use'))) this.in_use.set(true);
    // For everything else, the full form on the page for joining has the right messages.
    else this._Leave('/join');
  }
}
