/*
 * Loads one bill by the id in the route and shows it with its payments. The guard fetches the data
 * on entering, and the page derives its name, texts and lists from it. One signal, switched by the
 * member, decides how much of the payment list is shown.
 */
import { Component, computed, signal } from '@angular/core';
import type { BillDetails } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { plainText } from '../../../shared/util/sanitize';
import { cents, formatMoney } from '../../../shared/util/money';
import { billName, onTimeText, shownTransactions } from './bills';

class CreditBuilderDetailsGuard extends RouteGuard<BillDetails> {
  override readonly access = 'full';

  async onEnter({ params }: Address): Promise<BillDetails> {
    // The action keeps its `:id` placeholder; the id itself travels in `params`.
    const action = 'creditaccount/bills/:id';
    const answer = await API.fetchV3({ method: 'GET', action, params: { id: params['id'] }, retry: 1, silent: true });
    return accepted(answer);
  }
}

/** A bill with its payments. */
@Component({
  selector: 'credit-builder-details-page',
  imports: [pageParts],
  templateUrl: 'credit-builder-details-page.html',
  styleUrls: ['tabs.scss'],
  styles: `
    .qf-row::before {
      left: 20px !important;
    }
    .more {
      padding: 8px 20px 16px;
    }
  `,
})
export class CreditBuilderDetailsPage extends VelmoraPage<BillDetails> {
  /**
   * The fallback applies after the name is reduced to plain text, so a name of which nothing
   * remains also becomes "Bill".
   */
  protected readonly name = computed(() => plainText(billName(this.data().bill)) || 'Bill');
  protected readonly on_time = computed(() => onTimeText(this.data().bill));
  protected readonly transactions = computed(() => this.data().transactions);
  /** The latest payment of a reported bill, which is shown above the others. */
  protected readonly newest = computed(() => (this.data().reported ? this.transactions()[0] : undefined));
  protected readonly show_more_transactions = signal(false);
  protected readonly shown = computed(() =>
    shownTransactions(this.transactions(), this.data().reported, this.show_more_transactions()),
  );
  /**
   * Counts all payments, including the one shown as the newest: 5 give false, 6 give true.
   */
  protected readonly has_more = computed(() => this.transactions().length > 5);
  /**
   * Held as a field because a template can only call members of its component.
   */
  protected readonly cents = cents;
  /**
   * Amounts become cents first, since `formatMoney` expects cents.
   */
  protected readonly money = (amount: number): string => formatMoney(this.cents(amount));

  protected ToggleMoreTransactions(): void {
    this.show_more_transactions.update((whole) => !whole);
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderDetailsPage, CreditBuilderDetailsGuard);
