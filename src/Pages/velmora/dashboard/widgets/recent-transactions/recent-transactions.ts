/*
 * Lists the transactions from the card's values, five at first, with a toggle for the others and a
 * link to the full page. WidgetBase loads and sets the values; the computed signals here derive
 * the rows and the empty text from them and from the dashboard's options. The card doesn't change
 * its list after an edit: it emits an event, and the rows follow when the base sets new values.
 */
import { Component, computed, inject, signal } from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { TransactionItemComp, type TransactionRowEvent } from '../../../../../shared/transactions/row/transaction-item';
import { mayEdit } from '../../../../../shared/session/user-session';
import { selectedBy } from '../parts/figure-link';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { WidgetOptionsService } from '../widget-options-service';

/**
 * With 5 transactions there is no toggle; with 6 there is one, and it hides a single row.
 */
const few = 5;

/** The member's latest transactions. They can be edited here, and new ones can be added. */
@Component({
  selector: 'recent-transactions',
  imports: [pageParts, TransactionItemComp, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (may_edit()) {
        <button
          head
          class="qf-icon-btn"
          type="button"
          aria-label="Add transaction"
          (click)="event.emit({ type: 'add-transaction' })"
        >
          <qf-icon [src]="plus" />
        </button>
      }
      <div class="rows">
        @for (transaction of shown(); track transaction.id) {
          <transaction-item show_inner_date [fixed]="!may_edit()" [item]="transaction" (onEdit)="OnEdit($event)" />
        }
      </div>
      @if (transactions().length) {
        <div class="links">
          @if (transactions().length > few) {
            <button class="qf-link" type="button" [attr.aria-expanded]="all()" (click)="OnContentToggle()">
              {{ all() ? 'Show less' : 'Show more' }}
            </button>
          }
          <a class="qf-link" routerLink="/transactions" [queryParams]="listed()">Show all</a>
        </div>
      } @else {
        <p class="qf-muted">{{ none() }}</p>
        @if (may_edit()) {
          <button class="qf-button blue-brds" type="button" (click)="event.emit({ type: 'add-transaction' })">
            Add Transactions
          </button>
        }
      }
    </widget-card>
  `,
  styles: `
    /* The rows have the padding of the card themselves. */
    .rows {
      margin: 0 -20px;
    }
    .links {
      display: flex;
      justify-content: space-between;
      margin-top: 12px;
    }
  `,
})
export class RecentTransactions extends WidgetBase<'#RECENT_TRANSACTIONS'> {
  protected readonly plus = plus;
  protected readonly may_edit = mayEdit;
  protected readonly options = inject(WidgetOptionsService);
  /**
   * A template can read members of its class but not constants of the module, so this and the icon
   * are fields too.
   */
  protected readonly few = few;
  protected readonly all = signal(false);
  /**
   * Empty while the values are null as well as when none were sent. The frame doesn't display its
   * content in the first case, so the empty text is seen only after loading.
   */
  protected readonly transactions = computed(() => this.values()?.transactions ?? []);
  protected readonly listed = computed(() => selectedBy(this.widgetService));
  /** The dashboard can be limited to some labels. */
  protected readonly none = computed(() => {
    // A missing dashboard, missing options and an empty list all count as no limit.
    const labels = this.options.dashboard()?.customizationOptions?.labels ?? [];
    if (!labels.length) return 'No transactions yet.';
    // The labels Food and Rent give: No transactions have the label “Food” or “Rent”.
    return `No transactions have the label ${labels.map((label) => `“${label}”`).join(' or ')}.`;
  });
  /**
   * An end of undefined makes slice run to the end of the list.
   */
  protected readonly shown = computed(() => this.transactions().slice(0, this.all() ? undefined : few));

  constructor() {
    super();
    // The rows need names and icons from the service.
    const service = inject(TransactionsService);
    // Neither call is awaited, so the card doesn't wait for them before it draws.
    void service.LoadAccounts();
    void service.LoadCategories();
  }

  protected OnContentToggle(): void {
    this.all.update((all) => !all);
    // The number of rows has changed, and with it the card's height.
    this.event.emit({ type: 'content' });
  }

  /**
   * An update can affect other cards, so it is announced as a change of accounts. Other row events
   * only concern the layout.
   */
  protected OnEdit({ is_update }: TransactionRowEvent): void {
    // An opened row changes the card's height.
    this.event.emit({ type: is_update ? 'accounts-changed' : 'content' });
  }
}
