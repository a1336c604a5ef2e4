import { Component, computed } from '@angular/core';
import type { AppError } from '../../shared/core/events';
import { CleanHTML } from '../../shared/directives/clean-html';
import { OverlayContent } from '../../shared/overlay';

const usual: AppError = {
  title: "Sorry, it's not you. It's us.",
  content: 'Apologies, but our engineers are working to resolve a server issue. Please try again.',
};

/** The one dialog for every failure that a member has to see. */
@Component({
  selector: 'common-error',
  imports: [CleanHTML],
  templateUrl: 'common-error.html',
  styleUrl: 'common-error.scss',
})
export class CommonErrorComponent extends OverlayContent<AppError> {
  private readonly _usual = computed(() => (this.data().generic === false ? {} : usual));
  /** null is for none. */
  protected readonly titlecontent = computed(() =>
    this.data().title === undefined ? this._usual().title : this.data().title,
  );
  protected readonly customcontent = computed(() => this.data().content ?? this._usual().content);
  protected readonly btnText = computed(() => this.data().btnText ?? 'Got it');
  protected readonly iserror = computed(() => Boolean(this.data().type));

  protected async ContactUs(): Promise<void> {
    const [{ OpenEmailError }, { GetSupportID }] = await Promise.all([
      import('../../native/emailer'),
      import('../../native/support-id'),
    ]);
    await GetSupportID().catch(() => undefined); // a new phone may have none yet
    await OpenEmailError(this.data().type ?? '');
  }

  protected beforeCloseDialog(): void {
    this.closeDialog?.();
  }
}
