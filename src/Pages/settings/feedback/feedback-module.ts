/*
 * Sends a message, a complaint or a request to delete the account, for members and visitors alike.
 * An empty subject stands for the list of topics; picking one leads to the form, whose ticket
 * draft checks and sends what was typed. When the service asks for a captcha, _Refused shows it,
 * SubmitCaptcha stores the answer and sends again, and _Ticket uses that answer up. A successful
 * send sets form_submited.
 */
import { Component, computed, inject, signal } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { Fields } from '../../../../contract/calls.ts';
import type { Profile } from '../../../../contract/profile.ts';
import { API, type HttpFailure } from '../../../shared/api/api';
import { draft, type Messages } from '../../../shared/change/draft';
import { navigateTo } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { GetActivePlan } from '../../../shared/data/account-data';
import { textProblem } from '../../../shared/data/feedback-data';
import { orNothing } from '../../../shared/data/or-nothing';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { ngFocus } from '../../../shared/directives/focus';
import { formValue } from '../../../shared/forms/form-value';
import { pageParts } from '../../../shared/forms/page-parts';
import { Recaptcha } from '../../../shared/outside/recaptcha';
import { CurrentPage } from '../../../shared/page/current-page';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { askSignIn } from '../../../shared/reviews/reviews-data';
import { getSignOn, hasSession, isOnOwnAccount } from '../../../shared/session/user-session';
import { BlockedNotice } from '../../../shared/settings/blocked-notice';
import { isNativeApp } from '../../../shared/util/platform';
import { Validators } from '../../../shared/util/validators';
import { SettingsHead } from '../../../shared/settings/settings-head';

interface FeedbackData {
  /** null for visitors. */
  profile: Profile | null;
  /** A paid plan goes on when the account is deleted. */
  pays: boolean;
  /** True if the address asks for the complaint form. */
  complaint: boolean;
}

class SettFeedbackGuard extends RouteGuard<FeedbackData> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<FeedbackData> {
    const [profile, plan] = await Promise.all([
      hasSession() ? ProfileFetch(false, true) : null,
      orNothing(GetActivePlan()),
    ]);
    // A cancelled plan counts as not paying, since it won't go on. For complaint, the mere
    // presence of the parameter counts, so both ?complaint and ?complaint=0 preselect the topic.
    return { profile, pays: plan !== null && !plan.cancelled, complaint: 'complaint' in query };
  }
}

type Ticket = Fields<'POST /home/submit-feedback'>;

/**
 * Shown as a topic, compared with subject and sent as the ticket's subject, so a new wording also
 * changes what the service receives.
 */
const deletion = 'Delete My Account';

/** Asks for a topic and then for a message. One of the topics is closing the account. */
@Component({
  selector: 'settings-feedback',
  imports: [BlockedNotice, ngFocus, pageParts, Recaptcha, SettingsHead],
  templateUrl: 'feedback.html',
  styleUrl: 'feedback.scss',
})
export class SettingsFeedback extends VelmoraPage<FeedbackData> {
  protected override readonly _needs_session = false;

  protected readonly next = next;
  protected readonly heading = isNativeApp() ? 'Feedback & Support' : 'Account Support';
  protected readonly member = computed(() => this.data().profile !== null);
  /**
   * Visitors see seven of the eight topics: deletion also takes a loaded profile, the member's own
   * account and the user type 'User'.
   */
  protected readonly suggestOptions = computed(() =>
    [
      'Billing & Subscription',
      'Complaint',
      'Content',
      deletion,
      'Report a Bug',
      'Suggest an Improvement',
      'Quillfin Premium',
      'Other',
    ].filter((topic) => topic !== deletion || (this.member() && isOnOwnAccount() && getSignOn()?.userType === 'User')),
  );

