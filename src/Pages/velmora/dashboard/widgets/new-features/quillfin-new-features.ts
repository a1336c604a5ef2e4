import { Component, signal } from '@angular/core';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { addressKind } from '../../../../../shared/core/address-kind';
import { accepted } from '../../../../../shared/data/data-module';
import { NGCarousel } from '../../../../../shared/display/carousel/ng-carousel';
import { AdPixelViewDirective } from '../../../../../shared/pixels/ad-pixel-view';
import { PriceLine } from '../../../../../shared/premium/price-line';
import { isOnOwnAccount } from '../../../../../shared/session/user-session';
import { premiumOffer } from '../parts/premium-offer';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { type FeatureCard, featureCards } from './feature-cards';

/** Presents one feature at a time. */
@Component({
  selector: 'quillfin-new-features',
  imports: [AdPixelViewDirective, NGCarousel, PriceLine, WidgetCard],
  template: `
    <widget-card [widget]="this">
      <ng-carousel aria-label="New features" arrows dots [items-total]="cards().length">
        @for (card of cards(); track card.utm_source) {
          <div
            #ad="adPixel"
            class="slide"
            ad-pixel
            [ad-type]="card.to === 'upgrade' ? 'upgrade' : ''"
            [adview-section]="card.utm_source"
          >
            <h3>{{ card.title }}</h3>
            <p>{{ card.description }}</p>
            @if (card.price; as line) {
              <p><price-line [line]="line" /></p>
            }
            @if (exists(card)) {
              <button class="qf-button blue-brds" type="button" (click)="GoToTargetPage(card, ad)">
                {{ card.button }}
              </button>
            }
          </div>
        }
      </ng-carousel>
    </widget-card>
  `,
  styles: `
    .slide {
      padding-right: 12px;
    }
    h3 {
      margin: 0 0 8px;
      font-size: 1.0625rem;
    }
    p {
      margin: 0 0 12px;
      color: var(--qf-muted);
    }
  `,
})
export class QuillfinNewFeatures extends WidgetBase<'#QUILLFIN_NEWS'> {
  protected readonly cards = signal<FeatureCard[]>([]);
  protected readonly exists = ({ to }: FeatureCard): boolean => addressKind(`/${to}`) === 'page';

  override async _GetData(): Promise<void> {
    this.data_error.set(false);
    try {
      const basic = this.global_basic_user();
      // Guests can neither buy a plan for the owner, nor earn anything on somebody else's account.
      const [offer, program] = isOnOwnAccount()
        ? await Promise.all([
            basic ? premiumOffer() : null,
            API.fetchV2({ action: 'affiliateprograms/GetProgramInfo', silent: true }).then(accepted),
          ])
        : [];
      const refers = program?.affiliateProgramEligible ?? false;
      const cards = featureCards({ basic, refers, line: offer?.line ?? null, trial: offer?.trial ?? false });
      // The order is random, so that each feature comes first from time to time.
      this.cards.set(cards.sort(() => Math.random() - 0.5));
      this._SetData({ data: {} });
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.data_error.set(true);
    }
    this.event.emit({ type: 'dataset', id: this.widgetService.widgetId });
  }

  protected async GoToTargetPage({ to }: FeatureCard, ad: AdPixelViewDirective): Promise<void> {
    await ad.TriggerClickPixel({ should_return: true });
    this._Open(to === 'upgrade' ? `${to}?upgview_id=${ad.viewId}` : to);
  }
}
