import { Component, computed, DestroyRef, effect, inject, linkedSignal, type OnInit, signal } from '@angular/core';
import type { GoalRecord, GoalTransfer } from '../../../contract/goals.ts';
import type { TransactionRecord } from '../../../contract/transactions.ts';
import { API, HttpFailure } from '../api/api';
import { change } from '../change/change';
import { TransactionsService } from '../money/transactions-service';
import { navigateTo } from '../core/navigate';
import { accepted } from '../data/data-module';
import { Busy } from '../directives/busy';
import { DayInput } from '../forms/day-input';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { NumberField } from '../forms/number/number-field';
import { OverlayContent } from '../overlay/overlay-content';
import { DateToText, today } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { canHoldGoal } from './goal-rules';

export interface MakeGoalTransactionsData {
  type: GoalTransfer['type'];
  goal: GoalRecord;
  /** Shows the page's loading bar while the goals are loaded again. */
  with_transition_loading?: boolean;
}

interface VirtualTransfer {
  amount: number;
  date: string;
}
interface LinkedTransfer {
  transactionId: string;
}

/** Milliseconds without a change before the search for transfers starts. */
const pause = 1_000;
const dayText = (day: string): string =>
  day === today() ? 'Today' : DateToText(day, { shortM: true, twoDigitsDate: true });

/**
 * Puts money into a savings goal, or takes it out. On the goal's own account, the amount is only noted down. For other
 * accounts, money has really moved, so the member picks the transfer.
 */
@Component({
  selector: 'make-goal-transactions-ov',
  imports: [Busy, DayInput, DropDown, FieldMessage, NumberField],
  templateUrl: 'make-goal-transactions-ov.html',
  styleUrl: 'make-goal-transactions-ov.scss',
})
export class MakeGoalTransactionsOv
  extends OverlayContent<MakeGoalTransactionsData, { success: boolean }>
  implements OnInit
{
  private readonly _service = inject(TransactionsService);
  private readonly _destroy = inject(DestroyRef);
  protected readonly today = today();

  protected readonly amount = signal<number | null>(null);
  protected readonly date = signal(this.today);
  protected readonly accountId = linkedSignal(() => this.data().goal.accountId ?? '');

  protected readonly accounts = computed(() => this._service.GetAccounts().filter(canHoldGoal));
  protected readonly goalAllowedAccountNames = computed(() => this.accounts().map(({ name }) => name));
  protected readonly goalAllowedAccountIds = computed(() => this.accounts().map(({ id }) => id));
  protected readonly accountIdName = computed(() => this._service.GetAccountName(this.accountId()));
  protected readonly goalAccountName = computed(() => this._service.GetAccountName(this.data().goal.accountId));
  protected readonly is_own = computed(() => this.accountId() === this.data().goal.accountId);
  protected readonly amount_text = computed(() => formatMoney(cents(this.amount() ?? 0)));
  /** In the middle of a sentence. */
  protected readonly date_formatted = computed(() => dayText(this.date()).replace('Today', 'today'));

  private readonly _checked = signal(false);
  protected readonly errors = computed(() => ({
    amount: this._checked() && !this.amount() ? 'Please enter an amount.' : '',
    date: this._checked() && (!this.date() || this.date() > this.today) ? 'Please choose a day up to today.' : '',
  }));

  /** The transfers that match the fields; null while they haven't been searched for. */
  protected readonly transactions = signal<TransactionRecord[] | null>(null);
  protected readonly selected_transaction_id = signal<string | null>(null);
  protected readonly fetching_transaction = signal(false);
  protected readonly show_vtc_screen = signal(false);
  protected readonly transfer = change({
    send: async (transfer: VirtualTransfer | LinkedTransfer, once): Promise<void> => {
      const data = { goalId: this.data().goal.id, type: this.data().type, ...transfer };
      if ('transactionId' in data)
        await API.fetchV3({ method: 'POST', action: 'budget/link-goal-transfer', data, ...once });
      else await API.fetchV3({ method: 'POST', action: 'budget/create-virtual-transfer', data, ...once });
      // The transfer is saved, even if the goals can't be loaded again.
      await this._service.LoadGoals(this.data().with_transition_loading ?? true, true).catch(() => undefined);
    },
    says: () => [`the transfer for “${this.data().goal.name}”`, 'was saved'],
  });
  /** The search for matching transfers failed. */
  protected readonly search_err = signal('');
  protected readonly show_confirm_action = computed(() => this.is_own() || this.selected_transaction_id() !== null);

  constructor() {
    super();
    // Searches only after a pause in typing. Each change makes the previous results invalid.
    effect((onCleanup) => {
      const search = { accountId: this.accountId(), amount: this.amount(), date: this.date() };
      this.transactions.set(null);
      this.selected_transaction_id.set(null);
      this.search_err.set('');
      if (this.is_own() || !search.amount || !search.date) return this.fetching_transaction.set(false);
      let current = true;
      this.fetching_transaction.set(true);
      const timer = setTimeout(
        () => void this._FetchMatchingTransactions({ ...search, amount: search.amount ?? 0 }, () => current),
        pause,
      );
      onCleanup(() => {
        current = false;
        clearTimeout(timer);
      });
    });
  }

  ngOnInit(): void {
    void this._service.LoadAccounts();
  }

  protected SetAccount(id: string): void {
    this.accountId.set(id);
    if (this.is_own() && this.amount()) void this.Confirm();
  }

  /** Without `confirmed`, the member first sees an explanation of virtual transfers. */
  protected async Confirm(confirmed = false): Promise<void> {
    if (this.fetching_transaction()) return;
    if (!this.is_own()) {
      const transactionId = this.selected_transaction_id();
      return transactionId ? this._Save({ transactionId }) : undefined;
    }
    this._checked.set(true);
    if (this.errors().amount || this.errors().date) return;
    if (!confirmed) return this.show_vtc_screen.set(true);
    return this._Save({ amount: this.amount() ?? 0, date: this.date() });
  }

  protected BackConfirmVirtualTransfer(): void {
    this.transfer.clear();
    this.show_vtc_screen.set(false);
  }

  override StepBack(): boolean {
    if (!this.show_vtc_screen() || this.transfer.busy()) return false;
    this.BackConfirmVirtualTransfer();
    return true;
  }

  protected GotoTransaction(): void {
    this.closeDialog?.();
    navigateTo(`/transactions?accounts=${encodeURIComponent(this.accountId())}`);
  }

  protected readonly details = ({ transactionDatetime }: TransactionRecord): string =>
    dayText(transactionDatetime.slice(0, 10));
  protected readonly money = ({ amount }: TransactionRecord): string => formatMoney(cents(amount));

  private async _FetchMatchingTransactions(
    search: { accountId: string; amount: number; date: string },
    is_current: () => boolean,
  ): Promise<void> {
    const { type, goal } = this.data();
    const data = { goalId: goal.id, type, ...search };
    try {
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'budget/goal-transfer-candidates',
        data,
        events: false,
      });
      if (is_current()) this.transactions.set(accepted(answer).transactions);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (is_current()) this.search_err.set(failure.message);
    } finally {
      if (is_current()) this.fetching_transaction.set(false);
    }
  }

  private async _Save(transfer: VirtualTransfer | LinkedTransfer): Promise<void> {
    if ((await this.transfer.run(transfer)) && !this._destroy.destroyed) this.closeDialog?.({ success: true });
  }
}
