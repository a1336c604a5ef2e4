/*
 * Keeps a recommended card on screen and swaps it when the member rejects it. OnFeedback sends a
 * dislike or a card already in the wallet to _Replace, and leaves other answers to the base class.
 * By default, _Replace takes the next id from the alert's queue, loads that card and shows it, or
 * ends the alert if there is none. A subclass can override _Replace and use _OtherCard, where the
 * service chooses and the alert reloads. The card and the queue both follow the alert's content,
 * so new content resets them together.
 */
import { computed, Directive, linkedSignal } from '@angular/core';
import type { CardRecord } from '../../../contract/cards.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { HttpFailure } from '../api/api';
import { ownId } from '../api/own-id';
import { SaveTradelineInput } from '../data/report-data';
import type { Pairs } from '../pixels/pixel';
import { getSignOn } from '../session/user-session';
import { wait } from '../util/turns';
import { alertViews, BrainAlert } from './brain-alert';
import { type Dismissal, DismissReasons } from './dismiss-reasons';
import { fetchOffers } from './fitness-data';

/**
 * In milliseconds: the refreshing state lasts at least this long, even if the next card loads at
 * once.
 */
const pause = 1_000;

/** The base of alerts that recommend a new credit card. If the member doesn't like it, they get another one. */
@Directive()
export abstract class OfferAlert extends BrainAlert {
  readonly creditCard = linkedSignal<CardRecord | null>(() => this.content().cardData?.[0] ?? null);
  private readonly _cardIds = linkedSignal(() => this.content().cardIds ?? []);

  readonly cc_utm = computed((): Pairs => ({
    vlm: 1,
    uuid: this.braindata().uuid,
    utm_source: alertViews[this.view()].source,
    utm_action: 'apply-now',
    utm_type: this.braindata().alertType,
    utm_content: this.content().riseInScore,
    utm_term: 'generic',
    utm_medium: 'app',
    utm_campaign: 'basic',
  }));

  /** Data for the pixels of the offer. */
  readonly adview = computed((): Pairs => {
    // Read from the card shown now, so the pixel data changes along with a replacement.
    const { ApprovalOdds, quorlan_id } = this.creditCard() ?? {};
    const signon = getSignOn();
    return {
      adview_odds: ApprovalOdds,
      adview_alert_uuid: this.braindata().uuid,
      adview_vantage_score: signon?.score,
      adview_quorlan_id: quorlan_id,
      adview_offer_type: quorlan_id ? 'Credit_Card_PQ_Offer' : 'Credit_Card_NOPQ_Offer',
    };
  });

  protected override _gone = "Thanks for letting us know! We'll keep looking for better deals.";

  override OnFeedback(answer: Dismissal): void {
    const { act, reason, card } = answer;
    // _Own isn't awaited, but it reads the current card before its first await, so the replacement
    // started below can't change which card is saved.
    if (card && act === DismissReasons.IN_WALLET) void this._Own(card);
    if (act === DismissReasons.DISLIKE || act === DismissReasons.IN_WALLET) void this._Replace(reason);
    else super.OnFeedback(answer);
  }

  /** Saves that a card in the member's report is the recommended card. The offer is replaced even if saving fails. */
  private async _Own({ tradeLineLogicalId }: TradelineRecord): Promise<void> {
    const { id, name } = this.creditCard() ?? {};
    await SaveTradelineInput([{ tradeLineLogicalId, cardId: id, cardIdName: name }], ownId()).catch(
      (failure: unknown) => {
        // Only failed requests are ignored; a programming error still surfaces.
        if (!(failure instanceof HttpFailure)) throw failure;
      },
    );
  }

  protected _Replace(reason: string): Promise<void> {
    return this._NextOffer(reason);
  }

  /** Lets the service choose another card. */
  protected async _OtherCard(reason: string): Promise<void> {
    this.event_refresh.set(true);
    // Awaited, unlike in _NextOffer, so that the reload starts after the answer was sent.
    await this._Send({ userAction: 'Feedback', reason, cardId: this.creditCard()?.id, alertExpired: false });
    await this._Reload();
  }

  private async _NextOffer(reason: string): Promise<void> {
    this.dismissing.set('');
    this.event_refresh.set(true);
    // With the ids a and b, next is a and b stays queued. With an empty queue next is undefined,
    // so the service is told that the alert has expired.
    const [next, ...more] = this._cardIds();
    // Must come before creditCard is set, because cardId has to name the rejected card.
    void this._Send({ userAction: 'Feedback', reason, cardId: this.creditCard()?.id, alertExpired: !next });
    await wait(pause);
    // The member may have left during the pause; then nothing is loaded or changed.
    if (this._destroyed.destroyed) return;

    this._cardIds.set(more);
    const card = next && (await this._Offer(next));
    this.event_refresh.set(false);
    if (card) this.creditCard.set(card);
    else this._Mark({ text: 'Thanks for your feedback! We will work on finding better deals for you.' });
  }

  private async _Offer(id: string): Promise<CardRecord | undefined> {
    try {
      // If the answer lacks this id, the result is undefined, which ends the alert just as an
      // empty queue does.
      return (await fetchOffers([id])).find((card) => card.id === id);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      return undefined;
    }
  }
}
