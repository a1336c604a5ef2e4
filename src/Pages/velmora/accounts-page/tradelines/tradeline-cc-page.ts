/*
 * Shows a credit card with its next payment, its transactions and ways to save on it. The guard
 * extends the common account data with savings alerts and a list of cards, and the page hands both
 * to qm-improve.
 */
import { Component } from '@angular/core';
import type { ImprovementAlertRecord } from '../../../../../contract/programme.ts';
import type { TradelineRecord } from '../../../../../contract/report.ts';
import { openAccounts } from '../../../../shared/credit/analysis';
import { TuReportFetch } from '../../../../shared/data/report-data';
import { EventsFetch } from '../../../../shared/improvement/fitness-data';
import { QMImprove } from '../../../../shared/improvement/qm-improve';
import { type Address, pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, type TradelinePageData, TradelinePageGuard } from '../tradeline-page';
import { TrdUpcomingPayment } from '../trd-upcoming-payment';

interface CreditCardData extends TradelinePageData {
  /** Cards that would be cheaper than this one. */
  savingsAlerts: ImprovementAlertRecord[];
  /** All of the member's cards. */
  cards: TradelineRecord[];
}

class TradelineCreditCardGuard extends TradelinePageGuard {
  /**
   * Fails if the common data or the report can't be loaded; only the alerts have a fallback.
   */
  override async onEnter(address: Address): Promise<CreditCardData> {
    // The three requests run side by side. The report is requested here too, because the base
    // guard returns a single tradeline and not the report it came from.
    const [base, report, alerts] = await Promise.all([
      super.onEnter(address),
      TuReportFetch(),
      // The page also works without them.
      EventsFetch().then(
        ({ ccSavingsAlerts }) => ccSavingsAlerts,
        () => [],
      ),
    ]);
    const { tradeLineLogicalId: id } = base.tradeline;
    // Keeps the alerts about this card: with id A, alerts for A and B leave only the one for A. An
    // alert without a creditCardSavingsAlert doesn't match a card that has an id.
    const savingsAlerts = alerts.filter(
      ({ creditCardSavingsAlert }) => creditCardSavingsAlert?.tradeLine.tradeLineLogicalId === id,
    );
    // Takes the cards from the whole report, so unlike the alerts they aren't limited to the card
    // of this page.
    return { ...base, savingsAlerts, cards: openAccounts(report, 'credit-card') };
  }
}

@Component({
  selector: 'tradeline-cc-page',
  imports: [QMImprove, TradelineLayout, TrdRecentTransaction, TrdUpcomingPayment],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().recurringData; as bill) {
        <upcoming-payment [account_id]="account_id()" [recurring-data]="bill" />
      }
      <recent-transaction [data]="data()" />
      <qm-improve
        view="account"
        heading="Save on This Card"
        [data]="data().savingsAlerts"
        [report-cc-data]="data().cards"
      />
    </tradeline-layout>
  `,
})
export class TradelineCreditCard extends TradelinePage<CreditCardData> {}

export const RoutePageModule = pageRoutes(TradelineCreditCard, TradelineCreditCardGuard);
