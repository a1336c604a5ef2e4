import { Location } from '@angular/common';
import { Component, computed, inject, linkedSignal, type OnInit } from '@angular/core';
import { Router } from '@angular/router';
import type { QuoteFilters } from '../../../contract/insurance.ts';
import { scoreBand } from '../../../contract/score.ts';
import { API } from '../../shared/api/api';
import { ownId } from '../../shared/api/own-id';
import { appLocation, pathOf } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { InsuranceQuotes } from '../../shared/insurance/insurance-quotes';
import { queryOf } from '../../shared/insurance/quote-rules';
import type { QuoteQuery } from '../../shared/insurance/quotes';
import { VelmoraPage } from '../../shared/page/route-page';
import { sendPixel } from '../../shared/pixels/pixel';
import { getSignOn, mayEdit } from '../../shared/session/user-session';
import { uniqid } from '../../shared/util/uniqid';
import { Marketplace } from './marketplace';

/**
 * What to tell the service when members choose the insurance for a home that they own or rent: which one they need, and
 * which they don't.
 */
const homes = {
  home: { offer_type: 'Homeowner_Insurance', reason: 'I own my home', alertSource: 'RentersInsurance' },
  renter: { offer_type: 'Renters_Insurance', reason: 'I rent my home', alertSource: 'HomeownersInsurance' },
} as const;

const kinds = { car: 'Car', home: 'Home', renter: 'Renters' };

/** Quotes for insuring the member's car or home. */
@Component({
  selector: 'insurance',
  imports: [InsuranceQuotes, Marketplace, pageParts],
  templateUrl: 'insurance.html',
  styleUrl: 'loans.scss',
})
export class Insurance extends VelmoraPage<QuoteFilters> implements OnInit {
  private readonly _location = inject(Location);
  private readonly _path = pathOf(inject(Router).url);

  protected readonly adview_start_view_id = uniqid();
  /** For home insurance: whether the member owns or rents the home. */
  protected readonly home = linkedSignal(() => {
    const { type } = this.data();
    return type === 'home' || type === 'renter' ? type : null;
  });
  protected readonly kind = computed(() => kinds[this.home() ?? 'car']);
  protected readonly start = computed(() => ({ ...this.data(), viewid: this.adview_start_view_id }));
  protected readonly extra = computed(() => {
    const home = this.home();
    return {
      adview_start_view_id: this.adview_start_view_id,
      adview_offer_type: home ? homes[home].offer_type : 'Car_Insurance_Widget',
    };
  });

  /** We don't know the insurance score itself, only the credit score that it follows. */
  protected readonly score_text = computed(() => {
    const { score } = getSignOn() ?? {};
    return score ? `, which is ${scoreBand(score).toLowerCase()} (${score})` : '';
  });

  override ngOnInit(): void {
    super.ngOnInit();
    this.WidgetViewAd();
    if (!this.home() && getSignOn()?.notice === 'car-insurance') void this._EndNotice();
  }

  protected FiltersChanged(filters: QuoteQuery): void {
    // So they are still there after a reload.
    const query = new URLSearchParams(queryOf({ ...filters, viewid: undefined }) as Record<string, string>);
    this._location.replaceState(this._path, query.toString(), history.state);
    const { type } = filters;
    if ((type !== 'home' && type !== 'renter') || type === this.home()) return;
    this.home.set(type);
    if (mayEdit()) void this._ChangeOwnHome(type);
  }

  private WidgetViewAd(): void {
    void sendPixel({
      adview_start_view_id: this.adview_start_view_id,
      adview_id: this.adview_start_view_id,
      adview_page: appLocation().pathname,
      adview_pid: 5_000_000,
      adview_offer_type: this.home() ? 'Home_Insurance_Widget' : 'Car_Insurance_Widget',
    });
  }

  /** The notice above every page asks members to come here. After a failure, it just asks again. */
  private async _EndNotice(): Promise<void> {
    const data = { action: 'see-insurance-score' } as const;
    await API.fetch({ data, events: false, silent: true, ...ownId() }).catch(() => undefined);
  }

  /**
   * Tells the service whether the member owns a home. A failure is ignored, because other pages ask the same question.
   */
  private async _ChangeOwnHome(type: keyof typeof homes): Promise<void> {
    const { reason, alertSource } = homes[type];
    const uuid = 'da0ac8c1-457b-36bd-fb63-f7290a7779d3';
    await API.fetch({
      data: { action: 'user-action-feedback', Request: { reason, userAction: 'Feedback', alertSource, uuid } },
      query: {
        utm_term: this.adview_start_view_id,
        utm_source: 'Home_Insurance_Widget',
        utm_action: reason.toLowerCase().replaceAll(' ', '-'),
        utm_content: 'Filter_Button',
        utm_page: 'marketplace/home-insurance-for-me',
      },
      events: false,
      silent: true,
      ...ownId(),
    }).catch(() => undefined);
  }
}
