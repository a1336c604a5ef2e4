import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { HoldingRecord } from '../../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { GetHoldingsData } from '../data/holdings-data';
import { ngFocus } from '../directives/focus';
import { mayReplaceForms } from '../overlay/ask-before-leaving';
import { dialogHost } from '../overlay/modal-dialog';
import { OverlayContent } from '../overlay/overlay-content';
import { DateToText } from '../util/dates';
import { changedFields, isSame } from '../util/diff';
import { cents, formatMoney } from '../util/money';
import { formatNumber } from '../util/numbers';
import { CreateInvestmentOv } from './create-investment-ov';
import { aggregateHoldings, isCash } from './holdings';
import { InvestmentItemComp, type InvestmentRowEvent } from './investment-item';
import { shares } from './shares';

interface HoldingData {
  /** The holding in a single account. */
  holding: HoldingRecord;
  account: string;
  may_edit: boolean;
}

interface Amounts {
  costBasis: number | null;
  marketValue: number | null;
}

const action = 'investments/holdings/:accountId/:symbol';

/**
 * A security or the cash in an account. Returns "updated" after a change, or "account" if the member wants to open the
 * account.
 */
@Component({
  selector: 'holding-ov',
  imports: [InvestmentItemComp, ngFocus, pageParts],
  templateUrl: 'holding-ov.html',
  styleUrl: 'holding-ov.scss',
})
export class HoldingOv extends OverlayContent<HoldingData, 'updated' | 'account'> {
  protected readonly plus = plus;
  protected readonly money = formatMoney;
  protected readonly shares = shares;
  protected readonly count = formatNumber;
  protected readonly cents = cents;
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /** The holding. It is loaded again after one of its activities has changed. */
  protected readonly holding = linkedSignal(() => this.data().holding);
  protected readonly fetching_holding = signal(false);
  /** Whether something was changed. The opener then has to reload its data too. */
  readonly has_update = signal(false);

  protected readonly is_cash = computed(() => isCash(this.holding()));
  /** The same figures as in the list of holdings. */
  protected readonly row = computed(() => aggregateHoldings([this.holding()], () => this.data().account)[0]);
  /** Accounts that aren't synced are updated only by the member. */
  protected readonly is_manual_account = computed(
    () => this.data().may_edit && !this._service.IsAccountSynced(this.holding().accountId),
  );
  protected readonly can_edit_value = computed(
    () => this.is_manual_account() && this.holding().marketValueSource === 'Manual',
  );
  protected readonly can_edit_cost = computed(
    () => !this.is_cash() && (this.is_manual_account() || (this.data().may_edit && this.row()?.costBasis === null)),
  );
  /** Why the figures may be incomplete. For example, the activities may not account for all shares. */
  protected readonly transactionHistoryText = computed(() => {
    const { historyUnits, units, transactions } = this.holding();
    if (this.is_cash()) return '';
    if (this.row()?.costBasis === null) return 'cost-basis';
    if (!transactions.length || historyUnits === units) return '';
    return this._service.IsAccountSynced(this.holding().accountId) ? 'synced-account' : 'transaction-incomplete';
  });
  protected readonly oldest_transaction_date = computed(() => {
    const days = this.holding().transactions.map(({ transactionDatetime }) => transactionDatetime);
    return DateToText(days.sort()[0], { shortM: true });
  });

