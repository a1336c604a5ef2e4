/*
 * Shows one error and decides when its dialog may close. Texts that the error leaves out are
 * filled in from the usual ones, unless it sets generic to false. For an error with retry, closing
 * first asks the service whether it is back, and the dialog stays open as long as the answer is a
 * 503.
 */
import { Component, computed, signal } from '@angular/core';
import { API, HttpFailure } from '../../shared/api/api';
import type { AppError } from '../../shared/core/events';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { IpBlocked } from '../../shared/display/ip-blocked';

const usual: AppError = {
  title: "Sorry, it's not you. It's us.",
  content: 'Apologies, but our engineers are working to resolve a server issue. Please try again.',
};

/** Whether the service answers again, after it was down for maintenance. */
const isBack = (): Promise<boolean> =>
  API.fetch({ data: { action: 'bogus-call' }, method: 'GET', needs_session: false, events: false }).then(
    () => true,
    (failure: unknown) => !(failure instanceof HttpFailure && failure.status === 503),
  );

/** The one dialog for every failure that a member has to see. */
@Component({
  selector: 'common-error',
  imports: [IpBlocked, pageParts],
  templateUrl: 'common-error.html',
  styleUrl: 'common-error.scss',
})
export class CommonErrorComponent extends OverlayContent<AppError> {
  /**
   * With generic false there is nothing to fall back on, so a missing title or content stays
   * empty.
   */
  private readonly _usual = computed(() => (this.data().generic === false ? {} : usual));
  /** An error with the title null has no title. */
  protected readonly titlecontent = computed(() =>
    this.data().title === undefined ? this._usual().title : this.data().title,
  );
  /**
   * Unlike the title, a content of null also gets the usual text.
   */
  protected readonly customcontent = computed(() => this.data().content ?? this._usual().content);
  protected readonly btnText = computed(() => this.data().btnText ?? 'Got it');
  protected readonly iserror = computed(() => Boolean(this.data().type));
  protected readonly inprogress = signal(false);

  protected async ContactUs(): Promise<void> {
    const [{ OpenEmailError }, { GetSupportID }] = await Promise.all([
      import('../../native/emailer'),
      import('../../native/support-id'),
    ]);
    // The email is opened even if this fails.
    await GetSupportID().catch(() => undefined); // A new phone may not have an id yet.
    await OpenEmailError(this.data().type ?? '');
  }

  protected async beforeCloseDialog(): Promise<void> {
    if (this.inprogress()) return;
    this.inprogress.set(true);
    // Without retry it closes at once. With it, a success or any failure other than a 503 counts
    // as being back.
    if (!this.data().retry || (await isBack())) this.closeDialog?.();
    // isBack() turns a rejected request into true or false, so this line is reached after a failed
    // check too.
    this.inprogress.set(false);
  }
}
