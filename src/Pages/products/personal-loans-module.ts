/*
 * Shows the personal loans list at once without an income, then refines it if one can be loaded.
 * The income lives in a signal; setting it recomputes the description that the product page
 * receives. The amount in the query goes to the button below the list.
 */
import { Component, computed, type OnInit, signal } from '@angular/core';
import { API } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { type ListingAddress, ListingGuard } from '../../shared/listing/listing-guard';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { isOnOwnAccount } from '../../shared/session/user-session';
import { personalLoans, relatedUris } from './personal-kind';
import { PrequalButton } from './prequal-button';
import { ngRelatedUris } from './related-uris';

/** The list of personal loans. It takes the member's income into account, if we know it. */
@Component({
  selector: 'personal-loans-page',
  imports: [ngRelatedUris, PrequalButton, ProductPage],
  template: `
    <product-page [kind]="kind()" [address]="data()">
      <p class="qf-support qf-muted">Quillfin makes it easy to find the best {{ kind().pageName }} online.</p>
      <prequal-button below [amount]="amount()" />
      <ng-related-uris below title="Related Personal Loans Categories" [data]="relatedUris" />
    </product-page>
  `,
  styles: `
    p {
      margin: 0 20px 4px;
    }
  `,
})
export class PersonalLoansPage extends RoutePage<ListingAddress> implements OnInit {
  protected readonly relatedUris = relatedUris;
  /**
   * Stays null until a load succeeds. Null and 0 differ: 0 is an income and limits the list.
   */
  private readonly _income = signal<number | null>(null);
  /**
   * A missing amount, or text that isn't a number, becomes 0, which the button takes as no choice.
   */
  protected readonly amount = computed(() => Number(this.data().query['amt']) || 0);
  protected readonly kind = computed(() => personalLoans(this._income()));

  constructor() {
    super();
    events.emit('$page:type', 'loans');
  }

  ngOnInit(): void {
    // An income in the address wins over the stored one; the test is for the key, so even an empty
    // value counts. The call isn't awaited, so it doesn't hold up the page.
    if (isOnOwnAccount() && !('inc' in this.data().query)) void this._FetchIncome();
  }

  /** If the income can't be loaded, the list isn't limited by it. */
  private async _FetchIncome(): Promise<void> {
    // A rejected call becomes null here, and an answer that carries an error is passed over in the
    // next step.
    const answer = await API.fetchV2({ action: 'settings/GetPrivateInfo', events: false }).catch(() => null);
    if (answer && !answer.error) this._income.set(answer.income);
  }
}

export const RoutePageModule = pageRoutes(PersonalLoansPage, ListingGuard);
