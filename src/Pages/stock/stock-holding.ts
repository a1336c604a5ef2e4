/*
 * Shows the member's combined position in one security, or the step that leads to it: signing in,
 * retrying or linking an account. Load fills records, row narrows them to the current symbol and
 * merges them, and the template and is_empty follow from these signals. Edit, Sync and GoToLogin
 * pass on the symbol or the address of this security, so that the member can come back to it.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import type { HoldingRecord } from '../../../contract/holdings.ts';
import { openLinking } from '../../shared/accounts/open-linking';
import { TransactionsService } from '../../shared/money/transactions-service';
import { events } from '../../shared/core/events';
import { addressOf, navigateTo } from '../../shared/core/navigate';
import { GetHoldingsData } from '../../shared/data/holdings-data';
import { aggregateHoldings } from '../../shared/investments/holdings';
import { chooseAccount, stockAddress } from '../../shared/investments/open-holding';
import { shares } from '../../shared/investments/shares';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { hasSession, isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import { formatMoney } from '../../shared/util/money';

/** The member's own shares of this security. Visitors can sign in from here. */
@Component({
  selector: 'stock-holding',
  template: `
    @if (!is_velmora_user()) {
      <p>
        <button class="qf-link" type="button" (click)="GoToLogin()">Login</button>
        to view your portfolio
      </p>
    } @else if (failed()) {
      <p role="alert">
        Your holdings couldn't be loaded.
        <button class="qf-link" type="button" (click)="Load()">Retry</button>
      </p>
    } @else if (!records()) {
      <span class="qf-skeleton" role="status" aria-label="Loading your holding"></span>
    } @else if (row(); as row) {
      <div class="qf-card-head">
        <h2>Your {{ row.symbol }} Holding</h2>
        @if (may_edit) {
          <button class="qf-link" type="button" (click)="Edit()">edit</button>
        }
      </div>
      <dl class="qf-figures">
        <div>
          <dt>Value</dt>
          <dd>
            {{ row.marketValue === null ? '—' : money(row.marketValue) }}
            <span class="qf-support qf-muted">{{ shares(row.units, 4) }}</span>
          </dd>
        </div>
        <div>
          <dt>Cost</dt>
          <dd>
            @if (row.costBasis !== null) {
              {{ money(row.costBasis) }}
              <span class="qf-support qf-muted">{{ money(row.costBasis / row.units) }} per share</span>
            } @else {
              —
            }
          </dd>
        </div>
        <div>
          <dt>{{ (row.effectiveGainLossAmount ?? 0) < 0 ? 'Loss' : 'Gain' }}</dt>
          <dd>
            @if (row.effectiveGainLossAmount !== null) {
              <span [class]="row.effectiveGainLossAmount < 0 ? 'qf-bad' : 'qf-good'">
                {{ row.effectiveGainLossAmount > 0 ? '+' : '' }}{{ money(row.effectiveGainLossAmount) }}
              </span>
            } @else if (may_edit) {
              <button class="qf-link" type="button" (click)="Edit()">Fix It</button>
            } @else {
              —
            }
          </dd>
        </div>
      </dl>
    } @else if (!records()?.length && may_link) {
      <p>No holdings found. Add or update your accounts to see your holding details.</p>
      <button class="qf-button blue-brds" type="button" (click)="Sync()">Sync Account</button>
    }
  `,
  styleUrl: 'stock-holding.scss',
  host: { class: 'qf-card', '[hidden]': 'is_empty()' },
})
export class StockHolding {
  readonly symbol = input.required<string>();

  protected readonly money = formatMoney;
  protected readonly shares = shares;
  /**
   * This and may_link are read once, when the component is created, and don't change while it is
   * shown.
   */
  protected readonly may_edit = mayEdit();
  protected readonly may_link = isOnOwnAccount();
  protected readonly is_velmora_user = computed(() => hasSession());
  /**
   * null means not loaded yet, and an empty list means that the member has no holdings at all. The
   * skeleton and is_empty depend on this difference.
   */
  protected readonly records = signal<HoldingRecord[] | null>(null);
  protected readonly failed = signal(false);
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /**
   * The same security can be held in several accounts, so the matching records are merged and the
   * first result is taken. The symbols must match exactly, including their case. The result is
   * undefined while nothing matches.
   */
  protected readonly row = computed(() => {
    const own = this.records()?.filter(({ symbol }) => symbol === this.symbol()) ?? [];
    return aggregateHoldings(own, (id) => this._service.GetAccountName(id) || '--')[0];
  });
  /** True if there is nothing to show or add: the member holds other securities only, or can't link accounts. */
  protected readonly is_empty = computed(() => {
    // With three records of other securities the card is hidden. With an empty list it stays if
    // the member may link accounts, because it then offers to do so. While records is null it also
    // stays, for the skeleton or the error.
    const records = this.records();
    return this.is_velmora_user() && records !== null && !this.row() && (records.length > 0 || !this.may_link);
  });

  constructor() {
    // Only the session check may trigger this effect. Without untracked, signals read
    // synchronously during Load would become dependencies too and could start further loads.
    effect(() => {
      if (this.is_velmora_user()) untracked(() => void this.Load());
    });
  }

  /**
   * The holdings and the account names are loaded together, and if either fails, the error is
   * shown. Records from an earlier load are kept, but the template checks failed first, so they
   * stay out of sight until a retry begins.
   */
  protected async Load(): Promise<void> {
    this.failed.set(false);
    const answers = await Promise.all([GetHoldingsData(), this._service.LoadAccounts()]).catch(() => null);
    if (answers) this.records.set(answers[0].holdings);
    else this.failed.set(true);
  }

  /** Opens the holding on its account's page, which leads back here. */
  protected async Edit(): Promise<void> {
    // Without a row, or if no account is chosen, id is empty and the member stays on this page.
    const row = this.row();
    const id = row && (await chooseAccount(this._dialog, row));
    if (id) navigateTo(addressOf`/accounts/${id}?hld=${this.symbol().toLowerCase()}&come-back=true`);
  }

  protected async Sync(): Promise<void> {
    const options = { returnTo: stockAddress(this.symbol()) };
    // Holdings are loaded again only if openLinking reports success, so that a dialog that was
    // merely closed causes no requests.
    if (await openLinking(this._dialog, { qfLoanType: 'Investments' }, options)) await this.Load();
  }

  protected GoToLogin(): void {
    events.emit('$api:invalid-session', stockAddress(this.symbol()));
  }
}
