/*
 * Shows one savings alert and the single recommended card that the address names. The guard
 * fetches the alert before the page opens and hands it over with the card's id. The page keeps its
 * own copy of the alert, and the chosen card, the tracking pairs and the disclosures are computed
 * from that copy. Editing the terms of the member's card fetches the alert again and replaces the
 * copy, so all of these follow. An expired or deleted alert still opens, but without a card.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { SavingsAlertContent, SavingsPick } from '../../../../contract/card-savings.ts';
import { HttpFailure } from '../../../shared/api/api';
import { present } from '../../../shared/card-savings/dashboard-action-overlay';
import { fetchAlertData } from '../../../shared/card-savings/inside-alert';
import { SavingsCalculation } from '../../../shared/card-savings/savings-calculation';
import { CreditCardComponent } from '../../../shared/cards/credit-card-component';
import { DisclosureComponent, type Disclosures } from '../../../shared/cards/disclosure-box';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { captureException } from '../../../shared/core/report';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import type { Pairs } from '../../../shared/pixels/pixel';

interface SavingsAlert {
  theAlert: SavingsAlertContent;
  cardid: string;
}

const idOf = ({ recommendedCard }: SavingsPick): string => recommendedCard.creditCardData.id;
const isOver = ({ alertStatus }: SavingsAlertContent): boolean =>
  alertStatus === 'EXPIRED' || alertStatus === 'DELETED';

/**
 * The address has three parts: the id of the alert, what it is about, and the card as its place in the list and its id.
 */
class SavingsAlertGuard extends RouteGuard<SavingsAlert> {
  override readonly access = 'full';

  /**
   * The first and third parts of the address are skipped. A last part of "2_abc" gives the id
   * "abc", and one without a leading number is taken whole.
   */
  async onEnter({ segments: [, alert_id = '', , pick = ''] }: Address): Promise<SavingsAlert> {
    const theAlert = await this._Fetch(alert_id);
    // The order of the list may have changed, so only the id counts.
    const cardid = pick.trim().replace(/^\d+_/, '');
    const is_there = theAlert?.recommendations.some((card) => idOf(card) === cardid);
    // An alert that is over gets in even if the card has left its list, because pick is undefined
    // for it anyway. redirectTo doesn't return, so theAlert can't be null below.
    if (!theAlert || !(is_there || isOver(theAlert))) redirectTo('dashboard');
    return { theAlert, cardid };
  }

  private async _Fetch(alert_id: string): Promise<SavingsAlertContent | null> {
    try {
      return await fetchAlertData(alert_id);
    } catch (failure) {
      // A failed request is passed on to the caller. Any other error is reported and becomes null,
      // which onEnter answers with the dashboard.
      if (failure instanceof HttpFailure) throw failure;
      captureException(failure);
      return null;
    }
  }
}

/** One card that would cost less than one of the member's: what it offers, and how much it saves. */
@Component({
  selector: 'alerts-sub-page',
  imports: [CreditCardComponent, DisclosureComponent, pageParts, SavingsCalculation],
  templateUrl: 'alerts.html',
  styleUrl: 'alerts.scss',
})
export class AlertsSubPage extends VelmoraPage<SavingsAlert> {
  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  /** Replaced by a new alert when the member corrects the terms of their card. */
  protected readonly theAlert = linkedSignal<SavingsAlertContent | null>(() => this.data().theAlert);
  protected readonly updating = signal(false);
  /**
   * Searched again by id in the current alert, so it becomes undefined if a newly fetched alert no
   * longer lists the card.
   */
  protected readonly pick = computed(() => {
    const alert = this.theAlert();
    return alert && !isOver(alert)
      ? alert.recommendations.find((card) => idOf(card) === this.data().cardid)
      : undefined;
  });
  protected readonly card = computed(() => this.pick()?.recommendedCard.creditCardData);
  /** The member has corrected the terms of their card, so the alert isn't the one that the page opened with. */
  protected readonly corrected = computed(() => this.theAlert() !== this.data().theAlert);

  protected readonly apply_utm = computed((): Pairs => ({
    vlm: 1,
    uuid: this.theAlert()?.uuid,
    utm_source: 'detailed-calculations',
    utm_action: 'apply-now',
    utm_type: this.theAlert()?.alertType,
    utm_content: this.pick()?.recommendedCard.cardSavings || undefined,
    utm_term: 'generic',
    utm_medium: 'app',
    utm_campaign: 'basic',
  }));
  protected readonly adview = computed((): Pairs => {
    // The comparison is by identity, which works because pick comes from the same list. The third
    // card has index 2 and rank 3; with no alert or no pick, -1 gives rank 0.
    const rank = this.theAlert()?.recommendations.findIndex((card) => card === this.pick()) ?? -1;
    return { adview_rank: rank + 1, adview_alert_uuid: this.theAlert()?.uuid };
  });
  protected readonly disclosure = computed((): Disclosures => {
    const card = this.card();
    return { savings: true, terms: true, odds: true, sponsored: card?.Affiliate ? [card.name] : [] };
  });

  protected goToTrade(): void {
    const id = this.theAlert()?.tradeLineLogicalId;
    if (id) navigateTo(addressOf`/accounts/${id}?come-back=true`);
  }

  protected async EditTrade(): Promise<void> {
    const alert = this.theAlert();
    // Nothing is fetched while an earlier fetch is still running, or when the dialog ends without
    // a truthy answer.
    if (!alert || this.updating() || !(await present(this._dialog, alert.tradeLineLogicalId))) return;
    this.updating.set(true);
    try {
      // Only the page's copy is replaced. The data from the guard stay as they were, and corrected
      // depends on that difference.
      this.theAlert.set(await fetchAlertData(alert.uuid));
    } catch (failure) {
      // After a failed request the old alert stays on the page and the member sees the message.
      // The finally block ends the updating state in either case.
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      this.updating.set(false);
    }
  }
}

/**
 * The routes read the page's module under this exact name, so the export can't be renamed here
 * alone.
 */
export const RoutePageModule = pageRoutes(AlertsSubPage, SavingsAlertGuard);
