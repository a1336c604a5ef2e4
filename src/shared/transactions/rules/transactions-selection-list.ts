/*
 * Loads the transactions for one merchant in two groups, unedited and edited, and keeps the ids of
 * the ticked ones in a set. A new merchant starts a load, which derives the first ticks from the
 * selection input; later ticks go through Tick. Both paths end by emitting a payload computed from
 * the groups and the ticks, so the parent receives a selection even before anything is clicked.
 * The row counts and expanded flags are kept apart and don't affect that payload.
 */
import { Component, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import less from '@phosphor-icons/core/regular/caret-up.svg';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import type { RuleSelection } from '../../../../contract/rules.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { accepted } from '../../data/data-module';
import { amountText } from '../row/row-texts';
import { formatDay, today } from '../../util/dates';
import { type Groups, type GroupType, payloadOf, tickedBy } from './selection';

export interface SelectionChange {
  payload: RuleSelection;
  has_edited: boolean;
}

/** The number of rows before a group is expanded, and the number that "show more" adds. */
const few = 3;
const many = 50;

const none: Groups<TransactionRecord> = { unedited: [], edited: [] };

/** The transactions that a merchant's rule can change. The member selects which of them it should change. */
@Component({
  selector: 'transactions-selection-list',
  imports: [pageParts],
  templateUrl: 'transactions-selection-list.html',
  styleUrl: 'transactions-selection-list.scss',
  host: { '[attr.aria-busy]': 'loading()' },
})
export class TransactionsSelectionListComp {
  readonly merchant = input.required<string>();
  /** The rule's current selection. */
  readonly selection = input<Partial<RuleSelection>>({});
  readonly selectionChange = output<SelectionChange>();

  protected readonly icons = { less, more };
  protected readonly types: readonly GroupType[] = ['unedited', 'edited'];
  protected readonly few = few;

  protected readonly data = signal(none);
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  protected readonly ticked = signal<ReadonlySet<string>>(new Set());
  protected readonly transactions_showed = signal<Record<GroupType, number>>({ unedited: few, edited: few });
  protected readonly all_expanded = signal<Record<GroupType, boolean>>({ unedited: false, edited: false });
  protected readonly is_empty = computed(() => !this.data().unedited.length && !this.data().edited.length);

  private readonly _service = inject(TransactionsService);

  constructor() {
    effect(() => {
      const merchant = this.merchant();
      // Only the merchant should start a load. Signals read in the synchronous part of Load, up to
      // its first await, would otherwise become dependencies of the effect too.
      untracked(() => void this.Load(merchant));
    });
  }

  protected async Load(merchant = this.merchant()): Promise<void> {
    this.loading.set(true);
    this.failed.set(false);
    // A rejection becomes null, which stays distinct from an answer with two empty groups: only
    // null sets the failed flag and skips the emit.
    const data = await this._Fetch(merchant).catch(() => null);
    // Another merchant was entered in the meantime.
    if (merchant !== this.merchant()) return;
    // An outdated answer has returned before this, so loading stays true until the current
    // merchant's request ends.
    this.loading.set(false);
    this.failed.set(!data);
    this.data.set(data ?? none);
    // The selection is read once the answer is there. A later change of that input alone leaves
    // the ticks as they are.
    this.ticked.set(tickedBy(this.data(), this.selection()));
    if (data) this._Tell();
  }

  protected Tick(ids: readonly string[], on: boolean): void {
    // Works on a copy, because a signal compares by identity: changing the same set in place would
    // notify nobody.
    const ticked = new Set(this.ticked());
    for (const id of ids) {
      if (on) ticked.add(id);
      else ticked.delete(id);
    }
    this.ticked.set(ticked);
    this._Tell();
  }

  protected TickAll(type: GroupType, on: boolean): void {
    this.Tick(
      this.data()[type].map(({ id }) => id),
      on,
    );
  }

  protected IsAllTicked(type: GroupType): boolean {
    // An empty group counts as fully ticked, since every is true for an empty list.
    return this.data()[type].every(({ id }) => this.ticked().has(id));
  }

  protected ExpandAll(type: GroupType, on = true): void {
    this.all_expanded.update((all) => ({ ...all, [type]: on }));
  }

  protected ShowMore(type: GroupType): void {
    // From 3 rows to 53, then 103; the number isn't capped at the group's length.
    this.transactions_showed.update((all) => ({ ...all, [type]: all[type] + many }));
  }

  protected ShowLess(type: GroupType): void {
    this.transactions_showed.update((all) => ({ ...all, [type]: few }));
  }

  protected day = ({ transactionDatetime }: TransactionRecord): string =>
    formatDay(transactionDatetime.slice(0, 10), today());
  protected readonly amount = amountText;
  protected account = ({ accountId }: TransactionRecord): string => this._service.GetAccountName(accountId);

  private _Tell(): void {
    const data = this.data();
    this.selectionChange.emit({ payload: payloadOf(data, this.ticked()), has_edited: data.edited.length > 0 });
  }

  private async _Fetch(qfDisplayMerchantName: string): Promise<Groups<TransactionRecord>> {
    const action = 'budgeting/rules/transactions';
    return accepted(await API.fetchV3({ method: 'POST', action, data: { qfDisplayMerchantName }, events: false }));
  }
}
