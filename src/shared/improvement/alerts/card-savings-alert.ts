import { Component, computed, inject, signal } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { present } from '../../card-savings/dashboard-action-overlay';
import { comparedRows } from '../../card-savings/savings-rows';
import { SavingsAlertsOvComp } from '../../card-savings/savings-alerts-ov';
import { CreditCard } from '../../cards/credit-card';
import { FitnessCreditCardComponent } from '../../cards/fitness-credit-card';
import { TuReportFetch } from '../../data/report-data';
import { SideBySide } from '../../display/side-by-side';
import { pageParts } from '../../forms/page-parts';
import { dialogHost } from '../../overlay/modal-dialog';
import { CurrentPage } from '../../page/current-page';
import { AlertFrame } from '../alert-frame';
import { type AlertView, alertViews } from '../brain-alert';
import { type Dismissal, DismissReasons, dismissalsOf } from '../dismiss-reasons';
import { OfferAlert } from '../offer-alert';

/** The names that partners get for the place of these alerts, if they differ from those of other alerts. */
const sources: Partial<Record<AlertView, string>> = { tasks: 'tasks-credit-card-savings' };

/** Recommends a card that would cost less than one of the member's cards. */
@Component({
  selector: 'cc-savings',
  imports: [AlertFrame, FitnessCreditCardComponent, pageParts, SideBySide],
  templateUrl: 'card-savings-alert.html',
  styles: `
    fitness-credit-card {
      margin-top: 16px;
    }
  `,
  styleUrl: 'alert.scss',
})
export class CardSavingsAlert extends OfferAlert {
  /** The details are closed at first, because the offer shows without them. */
  override readonly expanded = signal(false);

  private readonly _dialog = dialogHost();
  private readonly _current = inject(CurrentPage);

  protected readonly savings = computed(() => this.braindata().creditCardSavingsAlert);
  /** The member's own card. It is unknown to visitors who aren't signed in. */
  protected readonly currentTradeLine = computed(() =>
    this.cards().find(({ tradeLineLogicalId: id }) => id === this.savings()?.tradeLine.tradeLineLogicalId),
  );
  protected readonly rows = computed(() => {
    const savings = this.savings();
    return savings ? comparedRows([savings.userCard, savings.recommendedCard], savings.untilPayoff) : [];
  });
  protected readonly bullets = computed(() => {
    const record = this.creditCard();
    const card = record && new CreditCard(record);
    return [
      { title: 'Rewards', items: card?.getRewards() ?? [] },
      { title: 'More About the Card', items: card?.getDescriptionArray() ?? [] },
    ].filter(({ items }) => items.some(Boolean));
  });
  protected readonly section = computed(() => (this.view() === 'offers' ? 'creditCardSavings' : ''));

  override readonly cc_utm = computed(() => ({
    vlm: 1,
    uuid: this.braindata().uuid,
    utm_source: sources[this.view()] ?? alertViews[this.view()].source,
    utm_action: 'apply-now',
    utm_type: this.braindata().alertType,
    utm_content: this.savings()?.cardSavings,
    utm_term: 'generic',
    utm_medium: 'app',
    utm_campaign: 'basic',
  }));

  /** The question which card is better needs some time, so only two pages ask it. */
  override readonly dismissals = computed(() =>
    dismissalsOf(this.content()).filter(
      ({ act }) =>
        act !== DismissReasons.BETTER || (['tasks', 'account'].includes(this.view()) && this.cards().length > 0),
    ),
  );

  override OnFeedback(answer: Dismissal): void {
    if (answer.act === DismissReasons.BETTER && answer.card) void this._Better(answer, answer.card);
    else super.OnFeedback(answer);
  }

  protected override _Replace(reason: string): Promise<void> {
    return this._OtherCard(reason);
  }

  private async _Better({ reason }: Dismissal, card: TradelineRecord): Promise<void> {
    this.dismissing.set('');
    const saved = await this._Edit(card);
    super.OnFeedback({ act: saved ? DismissReasons.BETTER : DismissReasons.BETTER_CANCELED, reason });
  }

  /**
   * Lets the member correct the terms of their card, and then loads the alert again. Returns false if there is no current
   * alert any more.
   */
  protected async EditTrade(): Promise<boolean> {
    const trade = this.currentTradeLine();
    if (!trade || !(await this._Edit(trade))) return true;
    const cards = await TuReportFetch().then(
      ({ accounts }) => accounts.tradelines.opened['credit-card'] ?? [],
      () => this.cards(),
    );
    return this.OnRefresh(cards);
  }

  private async _Edit({ tradeLineLogicalId }: TradelineRecord): Promise<boolean> {
    const saved = await present(this._dialog, tradeLineLogicalId, this.view() === 'offers' ? 'Regular APR' : undefined);
    // The card's own page shows the same terms, so it must be updated.
    if (saved && this.view() === 'account') await this._current.DataRetry();
    return saved;
  }

  /** Shows the calculation. If the member corrects the terms of their card meanwhile, it opens again afterwards. */
  protected async OpenSavingsAlert(): Promise<void> {
    let edits = false;
    const editTrade = (): void => {
      edits = true;
      void this._dialog.Close();
    };
    const { uuid: alert_id, productId: cardid = '' } = this.braindata();
    await this._dialog.Ask(SavingsAlertsOvComp, { alert_id, cardid, editTrade });
    if (!edits) return;
    const applies = await this.EditTrade();
    if (applies && !this._destroyed.destroyed) await this.OpenSavingsAlert();
  }
}
