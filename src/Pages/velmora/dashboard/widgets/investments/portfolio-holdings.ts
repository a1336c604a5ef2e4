/*
 * Sums up the member's holdings and lists the largest together with the cash. The raw records are
 * first aggregated into rows, which feed both the summary and the shortened list, so the two
 * agree. Account names come from a shared service that the constructor asks to load its accounts.
 * Opening or adding a holding leads to a page or a dialog, and a change made in a dialog is only
 * announced with an event, as the card doesn't edit its own values.
 */
import { Component, computed, inject } from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { HoldingEntry } from '../../../../../shared/investments/holding-entry';
import {
  aggregateHoldings,
  changeDay,
  type HoldingRow,
  sortHoldings,
  summarize,
} from '../../../../../shared/investments/holdings';
import { addHolding, openRow, stockAddress } from '../../../../../shared/investments/open-holding';
import { dialogHost } from '../../../../../shared/overlay/modal-dialog';
import { mayEdit } from '../../../../../shared/session/user-session';
import { formatMoney } from '../../../../../shared/util/money';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { SyncOffer } from '../parts/sync-offer';

/**
 * The limit for the listed rows only. Cash has a row of its own and doesn't count.
 */
const most = 7;

/** The member's investments, the largest first, with a button to add one. */
@Component({
  selector: 'portfolio-holdings-widget',
  imports: [HoldingEntry, pageParts, SyncOffer, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (may_edit) {
        <button head class="qf-icon-btn" type="button" aria-label="Add a holding" (click)="AddHolding()">
          <qf-icon [src]="plus" />
        </button>
      }
      @if (rows().length || cash()) {
        <div class="sum">
          <qf-figure [cents]="summary().total_value" />
          @if (summary().day_change; as change) {
            <qf-delta [change]="change" [since]="changeDay(summary().priced_at)" />
          }
        </div>
        @for (row of rows(); track row.symbol) {
          <holding-entry
            [row]="row"
            [may_edit]="may_edit"
            (open)="OpenHolding(row, row.has_page)"
            (fix)="OpenHolding(row)"
          />
        }
        @if (cash(); as amount) {
          <div class="qf-row">
            <span class="qf-tile" aria-hidden="true">$</span>
            <span class="qf-row-main"><span class="qf-name">Cash</span></span>
            <span class="qf-row-end qf-money">{{ money(amount) }}</span>
          </div>
        }
        <button class="qf-link" type="button" (click)="_Open('portfolio')">View Details</button>
      } @else {
        <sync-offer section="portfolio">
          No holdings found. Add or update your accounts to see your holding details.
        </sync-offer>
      }
    </widget-card>
  `,
  styles: `
    .sum {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 0 12px;
    }
    /* The rows have the padding of the card themselves. */
    holding-entry,
    .qf-row {
      width: auto;
      margin: 0 -20px;
    }
    .qf-link {
      margin-top: 8px;
    }
  `,
})
export class PortfolioHoldings extends WidgetBase<'#INVESTMENT_HOLDINGS'> {
  protected readonly plus = plus;
  /**
   * Read once when the card is created. It decides about the add button and is handed to each row.
   */
  protected readonly may_edit = mayEdit();
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  private readonly _records = computed(() => this.values()?.holdings ?? []);
  /**
   * An account whose name comes back empty is shown as '--'.
   */
  private readonly _all = computed(() =>
    aggregateHoldings(this._records(), (id) => this._service.GetAccountName(id) || '--'),
  );
  /**
   * Built from the complete rows and not from the listed ones, so the total includes holdings that
   * the list leaves out.
   */
  protected readonly summary = computed(() => summarize(this._records(), this._all()));
  protected readonly changeDay = changeDay;
  protected readonly money = formatMoney;
  /**
   * An amount of 0 hides the cash row. If there are no rows either, the template shows the sync
   * offer instead of a total.
   */
  protected readonly cash = computed(() => this.summary().cash);
  /**
   * Sorted before it is cut, otherwise the first seven to arrive would be kept whatever their
   * value. Of 9 holdings, 7 are listed while the total covers all 9.
   */
  protected readonly rows = computed(() => sortHoldings(this._all(), 'value', 'up').slice(0, most));

  constructor() {
    super();
    // A constructor can't await, so the card is built without waiting for the accounts.
    void this._service.LoadAccounts();
  }

  /** Synced holdings have a page with their market price. Others open a form. */
  protected async OpenHolding(row: HoldingRow, synced = false): Promise<void> {
    // The template passes has_page when a row is opened but nothing when it is fixed, so fixing
    // leads to the form even for a holding that has a page.
    if (synced) this._Open(stockAddress(row.symbol));
    else if (await openRow(this._dialog, row, this._records())) this._Changed();
  }

  protected async AddHolding(): Promise<void> {
    if (await addHolding(this._dialog, { returnTo: '/dashboard/investing' })) this._Changed();
  }

  /**
   * Called only after a dialog has reported a change. Whoever listens to the event has to act on
   * it, since nothing is reloaded here.
   */
  private _Changed(): void {
    this.event.emit({ type: 'accounts-changed' });
  }
}
