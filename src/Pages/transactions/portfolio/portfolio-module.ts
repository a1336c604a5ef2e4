/*
 * Shows the member's holdings across investment accounts, with filtering, sorting and dialogs to
 * add or change them. The resolver supplies holdings and accounts, and from there the data runs
 * through a chain of computed signals: records of the selected accounts, rows aggregated from
 * them, sorted rows, and finally separate lists for live and other holdings. Price updates replace
 * the records at the start of that chain, so everything after it follows. Dialogs that report a
 * change cause the page's data to be loaded again.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import arrow_down from '@phosphor-icons/core/bold/arrow-down-bold.svg';
import arrow_up from '@phosphor-icons/core/bold/arrow-up-bold.svg';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { navigateTo } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { GetHoldingsData } from '../../../shared/data/holdings-data';
import {
  aggregateHoldings,
  type HoldingRow,
  isCash,
  type SortColumn,
  sortHoldings,
  type SortType,
  summarize,
} from '../../../shared/investments/holdings';
import { followPrices } from '../../../shared/investments/follow-prices';
import { HoldingEntry } from '../../../shared/investments/holding-entry';
import {
  addHolding,
  chooseAccount,
  openHolding,
  openRow,
  stockAddress,
} from '../../../shared/investments/open-holding';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { formatMoney } from '../../../shared/util/money';

interface Portfolio {
  holdings: HoldingRecord[];
  /** The member's investment accounts. */
  accounts: { id: string; name: string }[];
}

/**
 * Gets the data before the page is shown, so the component can read data() without handling a
 * missing portfolio.
 */
class PortfolioModuleResolver extends RouteGuard<Portfolio> {
  private readonly _money = inject(TransactionsService);

  async onEnter(): Promise<Portfolio> {
    // Both requests run side by side, and either one failing rejects the whole. The accounts must
    // have arrived before the next line picks the investment accounts from the service.
    const [{ holdings }] = await Promise.all([GetHoldingsData(), this._money.LoadAccounts()]);
    return { holdings, accounts: this._money.GetAccountsByLoanType('Investments') };
  }
}

const tipcontent = {
  real_time_holdings:
    'These holdings are updated in near real-time with market activity. Gain/loss is shown based on the latest available data.',
  other_holdings:
    "These holdings don't have real-time price updates. The value shown is based on either the last known price or a value you provided.",
};

const columns: { column: SortColumn; name: string }[] = [
  { column: 'gain-loss', name: 'Gain or loss' },
  { column: 'day-change', name: 'Day change' },
  { column: 'value', name: 'Value' },
  { column: 'price', name: 'Price' },
];

/** All of the member's investments, across accounts. */
@Component({
  selector: 'portfolio-module',
  imports: [HoldingEntry, pageParts],
  templateUrl: 'portfolio-module.html',
  styleUrl: 'portfolio-module.scss',
})
export class PortfolioModule extends VelmoraPage<Portfolio> {
  protected readonly arrows = { up: arrow_down, down: arrow_up };
  protected readonly down = down;
  protected readonly plus = plus;
  protected readonly money = formatMoney;
  /**
   * Adds a plus sign to gains, as a negative number brings its own sign: 2.5 gives "+2.5%" and -1
   * gives "-1%". Zero gives an empty text.
   */
  protected readonly percent = (value: number): string => (value ? `${value > 0 ? '+' : ''}${value}%` : '');
  protected readonly tipcontent = tipcontent;
  protected readonly columns = columns;
  protected readonly landing_page_button_text = "Let's Get Started";
  protected readonly may_edit = mayEdit();
  protected readonly may_link = isOnOwnAccount();

  /**
   * The column and direction come from the last visit if they were stored. Otherwise the list
   * starts with gain or loss, "up".
   */
  protected readonly sort_column = signal<SortColumn>(LocalStorage.get('portfolio_sort')?.column ?? 'gain-loss');
  protected readonly sort_type = signal<SortType>(LocalStorage.get('portfolio_sort')?.type ?? 'up');
  /** The ids of the accounts to show. If empty, all accounts are shown. */
  protected readonly selected = signal<readonly string[]>([]);

