import { Component, computed, Directive, viewChild } from '@angular/core';
import { TimelineEvent } from '../../../../../shared/timeline/timeline-event';
import { ManageCreditLock } from '../../../../../shared/credit-lock/manage-credit-lock';
import { onFreePlan } from '../../../../../shared/plans/plan-names';
import { AlertsWidget } from '../parts/alerts-widget';
import { BulkConfirm } from '../parts/bulk-confirm';
import { SyncOffer } from '../parts/sync-offer';
import { WidgetCard } from '../parts/widget-card';

/** The base of cards with alerts from monitoring. Their texts may contain links that open the credit lock. */
@Directive({ host: { '(click)': '_lock().OnClickDataLink($event)' } })
abstract class WatchWidget extends AlertsWidget<'#IDENTITY_ALERTS' | '#TRANSACTION_ALERTS'> {
  protected readonly _lock = viewChild.required(ManageCreditLock);
  protected readonly has_more_alerts = computed(() => (this.values()?.total ?? 0) > this.alerts().length);
  /** Nothing is monitored: the plan doesn't include it, or no account is synced. */
  protected readonly off = computed(() => this.values()?.off ?? false);
  protected readonly is_offer = computed(onFreePlan);

  /** The text if there are no alerts. */
  protected abstract readonly nothing: string;
  protected abstract ViewMore(): void;
  /** Opens the page where monitoring can be turned on. */
  protected TurnOn(): void {
    this._Open('identity-protection?jump_to=transactions');
  }
}

/** New alerts about the member's identity. */
@Component({
  selector: 'identity-alerts',
  imports: [BulkConfirm, ManageCreditLock, SyncOffer, TimelineEvent, WidgetCard],
  templateUrl: 'identity-alerts.html',
  styleUrl: '../parts/alerts-widget.scss',
})
export class IdentityAlerts extends WatchWidget {
  protected readonly nothing = 'No new alerts. We keep watching.';
  override readonly bulks = computed(() =>
    this.waiting().length > 1 ? [{ text: 'Confirm all', ids: this.waiting() }] : [],
  );

  protected ViewMore(): void {
    this._Open('identity-protection/alerts');
  }
}

/** Alerts about unusual transactions. */
@Component({
  selector: 'transactions-alerts',
  imports: [BulkConfirm, ManageCreditLock, SyncOffer, TimelineEvent, WidgetCard],
  templateUrl: 'identity-alerts.html',
  styleUrl: '../parts/alerts-widget.scss',
})
export class TransactionAlerts extends WatchWidget {
  protected readonly nothing = 'Nothing unusual. We look through every new transaction.';

  protected ViewMore(): void {
    this._Open('timeline?alerts=spending');
  }
}
