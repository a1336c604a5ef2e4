/*
 * Lists the products of the store or the member's past purchases, and opens a details dialog for
 * one of them. The guard loads both lists in one response; the tab and the type filter then only
 * choose from it, without further requests. ShowDetails works out beforehand whether the product
 * is already bought or what prevents buying it, passes that to the dialog, and acts on the result
 * by navigating, offering an upgrade or loading the data again.
 */
import { Component, computed, linkedSignal, signal } from '@angular/core';
import { MatButtonToggleModule } from '@angular/material/button-toggle';
import type { StoreItem, StorePageData } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { plainText } from '../../../shared/util/sanitize';
import { ShowAuthorizationError } from '../credit-builder/access';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import type { Obstacle } from './store-product-details';

class StoreGuard extends RouteGuard<StorePageData> {
  override readonly access = 'full';

  async onEnter(): Promise<StorePageData> {
    return accepted(await API.fetchV3({ method: 'GET', action: 'creditaccount/store', retry: 1, silent: true }));
  }
}

const all = 'All';

/** Digital products that members buy with the credit account. */
@Component({
  selector: 'store-page',
  imports: [MatButtonToggleModule, pageParts],
  templateUrl: 'store-page.html',
  styleUrl: 'store-page.scss',
})
export class StorePage extends VelmoraPage<StorePageData> {
  protected readonly is_own = isOnOwnAccount();
  protected readonly active_tab = signal<'store' | 'past_purchases'>('store');
  /**
   * The types in order of first appearance, without duplicates: Book, Game, Book gives All, Book,
   * Game.
   */
  protected readonly typeValues = computed(() => [all, ...new Set(this.data().products.map(({ type }) => type))]);
  protected readonly typeSelected = linkedSignal<readonly string[], string>({
    source: this.typeValues,
    // Runs when the list of types changes. A chosen type survives new data if a product still has
    // it. Otherwise, and at the start, this falls back to All, as a type that is gone would leave
    // the list empty.
    computation: (types, before) => (before && types.includes(before.value) ? before.value : all),
  });
  /**
   * If All is selected, it is found in the pair for each product, so nothing is filtered out.
   */
  protected readonly products = computed(() =>
    this.data().products.filter(({ type }) => [all, type].includes(this.typeSelected())),
  );
  protected readonly purchases_products = computed(() => this.data().purchases_products);
  protected readonly shown = computed(() =>
    this.active_tab() === 'store' ? this.products() : this.purchases_products(),
  );
  protected readonly plain = plainText;

  private readonly _dialog = dialogHost();

  protected ChangeTab(tab: 'store' | 'past_purchases'): void {
    this.active_tab.set(tab);
  }

  protected SelectType(type: string): void {
    this.typeSelected.set(type);
  }

  protected async ShowDetails(
    product: StoreItem,
    purchased = this.purchases_products().some(({ id }) => id === product.id),
  ): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const { StoreProductDetailsComponent } = await import('./store-product-details');
    const result = await this._dialog.Ask(StoreProductDetailsComponent, {
      product,
      purchased,
      obstacle: purchased ? null : this._ObstacleTo(product),
      overdue_since: this.data().pastDueSinceStr ?? '',
    });
    if (result === 'payment') navigateTo('/credit-builder/payment');
    else if (result === 'account') navigateTo('/credit-builder');
    else if (result === 'upgrade') await openUpsell(this._dialog, 'credit-builder');
    // The product may have been bought, no matter how the dialog was closed.
    else if (!purchased) await this.DataRetry();
  }

  private _ObstacleTo({ id }: StoreItem): Obstacle | null {
    // The order decides which reason is given if several apply: a member on the free plan with an
    // overdue payment gets 'delinquent', and the credit counts only when nothing else stands in
    // the way.
    const { pastDueSinceStr, hasAccount, affordable } = this.data();
    if (pastDueSinceStr) return 'delinquent';
    if (onFreePlan()) return 'basic';
    if (!hasAccount) return 'no-account';
    // A product without an entry in affordable counts as not affordable.
    return affordable[id] ? null : 'insufficient-credit';
  }
}

export const RoutePageModule = pageRoutes(StorePage, StoreGuard);
