/*
 * Runs the dialog that records money going into or out of a savings goal. The entered amount, date
 * and account live in one draft, and an effect watches it: for an account other than the goal's
 * own, it looks for matching transfers after a pause. Confirming then either links the transfer
 * that was picked or, on the goal's own account, first shows an explanation and creates a virtual
 * transfer on the second confirmation. Once the draft is sent, the goals are loaded again and the
 * dialog closes with success.
 */
import { Component, computed, DestroyRef, effect, inject, type OnInit, signal } from '@angular/core';
import type { GoalRecord, GoalTransfer } from '../../../contract/goals.ts';
import type { TransactionRecord } from '../../../contract/transactions.ts';
import { API, HttpFailure } from '../api/api';
import { draft } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { navigateTo } from '../core/navigate';
import { accepted } from '../data/data-module';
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

interface Transfer {
  /**
   * In dollars, as `cents` converts it for display. Null while the field is empty.
   */
  amount: number | null;
  date: string;
  accountId: string;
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
  imports: [pageParts],
  templateUrl: 'make-goal-transactions-ov.html',
  styleUrl: 'make-goal-transactions-ov.scss',
})
export class MakeGoalTransactionsOv
  extends OverlayContent<MakeGoalTransactionsData, { success: boolean }>
  implements OnInit
{
  private readonly _service = inject(TransactionsService);
  private readonly _destroy = inject(DestroyRef);
  /**
   * Read once, so the starting date and the latest allowed day stay the same if the dialog is open
   * past midnight.
   */
  protected readonly today = today();

  protected readonly transfer = draft({
    start: (): Transfer => ({ amount: null, date: this.today, accountId: this.data().goal.accountId ?? '' }),
    // An amount of 0 is refused like an empty one. Days are compared as text, which works because
    // the year comes first, then month and day.
    check: ({ amount, date }) => ({
      amount: amount ? '' : 'Please enter an amount.',
      date: !date || date > this.today ? 'Please choose a day up to today.' : '',
    }),
    send: async ({ amount, date }, once): Promise<void> => {
      const { goal, type, with_transition_loading = true } = this.data();
      const common = { goalId: goal.id, type };
      // Set only for a picked transfer, which is then linked by its id alone: the typed amount and
      // date served just to find it.
      const transactionId = this.selected_transaction_id();
      if (transactionId) {
        const data = { ...common, transactionId };
        await API.fetchV3({ method: 'POST', action: 'budget/link-goal-transfer', data, ...once });
      } else {
        const data = { ...common, amount: amount ?? 0, date };
        await API.fetchV3({ method: 'POST', action: 'budget/create-virtual-transfer', data, ...once });
      }
      // The transfer is saved, even if the goals can't be loaded again.
      await this._service.LoadGoals(with_transition_loading, true).catch(() => undefined);
    },
    says: () => [`the transfer for “${this.data().goal.name}”`, 'was saved'],
  });

  protected readonly accounts = computed(() => this._service.GetAccounts().filter(canHoldGoal));
  protected readonly goalAllowedAccountNames = computed(() => this.accounts().map(({ name }) => name));
  protected readonly goalAllowedAccountIds = computed(() => this.accounts().map(({ id }) => id));
  protected readonly accountIdName = computed(() => this._service.GetAccountName(this.transfer().accountId));
  protected readonly goalAccountName = computed(() => this._service.GetAccountName(this.data().goal.accountId));
  protected readonly is_own = computed(() => this.transfer().accountId === this.data().goal.accountId);
  protected readonly amount_text = computed(() => formatMoney(cents(this.transfer().amount ?? 0)));
  /** In the middle of a sentence. */
  protected readonly date_formatted = computed(() => dayText(this.transfer().date).replace('Today', 'today'));

  /** The transfers that match the fields; null while they haven't been searched for. */
  protected readonly transactions = signal<TransactionRecord[] | null>(null);
  /**
   * Cleared by the effect whenever the draft changes, so a pick from an earlier search can't be
   * linked to new entries.
   */
  protected readonly selected_transaction_id = signal<string | null>(null);
  protected readonly fetching_transaction = signal(false);
  protected readonly show_vtc_screen = signal(false);
  /** The search for matching transfers failed. */
  protected readonly search_err = signal('');
  protected readonly show_confirm_action = computed(() => this.is_own() || this.selected_transaction_id() !== null);

  constructor() {
    super();
    // Searches only after a pause in typing. Each change makes the previous results invalid.
    effect((onCleanup) => {
      // This read makes the effect run again after a change to any field of the draft.
      const { amount, date, accountId } = this.transfer();
      this.transactions.set(null);
      this.selected_transaction_id.set(null);
      this.search_err.set('');
      // The flag must be cleared here, because a search that was cancelled by this change no
      // longer clears it itself.
      if (this.is_own() || !amount || !date) return this.fetching_transaction.set(false);
      let current = true;
      // Set before the pause, not when the request starts, so `Confirm` is blocked during the wait
      // too. If 5 becomes 50 after 400 ms, the first timer is dropped and one search for 50 starts
      // at 1,400 ms.
      this.fetching_transaction.set(true);
      const timer = setTimeout(
        () => void this._FetchMatchingTransactions({ amount, date, accountId }, () => current),
        pause,
      );
      // Clearing the timer stops a search that hasn't started; `current` makes one that is already
      // under way drop its answer.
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
    this.transfer.patch({ accountId: id });
    if (this.is_own() && this.transfer().amount) void this.Confirm();
  }

  /** Without `confirmed`, the member first sees an explanation of virtual transfers. */
  protected async Confirm(confirmed = false): Promise<void> {
    if (this.fetching_transaction() || !this.show_confirm_action()) return;
    // The explanation opens only if the fields pass the check. Nothing is sent until this is
    // called again with `confirmed`.
    if (this.is_own() && !confirmed) return this.show_vtc_screen.set(this.transfer.check());
    // The dialog may have been closed during the request, and it stays open if sending gave no
    // result.
    if ((await this.transfer.send()) && !this._destroy.destroyed) this.closeDialog?.({ success: true });
  }

  protected BackConfirmVirtualTransfer(): void {
    this.show_vtc_screen.set(false);
  }

  /**
   * True means that the step back was used up here, by leaving the explanation. While the transfer
   * is being sent, the explanation stays.
   */
  override StepBack(): boolean {
    if (!this.show_vtc_screen() || this.transfer.busy()) return false;
    this.BackConfirmVirtualTransfer();
    return true;
  }

  protected GotoTransaction(): void {
    // Closes without a result, so the opener doesn't report a transfer.
    this.closeDialog?.();
    navigateTo(`/transactions?accounts=${encodeURIComponent(this.transfer().accountId)}`);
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
      // `accepted` throws on a refusal, so its message reaches `search_err` too. An empty list
      // means that nothing matched, unlike null.
      if (is_current()) this.transactions.set(accepted(answer).transactions);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (is_current()) this.search_err.set(failure.message);
    } finally {
      // An outdated search must leave the flag alone, or it would unblock `Confirm` while a newer
      // one is still running.
      if (is_current()) this.fetching_transaction.set(false);
    }
  }
}
