/*
 * Offers the ways to go on from a card: apply, read its page, unfold its details or see its rates.
 * With an address the main button is "Apply Now"; without one it is "Learn More", provided that
 * the card has a page. If bank credentials are needed, a button that opens a dialog comes first,
 * and the plain link replaces it once the member has agreed. Both routes emit `applied`.
 */
import { booleanAttribute, Component, computed, inject, input, output, signal } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';
import { MembersOnly } from '../display/members-only';
import { dialogHost } from '../overlay/modal-dialog';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { withQuery } from '../pixels/pixel';
import { detailsPage } from './card-summary';
import type { CreditCard } from './credit-card';

/** The buttons of an offer. */
@Component({
  selector: 'card-actions',
  imports: [MembersOnly, TouchGestures],
  template: `
    @if (card().data.must_join; as union) {
      <members-only [union]="union" />
    }
    @if (address() && asks_for_login()) {
      <button class="qf-button tonal" type="button" aria-haspopup="dialog" (click)="AskForLogin()">Apply Now</button>
    } @else if (address()) {
      <a class="qf-button tonal" zing-url target="_blank" [href]="address()" (click)="applied.emit()">Apply Now</a>
    } @else if (details(); as page) {
      <a class="qf-button tonal" zing-url [href]="page">Learn More</a>
    }
    <div>
      @if (allow_details()) {
        <button
          class="qf-link"
          type="button"
          [attr.aria-expanded]="card().fulldetails()"
          (click)="card().toggleDetails()"
        >
          {{ labels()[card().fulldetails() ? 1 : 0] }}
        </button>
      }
      @if (address() && card().hasRates()) {
        <span [class.imp-with-rates]="card().show_terms_apply">
          <a class="qf-link" zing-url target="_blank" [href]="rates()">Rates &amp; Fees</a>
          @if (card().show_terms_apply) {
            <span class="qf-caption qf-muted">Terms apply</span>
          }
        </span>
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
    .qf-button {
      min-height: var(--qf-touch);
    }
    div {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 8px 16px;
    }
    button {
      flex: none;
      max-width: 100%;
    }
    .imp-with-rates {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: flex-end;
      gap: 0 8px;
    }
  `,
})
export class CardActions {
  readonly card = input.required<CreditCard>();
  /** The address where members apply. Without one, the only button leads to the details. */
  readonly address = input.required<string>();
  /**
   * No view id is passed here, so the page isn't told which view led to it. A null leaves "Learn
   * More" out.
   */
  protected readonly details = computed(() => detailsPage(this.card()));
  /** Carries the same id as an application, so that both are counted for this offer. */
  protected readonly rates = computed(() => withQuery(this.card().getRatesLink(), { clickId: this._adView.clickId }));
  /**
   * Set in templates as `card-details`. The bare attribute means true, and the text "false" hides
   * the button.
   */
  readonly allow_details = input(true, { alias: 'card-details', transform: booleanAttribute });
  /** The texts of the button that opens the details, and of the same button when it closes them. */
  readonly labels = input(['Show Details', 'Hide Details']);
  /**
   * Emitted on a click on the link or after the member agrees in the dialog. It means that the
   * member set out to apply, not that an application was sent.
   */
  readonly applied = output();

  /**
   * This injection isn't optional: without the directive on this element or around it, creating
   * the component fails. `rates` may use it although it is declared earlier, because a computed
   * runs only when it is first read.
   */
  private readonly _adView = inject(AdPixelViewDirective);
  private readonly _dialog = dialogHost();
  /**
   * Kept in this instance only, so a newly created one asks again.
   */
  private readonly _agreed = signal(false);
  /**
   * Only an explicit true asks for the login; a missing value leads straight to the link.
   */
  protected readonly asks_for_login = computed(
    () => this.card().data.bankAccountCredentialsNeeded === true && !this._agreed(),
  );

  protected async AskForLogin(): Promise<void> {
    // Loaded on the click, so the dialog's code isn't fetched for members who never need it.
    const { CredentialsNeeded } = await import('./credentials-needed');
    const card = this.card();
    const data = { cardId: card.getId(), issuer: card.getIssuer(), address: this.address() };
    // Any falsy answer ends here: nothing is emitted, and the button stays to be tried again.
    if (!(await this._dialog.Ask(CredentialsNeeded, data))) return;
    this.applied.emit();
    // Makes `asks_for_login` false, which swaps the button for the link.
    this._agreed.set(true);
  }
}
