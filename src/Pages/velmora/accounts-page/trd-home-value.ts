/*
 * Shows the home linked with a loan and lets members who may edit choose another or add one. The
 * loaded properties are the shared state: the linked home, the dropdown's entries and the shown
 * value are derived from them. One effect loads the properties when the tradeline changes, and a
 * second asks for an estimate when the home changes. Linking or adding a home doesn't set it
 * directly but loads the properties again, from which the new home follows.
 */
import { Component, computed, effect, input, signal } from '@angular/core';
import type { AssetRecord, HomeValue } from '../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { addAsset } from '../../../shared/assets/add-asset';
import { GetAssets, GetHomeValue } from '../../../shared/assets/asset-data';
import { isComplete } from '../../../shared/assets/asset-form';
import { HomeValuation } from '../../../shared/assets/home-valuation';
import { change } from '../../../shared/change/change';
import { LinkAssetWithLoan } from '../../../shared/data/account-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { mayEdit } from '../../../shared/session/user-session';
import { cents, formatTotal } from '../../../shared/util/money';
import { idOf } from './account-facts';
import { assetOf, valueNow } from './loan-asset';

/** The home that a mortgage paid for, and its value. */
@Component({
  selector: 'home-value',
  imports: [HomeValuation, pageParts],
  template: `
    <div class="qf-card-head">
      <h2 id="home-value">Home value</h2>
      @if (home(); as home) {
        <a class="qf-link" [routerLink]="['/accounts', home.id]" [attr.aria-label]="'View Details of ' + home.name">
          View Details
        </a>
      }
    </div>
    @if (home(); as home) {
      <qf-figure [cents]="cents()" />
      @if (home.estimated) {
        <home-valuation [report-date]="value().lastUpdated" />
      } @else {
        <p class="qf-support qf-muted">
          The value you have provided for this property is {{ total(cents()) }}.
          @if (zillow()?.value === null) {
            Unfortunately, we could not get an updated value for this address from Zillow.
          }
        </p>
      }
    }
    @if (!loaded()) {
      <span class="qf-skeleton"></span>
    } @else if (may_edit) {
      @if (properties().length) {
        <ng-dropdown
          third
          usemap
          hasExternalLinkOption
          externalLinkOptionText="Add Property"
          placeholder="Select"
          labelledby="home-value"
          [items]="names()"
          [itemsMap]="ids()"
          [disabled]="link.busy()"
          [value]="home()?.id ?? ''"
          (valueChange)="InputSetProperty($event)"
          (onExternalLinkTap)="OpenPropertyDetailsOverlay()"
        />
      } @else {
        <button class="qf-link" type="button" (click)="OpenPropertyDetailsOverlay()">Add Property</button>
      }
    }
  `,
  styles: `
    p {
      margin: 0;
    }
    ng-dropdown {
      display: block;
      margin-top: 12px;
    }
    .qf-skeleton {
      height: var(--qf-touch);
    }
  `,
  // Members who can't link a home only see this card if a home is already linked.
  host: { class: 'qf-card', role: 'region', 'aria-labelledby': 'home-value', '[hidden]': '!may_edit && !home()' },
})
export class TrdHomeValue {
  readonly tradeline = input.required<TradelineRecord>();

  /**
   * Read once when the card is created.
   */
  protected readonly may_edit = mayEdit();
  protected readonly total = formatTotal;
  protected readonly properties = signal<AssetRecord[]>([]);
  /**
   * Tells homes that aren't loaded yet from having none, as the list is empty in both cases. Until
   * it is true, the template shows a placeholder instead of the button to add a property.
   */
  protected readonly loaded = signal(false);
  /**
   * The dropdown pairs names and ids by position, so both have to keep the order of the
   * properties.
   */
  protected readonly names = computed(() => this.properties().map(({ name }) => name));
  protected readonly ids = computed(() => this.properties().map(({ id }) => id));
  protected readonly home = computed(() => assetOf(this.tradeline(), this.properties()));
  /** The latest estimate. It has no value if the address is unknown. */
  protected readonly zillow = signal<HomeValue | null>(null);
  protected readonly value = computed(() => valueNow(this.home(), this.zillow()));
  protected readonly cents = computed(() => cents(this.value().value));

  /**
   * The loan is read when the change is sent, and goes out as a list with one entry. The template
   * disables the dropdown while the change is busy.
   */
  protected readonly link = change({
    send: (id: string, once) => LinkAssetWithLoan(id, [idOf(this.tradeline())], [], once),
    says: () => ['the home of this loan', 'was changed'],
  });

  private readonly _dialog = dialogHost();

  constructor() {
    effect(() => {
      // Read only so that the effect depends on it. _Load doesn't use the tradeline itself, so
      // without this line a new one wouldn't start a load.
      this.tradeline();
      void this._Load();
    });
    // Also runs when a reload brings a new record for the same home, because signals compare
    // objects by reference.
    effect(() => void this._AskValuation(this.home()));
  }

  protected async InputSetProperty(id: string): Promise<void> {
    await this.link.run(id);
    // Has to wait for the change, or the list could still be the one from before it.
    await this._Load();
  }

  /** Adds a home and links it with this loan. */
  protected async OpenPropertyDetailsOverlay(): Promise<void> {
    // Read before the dialog opens, so the home is linked with the loan shown at that moment even
    // if the input changes meanwhile.
    const loanLinkId = idOf(this.tradeline());
    if (await addAsset(this._dialog, 'property', { loanLinkId, came_from: 'accounts' })) await this._Load();
  }

  /** Loads the member's homes. If that fails, a new one can still be added. */
  private async _Load(): Promise<void> {
    const assets = await GetAssets().catch((): AssetRecord[] => []);
    this.properties.set(assets.filter(({ kind }) => kind === 'property'));
    // Set last, when the list is in place. It is also reached after a failed request, which counts
    // as an empty list; otherwise the placeholder would stay.
    this.loaded.set(true);
  }

  private async _AskValuation(home?: AssetRecord): Promise<void> {
    // Cleared first, so that the estimate of the previous home isn't used for the new one while
    // the request runs.
    this.zillow.set(null);
    if (!home || !isComplete(home)) return;
    const { addressLine1 = '', addressLine2, zipcode = '' } = home;
    // A failure gives null and not an estimate whose value is null. The template's note about
    // Zillow tests for the latter, so it stays hidden after a failed request.
    const estimate = await GetHomeValue({ addressLine1, addressLine2, zipcode }, home.id).catch(() => null);
    // The home may have changed during the request. A late answer for an earlier record is
    // dropped, and the effect asks again for the current one.
    if (home === this.home()) this.zillow.set(estimate);
  }
}