  protected readonly subject = formValue<string>(() => (this.data().complaint ? 'Complaint' : ''));
  /** The account that the member is about to delete. */
  protected readonly account = computed(() => {
    const profile = this.data().profile;
    return profile ? `${profile.firstName} ${profile.lastName} (${profile.email})`.trim() : '';
  });
  protected readonly deleting = computed(() => this.subject() === deletion);
  protected readonly ticket = draft({
    start: () => ({ comment: '', email: '' }),
    // An empty string means no problem. The message may be blank when deleting, and the email is
    // checked only for visitors, because a member's isn't sent.
    check: ({ comment, email }) => ({
      comment: comment.trim() || this.deleting() ? '' : 'Please enter your message.',
      email: this.member() || Validators.email.test(email.trim()) ? '' : 'Enter an email such as name@example.com',
    }),
    send: (typed, once): Promise<object> => API.post('POST /home/submit-feedback', this._Ticket(typed), once),
    says: () => [this.deleting() ? 'your request' : 'your message', 'was sent'],
    refused: (refusal) => this._Refused(refusal),
  });
  protected readonly form_submited = signal(false);
  protected readonly needcaptcha = signal(false);
  protected readonly captcha_invalid = signal(false);
  protected readonly ip_block = signal(false);
  private _captcha = '';

  private readonly _page = inject(CurrentPage);

  /** An empty topic returns to the list of topics. */
  protected PickTopic(topic: string): void {
    // The topic stays fixed while a message is being sent, as _Ticket and the texts in says depend
    // on it.
    if (this.ticket.busy()) return;
    this.subject.set(topic);
    if (topic) return;
    this.ticket.reset();
    this.form_submited.set(false);
    this.needcaptcha.set(false);
  }

  /**
   * An arrow function keeps this bound when Back is handed on as a value. From the list of topics
   * it leaves the page; from a form it returns to the list, provided the typed text may be
   * discarded.
   */
  protected readonly Back = async (): Promise<void> => {
    if (!this.subject()) this._page.Back();
    else if (await this.ticket.mayDiscard()) this.PickTopic('');
  };

  protected BackToSettings(): void {
    navigateTo(this.member() ? '/settings/main' : '/settings');
  }

  protected async SubmitFeed(): Promise<void> {
    if (await this.ticket.send()) this.form_submited.set(true);
  }

  private _Ticket({ comment, email }: { comment: string; email: string }): Ticket {
    // The answer is taken out before the request goes off, so a repeated send can't reuse it,
    // whether the first one succeeds or not.
    const captcha = this._captcha;
    this._captcha = '';
    const supportId = LocalStorage.get('support_id');
    return {
      subject: this.subject(),
      comment: comment.trim(),
      // The service already knows the email address of members.
      ...(!this.member() && { email: email.trim() }),
      ...(supportId && { supportId }),
      ...(captcha && { captcha }),
    };
  }

  /**
   * Returns messages to show at the fields, {} when it doesn't know the refusal, or true when the
   * page reacts to it by itself. A redirect wins over a text problem, which wins over the message
   * codes.
   */
  private _Refused(failure: HttpFailure): Messages<{ comment: string }> | true {
    const { message, data } = failure;
    const { redirect } = data as { redirect?: string };
    const comment = textProblem(failure);
    if (redirect) askSignIn('review-login', redirect);
    else if (comment) return { comment };
    else if (message === 'captcha needed' || message === 'captcha invalid') {
      this.captcha_invalid.set(message === 'captcha invalid');
      this.needcaptcha.set(true);
    } else if (message === 'ip blocked') this.ip_block.set(true);
    else return {};
    return true;
  }

  /** A solved captcha is valid for one message, which is sent right away. */
  protected SubmitCaptcha(answer: string): void {
    this._captcha = answer;
    // Going back to false lets a second captcha refusal switch the signal to true again, which is
    // a change the template sees; setting true twice would not be one.
    this.needcaptcha.set(false);
    void this.SubmitFeed();
  }

  protected ExpiredCaptcha(): void {
    this._captcha = '';
  }
}

export const RoutePageModule = pageRoutes(SettingsFeedback, SettFeedbackGuard);
