/*
 * Puts card offers, loan offers or a question about loans, insurance offers and a closing slide
 * into one carousel. The slides share a single index that counts from 0 in this order, and the
 * computed boundaries between the kinds decide which slide is active, what the footer offers and
 * where the links lead. Data arrives through _SetData. Dismissing a card or declining a lender
 * removes offers from the shared values, while declining an insurance loads the values again. A
 * new kind of slide has to be added to the template and to these boundaries alike.
 */
import { afterNextRender, Component, computed, DestroyRef, inject, Injector, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { WidgetValues } from '../../../../../../contract/dashboard.ts';
import type { InsuranceType } from '../../../../../../contract/insurance.ts';
import type { LoanOffer } from '../../../../../../contract/offers.ts';
import { API } from '../../../../../shared/api/api';
import { ApprOdds } from '../../../../../shared/cards/approval-tips';
import { change } from '../../../../../shared/change/change';
import { events } from '../../../../../shared/core/events';
import { NGCarousel } from '../../../../../shared/display/carousel/ng-carousel';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { groupHeading } from '../../../../../shared/listing/loan-texts';
import { LoanOfferItem } from '../../../../../shared/listing/loan-offer';
import { Toast } from '../../../../../shared/overlay/toast';
import { returnFocus } from '../../../../../shared/page/return-focus';
import { sendPixel } from '../../../../../shared/pixels/pixel';
import { isOnOwnAccount, mayEdit } from '../../../../../shared/session/user-session';
import { uniqid } from '../../../../../shared/util/uniqid';
import { AdDisclosure } from '../parts/ad-disclosure';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { CCOffer } from './cc-offer';
import { InsuranceSlide } from './insurance-slide';

/**
 * The page behind the button of the closing slide, whichever offers came before it.
 */
const hub = 'marketplace/cards-for-me';

/** Offers that the member is likely to get, one at a time: first cards, then loans and insurance. */
@Component({
  selector: 'credit-opportunities-widget',
  imports: [AdDisclosure, CCOffer, InsuranceSlide, LoanOfferItem, NGCarousel, pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (total()) {
        <ng-carousel
          aria-label="Offers"
          arrows
          dots
          [items-total]="slideItemCount()"
          [carousel-options]="options"
          (afterSlide)="activeIndex.set($event)"
        >
          @for (offer of offers(); track offer.id; let i = $index) {
            <cc-offer
              adview-section="credit-opportunity"
              [carddata]="offer"
              [active]="activeIndex() === i"
              [adview-totals]="total()"
              [adview-position]="i + 1"
            />
          }
          @for (offer of loan_offers(); track offer.offerId; let i = $index) {
            <div class="loan" [inert]="activeIndex() !== offers().length + i">
              <h3>
                {{ heading(offer) }}
                <tool-tip label="About approval odds" [popupcontent]="odds_tip" />
              </h3>
              <loan-offer [offer]="offer" [ratings]="values()?.ratings ?? {}" [position]="offers().length + i + 1" />
            </div>
          }
          @if (loans() && !loan_offers().length) {
            <div class="more" [inert]="activeIndex() !== offers().length">
              <h3>Personal loans</h3>
              <p class="qf-muted">See what lenders would offer you. Checking doesn't affect your score.</p>
              <button class="qf-button tonal" type="button" (click)="_Open('marketplace/loans-for-me')">
                See My Rates
              </button>
            </div>
          }
          @for (offer of insurance().offers; track offer.id; let i = $index) {
            <insurance-slide
              [type]="insurance().type"
              [offer]="offer"
              [active]="activeIndex() === first_insurance() + i"
              [total]="total()"
              [position]="first_insurance() + i + 1"
              (NextOffer)="NextOffer()"
            />
          }
          @if (!forceCardId()) {
            <div class="more" [inert]="activeIndex() < total()">
              <p class="qf-muted">There are more offers that suit you.</p>
              <button class="qf-button tonal" type="button" (click)="GoToOffers()">
                {{ total() > offers().length ? 'Show More Offers' : 'Show More Cards' }}
              </button>
            </div>
          }
        </ng-carousel>
        <div class="footer">
          <span>
            <button class="qf-link" type="button" (click)="GoToOffers(true)">View All Offers</button>
            <tool-tip label="About the offers" [popupcontent]="offers_tip" />
          </span>
          @if (activeIndex() >= first_insurance() && activeIndex() < total()) {
            <button class="qf-link" type="button" (click)="ViewTopMoreProviders()">View Top More Providers</button>
          } @else if (offers()[activeIndex()]; as offer) {
            @if (may_edit()) {
              <button
                class="qf-link"
                type="button"
                [busy]="dismissing()"
                [attr.aria-label]="'Dismiss ' + offer.name"
                (click)="Dismiss(offer.id)"
              >
                Dismiss
              </button>
            }
          }
        </div>
        <ad-disclosure />
      } @else {
        <p class="qf-muted">No offers right now. We look again whenever your credit report changes.</p>
      }
    </widget-card>
  `,
  styles: `
    h3,
    p {
      margin: 0;
    }
    tool-tip {
      margin-left: 6px;
    }
    .footer {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 0 16px;
      padding: 4px 0;
      white-space: nowrap;
    }
    .footer button {
      font-size: 0.875rem;
    }
    .loan {
      display: grid;
      align-content: start;
      gap: 16px;
    }
    .more {
      display: grid;
      place-content: center;
      gap: 16px;
      text-align: center;
    }
  `,
})
export class CreditOpportunitiesWidget extends WidgetBase<'#CREDIT_OPPORTUNITIES'> {
  private readonly _toast = inject(Toast);
  private readonly _injector = inject(Injector);
  /**
   * Undefined until the route has delivered its first parameters, which forceCardId turns into an
   * empty string.
   */
  private readonly _query = toSignal(inject(ActivatedRoute).queryParamMap);

  /**
   * One slide per page is assumed throughout: activeIndex names the single visible slide, and the
   * others are inert.
   */
  protected readonly options = { type: 'slider', perPage: 1, gap: 16, speed: 200 } as const;
  protected readonly offers_tip =
    'At Quillfin we try to present a wide array of offers, but our offers do not represent all financial services companies or products. Clicking on this link will take you to view all offers available at Quillfin';
  protected readonly odds_tip = ApprOdds;
  /**
   * Counts across the slides of every kind, not within one kind. The carousel sets it after each
   * move.
   */
  protected readonly activeIndex = signal(0);
  protected readonly may_edit = mayEdit;
  /** Connects a visit to the list of insurers with the offers that were shown. */
  private _view_id = '';
  /**
   * Only sends the request. Dismiss removes the card from the values once this has succeeded.
   */
  private readonly _dismissal = change({
    send: (cardId: string, once) => API.fetch({ data: { action: 'dismiss-card-offer', cardId }, ...once }),
    says: () => ['the card', 'was dismissed'],
  });
  protected readonly dismissing = this._dismissal.busy;
  private readonly _no_insurance = change({
    send: (type: InsuranceType, once) =>
      API.fetchV3({ method: 'POST', action: 'offers/no-insurance', data: { type }, ...once }),
    says: () => ['your answer', 'was saved'],
  });
  /** The id of a card that should come first. If the address contains several, the last one counts. */
  protected readonly forceCardId = computed(() => this._query()?.get('forceCardId')?.split(',').at(-1) ?? '');
  /**
   * Moves the forced card to the front and leaves the others in their order: a, b, c with c forced
   * becomes c, a, b. An id that isn't among the offers changes nothing here.
   */
  protected readonly offers = computed(() => {
    const offers = this.values()?.offers ?? [];
    const forced = offers.filter(({ id }) => id === this.forceCardId());
    return [...forced, ...offers.filter((offer) => !forced.includes(offer))];
  });
  /**
   * False for guests in someone else's account, whatever the values say, so they don't get the
   * question about loans.
   */
  protected readonly loans = computed(() => isOnOwnAccount() && (this.values()?.loans ?? false));
  /**
   * Until there are values, an empty list of car offers stands in, so that the sums below and the
   * template need no checks for null.
   */
  protected readonly insurance = computed(() => this.values()?.insurance ?? { type: 'car' as const, offers: [] });
  protected readonly loan_offers = computed(() => this.values()?.loan_offers ?? []);
  protected readonly heading = ({ loanAmount: amount, termLength: months }: LoanOffer): string =>
    groupHeading({ amount, months });
  /** The slides about loans: the best offers, or the question whether to look for some. */
  private readonly _loan_slides = computed(() => this.loan_offers().length || Number(this.loans()));
  /**
   * The index of the first insurance slide, which is also the number of slides before it. Three
   * cards and two loan offers give 3 + 2 = 5. Without loan offers the question about loans takes
   * one slide, so the result is 3 + 1 = 4, or 3 if it isn't asked.
   */
  protected readonly first_insurance = computed(() => this.offers().length + this._loan_slides());
  /**
   * The number of offers without the closing slide, so it is also that slide's index. With five
   * slides before two insurance offers it is 7, and the closing slide becomes active at index 7.
   */
  protected readonly total = computed(() => this.first_insurance() + this.insurance().offers.length);
  /**
   * Adds the closing slide, which the template leaves out when a card is forced. Both must use the
   * same condition, or the carousel counts a slide that isn't there.
   */
  protected readonly slideItemCount = computed(() => this.total() + (this.forceCardId() ? 0 : 1));

  constructor() {
    super();
    // If the member doesn't agree to a lender's request, every card of this issuer leaves the
    // carousel at once, without loading the values again.
    const subscription = events.subscribe('$cardBankCred', (agreed, lender) => {
      if (agreed) return;
      // Before the first answer there are no values, and this keeps it that way.
      this.values.update(
        (values) => values && { ...values, offers: values.offers.filter(({ issuer }) => issuer !== lender) },
      );
    });
    // The events outlive this card, so without this a removed card would go on reacting to them.
    inject(DestroyRef).onDestroy(() => subscription.unsubscribe());
  }

  protected override _SetData(answer: { data: WidgetValues['#CREDIT_OPPORTUNITIES'] }): void {
    super._SetData(answer);
    // Each answer gets a new id before the pixel is sent. ViewTopMoreProviders passes on the same
    // id, which connects the later visit with this display.
    this._view_id = uniqid();
    void sendPixel({ stamp: this._view_id, widget_render: 'credit-opportunity' });
  }

  /** Opens all offers of the visible kind, or the page with cards that suit the member. */
  protected GoToOffers(view_all = false): void {
    // With three cards, two loans and one insurance offer, 0 to 2 are cards, 3 and 4 loans, and 5
    // is insurance. The closing slide at 6 is none of the last two, so it falls back to the credit
    // cards.
    const at = this.activeIndex();
    const is_loan = at >= this.offers().length && at < this.first_insurance();
    const is_insurance = at >= this.first_insurance() && at < this.total();
    const list = is_insurance ? this._Insurers() : is_loan ? 'personal-loans' : 'credit-cards/';
    // The question about loans counts as a loan slide too. There is no loan offer then, so no
    // amount is added to the address.
    const [loan] = is_loan ? this.loan_offers() : [];
    const amount = loan ? `&amt=${loan.loanAmount}` : '';
    // The list and the amount matter only for the link to all offers. The closing slide's button
    // goes to the hub instead.
    this._Open(view_all ? `${list}?utm_action=view-all&utm_page=dashboard${amount}` : hub);
  }

  protected ViewTopMoreProviders(): void {
    // Every type other than car counts as home, so offers for renters lead to the home insurers.
    // _Insurers draws the same line, and the two must agree.
    const kind = this.insurance().type === 'car' ? 'car' : 'home';
    const query = `utm_action=view-more-${kind}-insurance&utm_page=dashboard&utm_source=credit-opportunity&utm_term=${this._view_id}`;
    this._Open(`${this._Insurers()}?${query}`);
  }

  private _Insurers(): string {
    // Returns the path without a query, because both callers add their own.
    return `marketplace/${this.insurance().type === 'car' ? 'car' : 'home'}-insurance-for-me`;
  }

  /** The member doesn't need this insurance, so the next kind is offered. */
  protected async NextOffer(): Promise<void> {
    // If the answer wasn't saved, the present offers stay.
    if (!(await this._no_insurance.run(this.insurance().type))) return;
    // The new offers must be there before the next render is awaited, or the focus would go to a
    // button that is about to disappear.
    await this._GetData();
    // Finds the button of the visible slide, be it the next insurance offer or one of the slides
    // with a single button. Inert slides are left out, because they can't take the focus.
    const next = ':is(insurance-slide, .more):not([inert]) > button';
    // The new slides exist only after rendering. The injector is passed explicitly, because there
    // is no injection context after an await.
    afterNextRender(() => returnFocus(this._element.querySelector(next)), { injector: this._injector });
  }

  protected async Dismiss(cardId: string): Promise<void> {
    // The card stays in place unless the request has succeeded.
    if (!(await this._dismissal.run(cardId))) return;
    // Removing the card locally saves another request, and the boundaries of the slides follow by
    // themselves.
    this.values.update((values) => values && { ...values, offers: values.offers.filter(({ id }) => id !== cardId) });
    void this._toast.Show("You won't see this card again");
  }
}