  protected readonly input = draft({
    start: (): Amounts => ({ costBasis: this.holding().costBasis, marketValue: this.holding().marketValue }),
    check: (input): Partial<Record<keyof Amounts, string>> => {
      const before = this.input.before();
      // An unknown amount can stay unknown if the member enters the other one.
      const isMissing = (key: keyof Amounts): boolean =>
        input[key] === null && (before[key] !== null || isSame(before, input));
      return {
        costBasis: this.can_edit_cost() && isMissing('costBasis') ? 'Please enter an amount.' : '',
        marketValue: this.can_edit_value() && isMissing('marketValue') ? 'Please enter an amount.' : '',
      };
    },
    send: (input, once): Promise<object> => {
      const params = this._place();
      if (this.is_cash()) {
        const data = { amount: input.marketValue ?? 0 };
        return API.fetchV3({ method: 'POST', action: 'investments/holdings/:accountId/cash', params, data, ...once });
      }
      const data = changedFields(this.input.before(), input) as Partial<Record<keyof Amounts, number>>;
      return API.fetchV3({ method: 'POST', action, params, data, ...once });
    },
    says: () => ['the holding', 'was saved'],
    reason: () => 'Error saving holding. Please try again later.',
  });
  /** A value that the member entered shows its date, because it isn't updated by the market. */
  protected readonly value_date = computed(() => {
    const { marketValue, marketValueDate } = this.holding();
    const is_new = this.input().marketValue !== marketValue;
    return is_new ? '' : `, as of ${DateToText(marketValueDate, { shortM: true })}`;
  });
  protected readonly deletion = change({
    send: (params: { accountId: string; symbol: string }, once) =>
      API.fetchV3({ method: 'DELETE', action, params, ...once }),
    says: () => ['the holding', 'was deleted'],
    reason: () => 'Error deleting the holding. Please try again later.',
  });
  /** The overlay is asking whether to delete the holding. */
  protected readonly asking = signal(false);
  /** The id of the activity that is open; empty if there is none. */
  protected readonly edited = signal('');

  constructor() {
    super();
    void this._service.LoadAccounts();
  }

  protected PerShare(dollars: number): string {
    return `${formatMoney(cents(dollars) / this.holding().units)} per share`;
  }

  protected SetInput<K extends keyof Amounts>(value: Amounts[K], key: K): void {
    this.input.patch({ [key]: value });
  }

  protected async Save(): Promise<void> {
    // The dialog closes, with an activity that is still open in it.
    if (!(await mayReplaceForms('investment-edit'))) return;
    if (!this.input.changed() && this.input.check()) return this.closeDialog?.();
    if (await this.input.send()) this.closeDialog?.('updated');
  }

  protected async Delete(): Promise<void> {
    if (await this.deletion.run(this._place())) this.closeDialog?.('updated');
  }

  protected async AddTransaction(): Promise<void> {
    const { accountId, symbol } = this.holding();
    const added = await this._dialog.Ask(CreateInvestmentOv, { accountId, symbol }, { withclose: false });
    if (added) await this._RefreshHoldingData();
  }

  /** When the last activity is deleted, the service deletes the holding too. */
  protected async onTransactionEdit({ id, is_edit, is_update, is_delete }: InvestmentRowEvent): Promise<void> {
    this.edited.set(is_edit ? id : '');
    if (!is_update && !is_delete) return;
    const left = (list: InvestmentTransaction[]) => list.filter((activity) => !is_delete || activity.id !== id);
    this.holding.update((holding) => ({ ...holding, transactions: left(holding.transactions) }));
    this.has_update.set(true);
    if (!this.holding().transactions.length) this.closeDialog?.('updated');
    else await this._RefreshHoldingData();
  }

  private readonly _place = computed(() => {
    const { accountId, symbol } = this.holding();
    return { accountId, symbol };
  });

  private async _RefreshHoldingData(): Promise<void> {
    this.has_update.set(true);
    this.fetching_holding.set(true);
    const { accountId, symbol } = this.holding();
    // If loading fails, the previous figures stay.
    const data = await GetHoldingsData(true, this._service).catch(() => null);
    this.fetching_holding.set(false);
    if (!data) return;
    const holding = data.holdings.find((record) => record.accountId === accountId && record.symbol === symbol);
    if (!holding) return this.closeDialog?.('updated');
    // What the member hasn't typed follows the new figures.
    const typed = changedFields(this.input.before(), this.input());
    this.holding.set(holding);
    this.input.reset();
    if (Object.keys(typed).length) this.input.patch(typed);
  }
}
