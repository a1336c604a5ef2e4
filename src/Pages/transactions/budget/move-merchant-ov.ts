/*
 * Asks for a merchant and a bucket and closes with the pair. It changes nothing itself: the caller
 * receives the merchant's name and the bucket's id and has to make the move.
 */
import { Component, computed, linkedSignal } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface MoveMerchantData {
  merchants: string[];
  /** The buckets to choose from. */
  buckets: { id: number; name: string }[];
  /** The only month that changes, such as "December 2026". */
  month: string;
}

/** Moves a merchant's transactions to another bucket, for one month. */
@Component({
  selector: 'move-merchant-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Move()">
      <h2>Move a merchant</h2>
      <p>Your {{ data().month }} purchases there will count toward the other bucket.</p>
      <ng-dropdown label="Merchant" [items]="data().merchants" [(value)]="merchant" />
      <ng-dropdown label="Bucket" [items]="buckets()" [(value)]="bucket" />
      <div class="qf-dialog-actions">
        <button class="qf-button">Move</button>
      </div>
    </form>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class MoveMerchantOv extends OverlayContent<MoveMerchantData, { merchant: string; bucketId: number }> {
  /**
   * The first merchant is preselected and the dropdown can overwrite it. With an empty list this
   * is undefined, and Move does nothing.
   */
  protected readonly merchant = linkedSignal(() => this.data().merchants[0]);
  protected readonly buckets = computed(() => this.data().buckets.map(({ name }) => name));
  protected readonly bucket = linkedSignal(() => this.buckets()[0]);

  protected Move(): void {
    const merchant = this.merchant();
    // The dropdown works with names, so the id is looked up again from the chosen name. This
    // relies on bucket names being distinct.
    const to = this.data().buckets.find(({ name }) => name === this.bucket());
    if (merchant && to) this.closeDialog?.({ merchant, bucketId: to.id });
  }
}
