import { afterNextRender, Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { createHolding, openHolding } from '../../../shared/investments/open-holding';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { mayEdit } from '../../../shared/session/user-session';
import { holdingGroups } from './holding-groups';

/** The securities and cash in an investment account. */
@Component({
  selector: 'trd-holdings',
  imports: [pageParts],
  templateUrl: 'trd-holdings.html',
  styleUrl: 'trd-holdings.scss',
  host: { class: 'qf-group' },
})
export class TrdHoldings {
  readonly holdings = input.required<HoldingRecord[]>();
  readonly account_id = input<string>();
  readonly account_name = input('');
  readonly is_synced = input(false);

  protected readonly manual_tooltip_content =
    'Please update the latest values for these holdings, as we were unable to retrieve them automatically.';

  protected readonly holdingData = computed(() => holdingGroups(this.holdings(), this.account_id()));
  /** Holdings can only be added to accounts that aren't synced. */
  protected readonly eligible_add_holding = computed(() => !this.is_synced() && mayEdit());
  private readonly _current = inject(CurrentPage);
  private readonly _dialog = dialogHost();

  constructor() {
    // A link on a stock's page opens one holding here. If the member closes it without a change, they return to that
    // page.
    const { hld: symbol, 'come-back': comes_back } = inject(ActivatedRoute).snapshot.queryParams;
    afterNextRender(async () => {
      if (symbol && !(await this.Open(String(symbol))) && comes_back) this._current.Back();
    });
  }

  /** Opens a holding. Returns true if it was changed. */
  protected async Open(symbol: string): Promise<boolean> {
    const own = this.holdings().filter(({ accountId }) => accountId === this.account_id());
    const holding = own.find((entry) => entry.symbol.toLowerCase() === symbol.toLowerCase());
    if (!holding || !(await openHolding(this._dialog, holding, this.account_name()))) return false;
    await this._Refresh();
    return true;
  }

  protected async AddHolding(): Promise<void> {
    if (await createHolding(this._dialog, this.account_id())) await this._Refresh();
  }

  private async _Refresh(): Promise<void> {
    await this._current.DataRetry();
  }
}
