import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { WidgetValues } from '../../../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { addressKind } from '../../../../../shared/core/address-kind';
import { events } from '../../../../../shared/core/events';
import { accepted } from '../../../../../shared/data/data-module';
import { NGCarousel } from '../../../../../shared/display/carousel/ng-carousel';
import { Toast } from '../../../../../shared/overlay/toast';
import { sendPixel } from '../../../../../shared/pixels/pixel';
import { uniqid } from '../../../../../shared/util/uniqid';
import { ClearDashboards } from '../dashboards-data';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { CCOffer } from './cc-offer';

const hub = 'marketplace/cards-for-me';

/** Cards that the member is likely to get, one at a time. */
@Component({
  selector: 'credit-opportunities-widget',
  imports: [CCOffer, NGCarousel, WidgetCard],
  template: `
    <widget-card [widget]="$any(this)">
      @if (offers().length) {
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
              [adview-totals]="offers().length"
              [adview-position]="i + 1"
            />
          }
          @if (!forceCardId()) {
            <div class="more" [inert]="activeIndex() < offers().length">
              <p class="qf-muted">There are more cards that suit you.</p>
              <button class="qf-button tonal" type="button" (click)="GoToOffers()">Show More Cards</button>
            </div>
          }
        </ng-carousel>
        <div class="footer">
          <button class="qf-link" type="button" (click)="GoToOffers(true)">View All Offers</button>
          @if (offers()[activeIndex()]; as offer) {
            <button
              class="qf-link"
              type="button"
              [class.loadactive]="dismissing()"
              [attr.aria-busy]="dismissing()"
              [attr.aria-label]="'Dismiss ' + offer.name"
              (click)="dismissing() || Dismiss(offer.id)"
            >
              Dismiss
            </button>
          }
        </div>
      } @else {
        <p class="qf-muted">No offers right now. We look again whenever your credit report changes.</p>
      }
    </widget-card>
  `,
  styles: `
    p {
      margin: 0;
    }
    .footer {
      display: flex;
      justify-content: space-between;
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
  private readonly _query = toSignal(inject(ActivatedRoute).queryParamMap);

  protected readonly options = { type: 'slider', perPage: 1, gap: 16, speed: 200 } as const;
  protected readonly activeIndex = signal(0);
  protected readonly dismissing = signal(false);
  /** The last of those that the page's address names. */
  protected readonly forceCardId = computed(() => this._query()?.get('forceCardId')?.split(',').at(-1) ?? '');
  protected readonly offers = computed(() => {
    const offers = this.values()?.offers ?? [];
    const forced = offers.filter(({ id }) => id === this.forceCardId());
    return [...forced, ...offers.filter((offer) => !forced.includes(offer))];
  });
  protected readonly slideItemCount = computed(() => this.offers().length + (this.forceCardId() ? 0 : 1));

  constructor() {
    super();
    const asked = events.subscribe('$cardBankCred', (agreed, lender) => {
      if (agreed) return;
      this.values.update((held) => held && { offers: held.offers.filter(({ issuer }) => issuer !== lender) });
      ClearDashboards();
    });
    inject(DestroyRef).onDestroy(() => asked.unsubscribe());
  }

  protected override _SetData(answer: { data: WidgetValues['#CREDIT_OPPORTUNITIES'] }): void {
    super._SetData(answer);
    void sendPixel({ stamp: uniqid(), widget_render: 'credit-opportunity' });
  }

  /** All cards there are, else those that suit the member. */
  protected GoToOffers(view_all = false): void {
    const has_list = view_all && addressKind('/credit-cards/') === 'page';
    this._Open(has_list ? 'credit-cards/?utm_action=view-all&utm_page=dashboard' : hub);
  }

  protected async Dismiss(cardId: string): Promise<void> {
    this.dismissing.set(true);
    try {
      accepted(await API.fetch({ data: { action: 'dismiss-card-offer', cardId }, silent: true }));
      this.values.update((held) => held && { offers: held.offers.filter(({ id }) => id !== cardId) });
      ClearDashboards();
      void this._toast.Show("You won't see this card again");
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      this.dismissing.set(false);
    }
  }
}
