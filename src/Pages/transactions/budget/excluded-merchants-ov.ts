import { Component, linkedSignal, output, signal } from '@angular/core';
import cross from '@phosphor-icons/core/regular/x.svg';
import { API } from '../../../shared/api/api';
import { LocalStorage } from '../../../shared/core/stored';
import { accepted } from '../../../shared/data/data-module';
import { Icon } from '../../../shared/display/icon';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** Merchants whose transactions don't need a review. The member can include them again. */
@Component({
  selector: 'excluded-merchants-ov',
  imports: [Icon],
  template: `
    <div class="qf-dialog">
      <h2>Excluded merchants</h2>
      @if (merchants().length) {
        <p>
          Transactions from the following merchants will not be marked for review and will be automatically confirmed.
        </p>
        <ul>
          @for (name of merchants(); track name) {
            <li>
              <span class="qf-name">{{ name }}</span>
              <button
                class="qf-icon-btn"
                type="button"
                [attr.aria-label]="'Review ' + name + ' again'"
                [class.loadactive]="removing().includes(name)"
                [attr.aria-busy]="removing().includes(name)"
                (click)="RemoveMerchant(name)"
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
        <button class="blue" type="button" (click)="closeDialog?.()">Got It</button>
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
export class ExcludedMerchantsOV extends OverlayContent<{ merchants: readonly string[] }, void> {
  readonly onMerchantRemoved = output<string>();

  protected readonly cross = cross;
  protected readonly merchants = linkedSignal(() => [...this.data().merchants].sort());
  protected readonly removing = signal<readonly string[]>([]);

  protected async RemoveMerchant(name: string): Promise<void> {
    if (this.removing().includes(name)) return;
    this.removing.update((names) => [...names, name]);
    try {
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/review/update-settings',
        data: { merchantName: name, excludeMerchant: false },
        events: false,
      });
      LocalStorage.set('tr_review_sett', accepted(answer));
      this.merchants.update((names) => names.filter((merchant) => merchant !== name));
      this.onMerchantRemoved.emit(name);
    } catch {
      // The merchant stays in the list, so that the member can try again.
    }
    this.removing.update((names) => names.filter((merchant) => merchant !== name));
  }
}
