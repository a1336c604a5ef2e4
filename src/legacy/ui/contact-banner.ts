/*
 * Works out from the profile whether the member can be reached, and offers the one repair that
 * fits. The profile is loaded once at the start and again after a repair or when the member
 * returns to the page, and `problem` follows from it. Each repair ends in `_LookAgain`, which
 * alone decides between keeping the banner, moving on to the next problem and saying thanks. In
 * the template `fixed` comes before `problem`, so the thanks replace the warning.
 */
import { Component, computed, type OnInit, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { Profile } from '../../../contract/profile.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { ProfileClear, ProfileFetch } from '../../shared/data/profile-data';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { hasSession } from '../../shared/session/user-session';
import { plain } from '../../shared/settings/plain';

/**
 * In milliseconds, as `setTimeout` takes it.
 */
const thanks_time = 5_000;

type Problem = { kind: 'email' | 'phone'; value: string } | null;

/** What keeps our alerts from the member: the sign-in address first, then the phone. */
export function contactProblem({ emails, invalidPhoneNumber, phoneNumber }: Profile): Problem {
  // Only the primary address matters: an unconfirmed second address is no problem.
  const unconfirmed = emails.find(({ primary, confirmed }) => primary && !confirmed);
  if (unconfirmed) return { kind: 'email', value: plain(unconfirmed.value) };
  // With an unconfirmed primary address and an invalid phone number, the first call returns the
  // email. Once that is confirmed, the next profile gives the phone.
  return invalidPhoneNumber ? { kind: 'phone', value: plain(phoneNumber) } : null;
}

/** Stands above every page until the member can be reached again, and then thanks them. */
@Component({
  selector: 'contact-banner',
  imports: [ngModalDialog, RouterLink],
  template: `
    @if (fixed()) {
      <p class="qf-banner" role="status">Thanks! We've updated your info.</p>
    } @else if (problem(); as problem) {
      <section class="qf-banner warn" aria-label="Contact information">
        @if (problem.kind === 'phone') {
          <span>You're Missing Urgent Credit Alerts.</span>
          <button class="qf-link" type="button" (click)="FixPhone(problem.value)">Fix It</button>
        } @else if (sent()) {
          <span role="status">We've sent an email to you. Please click on the link in the email to verify.</span>
        } @else {
          <span>Verify your email address ({{ problem.value }}) to ensure 24/7 credit monitoring.</span>
          <button
            class="qf-link"
            type="button"
            [class.loadactive]="sending()"
            [attr.aria-busy]="sending()"
            (click)="Resend(problem.value)"
          >
            Resend Verification
          </button>
          <a class="qf-link" routerLink="/settings/login">Edit Email</a>
        }
        @if (failed()) {
          <span class="qf-bad" role="alert">{{ failed() }}</span>
        }
      </section>
    }
    <modal-dialog />
  `,
  styles: `
    /* The page's own header leaves room for the status bar: here it would be a gap. */
    :host:has(.qf-banner) {
      position: relative;
      z-index: var(--qf-z-sticky);
      display: block;
      margin-bottom: calc(-1 * env(safe-area-inset-top));
      padding: calc(8px + env(safe-area-inset-top)) 16px 0;
    }
    .qf-banner {
      flex-wrap: wrap;
      gap: 4px 20px;
      margin: 0;
    }
    section > span {
      flex: 1 1 200px;
    }
  `,
  host: { '(document:visibilitychange)': '_Look()' },
})
export class ContactBanner implements OnInit {
  /**
   * Null until the profile has arrived, and also if there is no session or the first fetch failed.
   * The banner stays empty then.
   */
  private readonly _profile = signal<Profile | null>(null);
  protected readonly problem = computed(() => {
    const profile = this._profile();
    return profile && contactProblem(profile);
  });
  protected readonly fixed = signal(false);
  protected readonly sending = signal(false);
  /**
   * Stays true after one successful request, so the text about the sent email takes the place of
   * the button for as long as this banner lives.
   */
  protected readonly sent = signal(false);
  protected readonly failed = signal('');
  private readonly _modal = viewChild.required(ngModalDialog);

  async ngOnInit(): Promise<void> {
    // Without the profile there is nothing to say; the page speaks of its own failure.
    if (hasSession()) this._profile.set(await ProfileFetch().catch(() => null));
  }

  protected async Resend(Email: string): Promise<void> {
    // The button isn't disabled while it is busy, so a second click has to end here or it would
    // send another email.
    if (this.sending()) return;
    this.sending.set(true);
    this.failed.set('');
    try {
      const data = { action: 'resend-email-verify', Email } as const;
      const reply = await API.fetch({ data, encryptprops: ['Email'], events: false });
      // An error with the message "email confirmed" means that the address was verified in the
      // meantime. The banner is out of date then, so the profile is loaded again instead of
      // showing a failure.
      if (!reply.error) this.sent.set(true);
      else if (reply.message === 'email confirmed') await this._LookAgain();
      else this.failed.set("We couldn't send the email. Please try again later.");
    } catch (failure) {
      // Only failures of the request get a text in the banner. Anything else is thrown on, and
      // `finally` still ends the busy state.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.sending.set(false);
    }
  }

  protected async FixPhone(number: string): Promise<void> {
    // Loaded on the click, so members without a phone problem don't download the dialog's code.
    const { TwoStepsVerification } = await import('../../shared/settings/two-steps-verification');
    const phone = { number, code: '' };
    const result = await this._modal().Ask(TwoStepsVerification, { phone, noremove: true, type: 'settings' });
    // A dialog that ends without a result changes nothing, and the warning stays.
    if (result) await this._LookAgain();
  }

  /** The link is in a mail, so the member comes back from another app. */
  protected _Look(): void {
    // The event also fires when the page gets hidden, which is no reason to look. Without a
    // problem there is no request either, so switching between apps costs nothing for members who
    // can be reached.
    if (!document.hidden && this.problem()) void this._LookAgain();
  }

  private async _LookAgain(): Promise<void> {
    ProfileClear();
    const profile = await ProfileFetch().catch(() => null);
    // If the fetch fails, the earlier profile stays, and so does its warning: thanks appear only
    // after a profile has confirmed the repair.
    if (!profile) return;
    this._profile.set(profile);
    // Still the same problem, or the next one: after the email is confirmed, an invalid phone
    // number shows up here, without thanks in between.
    if (this.problem()) return;
    this.fixed.set(true);
    setTimeout(() => this.fixed.set(false), thanks_time);
  }
}
