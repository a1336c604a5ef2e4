/*
 * Shows one card offer as an advertisement, with its facts and a link to apply. The pixel
 * directive on the section gets its data from queries() and provides the click id, which the
 * template passes to address() to build the link. A click on the link also triggers the click
 * pixel, while the browser opens the address in a new tab. The tile keeps no state of its own:
 * what it shows and reports follows from its inputs, the session and the visit.
 */
import { Component, computed, input } from '@angular/core';
import type { OfferCard } from '../../../contract/programme.ts';
import { heldVisit } from '../http/visit';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import type { Pairs } from '../pixels/pixel';
import { getSignOn } from '../session/user-session';
import { offerAddress } from './offer-address';

/** A credit card that the member can apply for. */
@Component({
  selector: 'offer-tile',
  imports: [AdPixelViewDirective],
  template: `
    <section ad-pixel #ad="adPixel" [addl-queries]="queries()" [attr.aria-label]="card().name">
      <div class="head">
        <div>
          <p class="qf-name">{{ card().name }}</p>
          <p class="qf-support qf-muted">{{ card().issuer }}</p>
        </div>
        <span class="qf-tag good">Approval odds: {{ card().ApprovalOdds }}</span>
      </div>
      <dl class="qf-facts">
        @for (fact of card().facts; track fact.name) {
          <div>
            <dt>{{ fact.name }}</dt>
            <dd>{{ fact.value }}</dd>
          </div>
        }
      </dl>
      <a
        class="qf-button"
        target="_blank"
        rel="noopener"
        [href]="address(ad.clickId)"
        (click)="ad.TriggerClickPixel({ should_return: true })"
        >Apply Now</a
      >
      <p class="qf-caption qf-muted">This is an advertisement: {{ card().issuer }} may pay us when you apply.</p>
    </section>
  `,
  styles: `
    section {
      display: grid;
      gap: 12px;
      padding: 16px;
      border: 1px solid var(--qf-line);
      border-radius: var(--qf-r-control);
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-start;
      justify-content: space-between;
      gap: 8px;
    }
    p,
    a {
      text-decoration: none;
    }
  `,
})
export class OfferTile {
  readonly card = input.required<OfferCard>();
  /** The alert that proposes it. */
  readonly uuid = input.required<string>();
  /**
   * Used only if the card has its own applylink; the tracking address carries other parameters
   * instead.
   */
  readonly utm = input.required<Pairs>();

  protected readonly queries = computed((): Pairs => {
    // quorlan_data_offer decides both the offer type and whether the id is reported. A card that
    // has a quorlanId but not this field reports an empty id.
    const { ApprovalOdds, quorlan_data_offer, quorlanId } = this.card();
    const signon = getSignOn();
    return {
      adview_odds: ApprovalOdds,
      adview_alert_uuid: this.uuid(),
      adview_groupid: signon?.groupId,
      adview_vantage_score: signon?.score,
      adview_quorlan_id: quorlan_data_offer ? quorlanId : '',
      adview_offer_type: quorlan_data_offer ? 'Credit_Card_PQ_Offer' : 'Credit_Card_NOPQ_Offer',
    };
  });

  /**
   * For a card without applylink, the visit q1, card 7 and click c9 give the quorlan_ptid
   * "q1I7_c9". Without a visit it starts at the "I".
   */
  protected address = (click: string): string => offerAddress(this.card(), heldVisit()?.qfid ?? '', click, this.utm());
}
