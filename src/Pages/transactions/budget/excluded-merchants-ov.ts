/*
 * Lists the merchants that are left out of reviews and takes them back one at a time. The list
 * starts as a sorted copy of the dialog's data and shrinks only after the service has accepted a
 * removal. Several removals can run side by side, so the merchants with a request under way are
 * kept in removing, apart from the list itself.
 */
import { Component, inject, Injector, linkedSignal, output, runInInjectionContext, signal } from '@angular/core';
import cross from '@phosphor-icons/core/regular/x.svg';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

interface ExcludedMerchants {
  merchants: readonly string[];
  /** What the member calls them. */
  names: Readonly<Record<string, string>>;
}

/** Merchants whose transactions don't need a review. The member can include them again. */
@Component({
  selector: 'excluded-merchants-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Excluded merchants</h2>
      @if (merchants().length) {
        <p>
          Transactions from the following merchants will not be marked for review and will be automatically confirmed.
        </p>
        <ul>
          @for (merchant of merchants(); track merchant) {
            @let name = nameOf(merchant);
            <li>
              <span class="qf-name">{{ name }}</span>
              <button
                class="qf-icon-btn"
                type="button"
                [attr.aria-label]="'Review ' + name + ' again'"
                [busy]="removing().includes(merchant)"
                (click)="RemoveMerchant(merchant)"
              >
                <qf-icon [src]="cross" />
              </button>
            </li>
          }
        </ul>
      } @else {
        <p>
          You have not selected any merchants to be excluded from review. When you review your transactions, you will
          have an option to identify the merchants you would no longer like to review.
        </p>
      }
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="closeDialog?.()">Got It</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0;
      color: var(--qf-muted);
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      min-height: 52px;
    }
    .qf-name {
      flex: 1;
      min-width: 0;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class ExcludedMerchantsOV extends OverlayContent<ExcludedMerchants, void> {
  /**
   * Emitted once for each merchant, after the service has accepted the change.
   */
  readonly onMerchantRemoved = output<string>();

  protected readonly cross = cross;
  /**
   * Falls back to the merchant's own key if the member has no name for it.
   */
  protected readonly nameOf = (merchant: string): string => this.data().names[merchant] ?? merchant;
  /**
   * Sorted by the name on the screen and not by the key. toSorted leaves the readonly input
   * untouched, and the linked signal can be written, which RemoveMerchant needs.
   */
  protected readonly merchants = linkedSignal(() =>
    this.data().merchants.toSorted((a, b) => this.nameOf(a).localeCompare(this.nameOf(b))),
  );
  protected readonly removing = signal<readonly string[]>([]);

  private readonly _service = inject(TransactionsService);
  private readonly _injector = inject(Injector);

  protected async RemoveMerchant(merchant: string): Promise<void> {
    // A second click during the request is ignored, so the same change isn't sent twice.
    if (this.removing().includes(merchant)) return;
    this.removing.update((merchants) => [...merchants, merchant]);
    // Each merchant has a change of its own, because several can be on their way.
    const inclusion = runInInjectionContext(this._injector, () =>
      change({
        send: (merchantName: string, once) =>
          API.fetchV3({
            method: 'POST',
            action: 'budgeting/transactions/review/update-settings',
            data: { merchantName, excludeMerchant: false },
            ...once,
          }),
        says: () => [this.nameOf(merchant), 'was taken back into your reviews'],
      }),
    );
    const included = await inclusion.run(merchant);
    // Done before the result is checked, so the button is usable again after a failure too. With A
    // and B both under way, the end of A leaves B busy.
    this.removing.update((merchants) => merchants.filter((other) => other !== merchant));
    // After a failure the merchant stays in the list.
    if (!included) return;
    this.merchants.update((merchants) => merchants.filter((other) => other !== merchant));
    this.onMerchantRemoved.emit(merchant);
    // Refreshes the transactions to review, which may now include this merchant. Nothing here
    // waits for it.
    void this._service.GetTransactionToReview(true);
  }
}
