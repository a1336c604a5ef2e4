import { Component, computed, DestroyRef, inject, linkedSignal, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import type { Profile } from '../../../contract/profile.ts';
import type { Notice, OffersNotice } from '../../../contract/session.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { ProfileFetch } from '../../shared/data/profile-data';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { getSignOn } from '../../shared/session/user-session';
import { decrypted } from '../../shared/settings/decrypted';
import { OffersBanner } from './offers-banner';

const about_offers: OffersNotice[] = ['expenses', 'income', 'car-insurance'];

/** Is shown above every page until the member has done what it asks for. Then it thanks them until they go on. */
@Component({
  selector: 'top-banner',
  imports: [OffersBanner, pageParts],
  templateUrl: 'top-banner.html',
  styleUrl: 'top-banner.scss',
  host: { '(document:visibilitychange)': '_Look()' },
})
export class TopBanner {
  protected readonly caret = caret;
  protected readonly notice = computed(() => getSignOn()?.notice ?? null);
  /** The link to the insurance score stays on the page to which it leads. There is nothing to thank for. */
  protected readonly about_offers = linkedSignal<Notice | null, OffersNotice | undefined>({
    source: this.notice,
    computation: (notice, before) =>
      notice === null && before?.value === 'car-insurance'
        ? 'car-insurance'
        : about_offers.find((about) => about === notice),
  });
  protected readonly _profile = signal<Profile | null>(null);
  protected readonly email = computed(() => {
    const { emails = [] } = this._profile() ?? {};
    return emails.find(({ primary }) => primary) ?? null;
  });
  protected readonly address = computed(() => decrypted(this.email()?.value ?? ''));

  /** On a phone there is room for a few words, and a tap shows the rest. */
  protected readonly isExpanded = signal(false);
  protected readonly inprogress = signal(false);
  /** The address to which the link was sent. */
  private readonly _sent_to = signal('');
  protected readonly finalStep = computed(() => this._sent_to() !== '' && this._sent_to() === this.address());
  protected readonly problem = signal('');
  private readonly _dialog = dialogHost();

  constructor() {
    void this._Load();
    // The member may also have dealt with the notice on a page, so every new page loads the profile again.
    const pages = events.subscribe('$page:vlm:pageload', () => this.notice() && void this._Load());
    inject(DestroyRef).onDestroy(() => pages.unsubscribe());
  }

  protected async Resend(): Promise<void> {
    await this._Try(async () => {
      const Email = this.address();
      const data = { action: 'resend-email-verify', Email } as const;
      const reply = await API.fetch({ data, encryptprops: ['Email'], events: false });
      if (!reply.error) this._sent_to.set(Email);
      else if (reply.message === 'email confirmed') await this._Load(true);
      else this.problem.set("We couldn't send the email. Please try again later.");
    });
  }

  protected async EditEmail(): Promise<void> {
    await this._Try(async () => {
      const { emails } = await ProfileFetch();
      this._profile.update((profile) => profile && { ...profile, emails });
      const emailObject = this.email();
      if (!emailObject) return;
      const before = this.address();
      const userEmails = emails.map((email) => ({ ...email, value: decrypted(email.value) }));
      const { EmailSetup } = await import('../../shared/settings/email-setup');
      await this._dialog.Ask(EmailSetup, { type: 'edit', email: before, emailObject, userEmails });
      await this._Load(true);
      // The member changed the address, and a link was sent to the new one.
      if (this.notice() === 'email' && this.address() !== before) this._sent_to.set(this.address());
    });
  }

  protected async FixPhone(): Promise<void> {
    await this._Try(async () => {
      const phone = { number: decrypted((await ProfileFetch()).phoneNumber), code: '' };
      const { TwoStepsVerification } = await import('../../shared/settings/two-steps-verification');
      if (await this._dialog.Ask(TwoStepsVerification, { phone, invalid: true, noremove: true, type: 'settings' }))
        await this._Load(true);
    });
  }

  /** The member opens the link in another app, so the profile is loaded again when they come back from there. */
  protected _Look(): void {
    if (!document.hidden && this.notice()) void this._Load(true);
  }

  /** If this fails, the profile that is already known stays. */
  protected async _Load(force = false): Promise<void> {
    const profile = await ProfileFetch(force).catch(() => null);
    if (!profile) return;
    this._profile.set(profile);
  }

  private async _Try(what: () => Promise<void>): Promise<void> {
    if (this.inprogress()) return;
    this.inprogress.set(true);
    this.problem.set('');
    try {
      await what();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.inprogress.set(false);
    }
  }
}