  /** The holdings are loaded again regularly while the market is open. */
  private readonly _all_records = linkedSignal(() => this.data().holdings);
  /**
   * The base for both the rows and the summary, so the totals match the selected accounts and not
   * the whole portfolio.
   */
  private readonly _records = computed(() => {
    const selected = this.selected();
    return this._all_records().filter(({ accountId }) => !selected.length || selected.includes(accountId));
  });
  /**
   * Aggregation needs account names, but records carry only ids. The map avoids searching the
   * accounts for each lookup, and an unknown id gets an empty name.
   */
  private readonly _rows = computed(() => {
    const names = new Map(this.data().accounts.map(({ id, name }) => [id, name]));
    return aggregateHoldings(this._records(), (id) => names.get(id) ?? '');
  });
  /**
   * No selection gives "All accounts" and a single id gives that account's name. With three ids,
   * more holds two, so the text is "3 accounts".
   */
  protected readonly selected_text = computed(() => {
    const [first, ...more] = this.selected();
    if (!first) return 'All accounts';
    return more.length ? `${more.length + 1} accounts` : this.data().accounts.find(({ id }) => id === first)?.name;
  });
  protected readonly summary = computed(() => summarize(this._records(), this._rows()));
  private readonly _sorted = computed(() => sortHoldings(this._rows(), this.sort_column(), this.sort_type()));
  /**
   * This list and the next split the same sorted rows by is_live, so each row is in exactly one of
   * them and both keep the chosen order.
   */
  protected readonly synced_holdings = computed(() => this._sorted().filter(({ is_live }) => is_live));
  protected readonly holdings = computed(() => this._sorted().filter(({ is_live }) => !is_live));
  /**
   * Looks at the unfiltered records. A selection of accounts without holdings therefore doesn't
   * bring up the introduction.
   */
  protected readonly is_landing = computed(() => !this._all_records().length && !this.data().accounts.length);

  private readonly _dialog = dialogHost();

  constructor() {
    super();
    followPrices(() => void this._AskPrices());
  }

  /**
   * A click on the current column turns "up" into "down" and back; another column starts with
   * "up". The comparison has to come before the signals are set, or each column would look like
   * the current one.
   */
  protected ToggleSort(column: SortColumn): void {
    const turned = column === this.sort_column() && this.sort_type() === 'up';
    this.sort_type.set(turned ? 'down' : 'up');
    this.sort_column.set(column);
    LocalStorage.set('portfolio_sort', { column, type: this.sort_type() });
  }

  protected async MoreActions(): Promise<void> {
    const { WidgetOptionAccountType } = await import('../../../shared/investments/widget-option-account-type');
    const ids = await this._dialog.Ask(WidgetOptionAccountType, { accountIds: this.selected() });
    // Closing the dialog without an answer keeps the selection. Choosing every account is stored
    // as an empty list, which means all: with three accounts, three ids become an empty list while
    // two stay as they are.
    if (ids) this.selected.set(ids.length < this.data().accounts.length ? ids : []);
  }

  /** Synced holdings have a page with their market price. Others open a form. */
  protected async OpenHolding(row: HoldingRow, synced: boolean): Promise<void> {
    // A live holding only leads to another page, so nothing is reloaded. The form for other
    // holdings causes a reload if it reports a change.
    if (synced) navigateTo(stockAddress(row.symbol));
    else if (await openRow(this._dialog, row, this._records())) await this._PageRefresh();
  }

  /**
   * Cash is kept per account, so the member first chooses an account and then opens its cash
   * holding. Only accounts within the current selection that have a cash record are offered.
   */
  protected async OpenCash(): Promise<void> {
    const all = this._records().filter(isCash);
    const accounts = this.data().accounts.filter(({ id }) => all.some(({ accountId }) => accountId === id));
    // The chooser expects these flags on each entry. For cash, neither a cost nor a value is asked
    // for.
    const fine = { needs_cost_fix: false, needs_value_fix: false };
    const accountsList = accounts.map((entry) => {
      // Cash is described by its amount, so the number of shares is zero.
      const amount = all.find(({ accountId }) => accountId === entry.id)?.marketValue ?? 0;
      return { ...entry, ...fine, shares: 0, amount };
    });
    const id = await chooseAccount(this._dialog, { symbol: 'Cash', accountsList });
    const [holding, account] = [
      all.find(({ accountId }) => accountId === id),
      accounts.find((entry) => entry.id === id),
    ];
    // Without a chosen account, both lookups find nothing and no second dialog opens. The page is
    // loaded again only if that dialog reports a change.
    if (holding && account && (await openHolding(this._dialog, holding, account.name))) await this._PageRefresh();
  }

  protected async AddHolding(): Promise<void> {
    if (await addHolding(this._dialog, { returnTo: '/portfolio' })) await this._PageRefresh();
  }

  protected async SyncAccount(): Promise<void> {
    const options = { direct: true, returnTo: '/portfolio' };
    if (await openLinking(this._dialog, { qfLoanType: 'Investments' }, options)) await this._PageRefresh();
  }

  private async _PageRefresh(): Promise<void> {
    await this.DataRetry();
  }

  /**
   * Called by followPrices. It updates the records directly instead of going through DataRetry, so
   * the page's own data stays untouched.
   */
  private async _AskPrices(): Promise<void> {
    // Without a live holding among the selected accounts, there is no price to update and the
    // request is spared.
    if (!this.synced_holdings().length) return;
    // If the request fails, the last prices stay.
    const answer = await GetHoldingsData(true).catch(() => null);
    // Replaces the records of all accounts, and the selection is applied again by the computed
    // signals. The new value holds until the page's data changes, which resets the linked signal.
    if (answer) this._all_records.set(answer.holdings);
  }
}

export const RoutePageModule = pageRoutes(PortfolioModule, PortfolioModuleResolver);
