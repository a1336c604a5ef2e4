/*
 * Shows one product in a dialog and lets the member buy or download it, or tells why buying isn't
 * possible. The opener passes in the obstacle, which isn't worked out again here; it turns on one
 * of four flags, or none if it is null. A purchase sets bought and keeps the dialog open, while
 * the methods that lead elsewhere close it with a result for the opener to act on. Both requests
 * go through change(), and loading and problem combine their states.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, signal } from '@angular/core';
import check from '@phosphor-icons/core/fill/check-circle-fill.svg';
import type { StoreItem } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { accepted } from '../../../shared/data/data-module';
import { saveFile } from '../../../shared/data/save-file';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { plainText } from '../../../shared/util/sanitize';

export interface ProductDetails {
  product: StoreItem;
  /** The member has already bought this product. */
  purchased: boolean;
  obstacle: Obstacle | null;
  /** The day since which a payment is overdue; empty if none is. */
  overdue_since: string;
}

/** The reason why the member can't buy the product. */
export type Obstacle = 'delinquent' | 'basic' | 'no-account' | 'insufficient-credit';

/** The next page; "store" after a purchase. */
export type ProductResult = 'store' | 'payment' | 'upgrade' | 'account';

/** The details of a product, with a button to buy it. */
@Component({
  selector: 'store-product-details',
  imports: [NgTemplateOutlet, pageParts],
  templateUrl: 'store-product-details.html',
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
    img {
      display: block;
      width: 100%;
      max-height: 240px;
      margin-bottom: 16px;
      border-radius: var(--qf-r-control);
      object-fit: cover;
    }
    .check {
      width: 48px;
      height: 48px;
      margin-bottom: 12px;
      color: var(--qf-good);
    }
  `,
})
export class StoreProductDetailsComponent extends OverlayContent<ProductDetails, ProductResult> {
  protected readonly check = check;
  protected readonly name = computed(() => plainText(this.data().product.name));
  protected readonly price = computed(() => plainText(this.data().product.displayPrice));

  protected readonly show_delinquent_message = computed(() => this.data().obstacle === 'delinquent');
  protected readonly show_not_subscriber_message = computed(() => this.data().obstacle === 'basic');
  protected readonly show_no_account_message = computed(() => this.data().obstacle === 'no-account');
  protected readonly insufficient_balance = computed(() => this.data().obstacle === 'insufficient-credit');

  /**
   * Needed besides data().purchased, which the opener worked out before the dialog appeared and
   * which a purchase here doesn't alter.
   */
  protected readonly bought = signal(false);
  protected readonly purchase = change({
    send: (data: { productId: string }, once) =>
      API.fetchV3({ method: 'POST', action: 'creditaccount/BuyProduct', data, events: false, ...once }),
    says: () => [this.name(), 'was bought'],
  });
  protected readonly download = change({
    send: async (data: { productId: string }) => {
      const action = 'creditaccount/DownloadProduct';
      const file = accepted(await API.fetchV3({ method: 'POST', action, data, events: false }));
      // The file comes as base64 text in the answer, so it is saved from memory and not through a
      // link. Because this is awaited, a failure to save makes the download fail too.
      await saveFile(file.base64, file.fileName, file.type);
    },
    says: () => [this.name(), 'was downloaded'],
  });
  protected readonly loading = computed(() => this.purchase.busy() || this.download.busy());
  /**
   * If both have a problem, the one with the purchase is shown.
   */
  protected readonly problem = (): string => this.purchase.problem() || this.download.problem();

  protected async BuyProduct(): Promise<void> {
    // A purchase that didn't go through leaves bought false and the dialog open, so the member can
    // still see the problem.
    if (!(await this.purchase.run({ productId: this.data().product.id }))) return;
    this.bought.set(true);
  }

  protected async DownloadProduct(): Promise<void> {
    await this.download.run({ productId: this.data().product.id });
  }

  protected ViewContent(): Promise<void> {
    return this.DownloadProduct();
  }

  protected MakePayment(): void {
    this.closeDialog?.('payment');
  }

  protected GoToUpgrade(): void {
    this.closeDialog?.('upgrade');
  }

  /**
   * Closes without a result. The store page then loads its data again, unless the product was
   * already purchased when the dialog opened.
   */
  protected CloseChargedOff(): void {
    this.closeDialog?.();
  }
}
