/*
 * Splits transactions into two lists by priority and saves a new priority when one is dragged
 * across. A drop first changes the local arrangement, so the row moves at once, then goes to
 * BudgetChanges. When the latest save has finished, the parent is told through settled. New
 * transactions from the parent replace the local arrangement.
 */
import { type CdkDragDrop, CdkDropList, CdkDropListGroup } from '@angular/cdk/drag-drop';
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  viewChildren,
} from '@angular/core';
import type { Priority, TransactionRecord } from '../../../../contract/transactions.ts';
import { mayEdit } from '../../../shared/session/user-session';
import type { TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { BudgetChanges } from './budget-changes';
import { TransactionGroups } from './transaction-groups';

/**
 * The lists appear in this order, and a drop list carries the priority as its data.
 */
const priorities = [
  { priority: 'MUST_HAVE', name: 'Must have' },
  { priority: 'NICE_TO_HAVE', name: 'Nice to have' },
] as const;

/** Two lists: needs and wants. Dragging a transaction to the other list changes its priority. */
@Component({
  selector: 'priority-lists',
  imports: [CdkDropList, TransactionGroups],
  template: `
    @for (list of lists(); track list.priority) {
      <section class="qf-card qf-rows" [attr.aria-label]="list.name">
        <header class="qf-card-head">
          <h2>{{ list.name }}</h2>
        </header>
        <div
          cdkDropList
          cdkDropListSortingDisabled
          [cdkDropListData]="list.priority"
          (cdkDropListDropped)="expenseDrop($event)"
        >
          @if (list.transactions.length) {
            <transaction-groups
              [movable]="may_edit"
              [transactions]="list.transactions"
              [grouped]="grouped()"
              (onEdit)="onEdit.emit($event)"
            />
          } @else {
            <p class="qf-support qf-muted">Nothing yet.{{ may_edit ? ' Drag a transaction here.' : '' }}</p>
          }
        </div>
      </section>
    }
  `,
  styleUrl: 'priority-lists.scss',
  hostDirectives: [CdkDropListGroup],
})
export class PriorityLists {
  readonly transactions = input.required<readonly TransactionRecord[]>();
  /** Groups transactions by merchant. */
  readonly grouped = input(false);
  readonly onEdit = output<TransactionRowEvent>();
  /** The request has finished, whether the priorities were saved or not. */
  readonly settled = output();

  protected readonly may_edit = mayEdit();
  private readonly _changes = inject(BudgetChanges);
  private readonly _lists = viewChildren(CdkDropList);
  /** The transactions as the member has arranged them, before the service has saved it. */
  private readonly _shown = linkedSignal(() => this.transactions());
  /**
   * The save of the latest drop, which tells an earlier one that it has been overtaken.
   */
  private _last?: Promise<boolean>;

  /**
   * A transaction without a priority counts as a must-have.
   */
  protected readonly lists = computed(() =>
    priorities.map((list) => ({
      ...list,
      transactions: this._shown().filter(({ priority = 'MUST_HAVE' }) => priority === list.priority),
    })),
  );

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The other list may be out of view, so dragging has to scroll. The scrolling element is the drawer in a dialog,
    // and the sheet around it on phones.
    const scrollers = () =>
      ['budget-drawer', '.qf-sheet'].flatMap((selector) => host.closest<HTMLElement>(selector) ?? []);
    // Runs again when the drop lists change, and drops the old subscriptions first. The scrolling
    // elements are looked up at the start of a drag, not once at creation, so the lists get those
    // that surround the component at that moment.
    effect((onCleanup) => {
      const lists = this._lists().map(({ _dropListRef }) => _dropListRef);
      const follow = () => lists.forEach((list) => list.withScrollableParents(scrollers()));
      const started = lists.map(({ beforeStarted }) => beforeStarted.subscribe(follow));
      onCleanup(() => started.forEach((subscription) => subscription.unsubscribe()));
    });
  }

  protected async expenseDrop({
    item: { data: dragged },
    container: { data: priority },
    previousContainer,
  }: CdkDragDrop<Priority, Priority, readonly TransactionRecord[]>): Promise<void> {
    // Dropping within the same list changes nothing, since sorting is disabled, so no request is
    // made.
    if (priority === previousContainer.data) return;
    // The dragged item carries an array, so a whole merchant group can move in one request.
    const ids = dragged.map(({ id }) => id);
    this._shown.update((all) =>
      all.map((transaction) => (ids.includes(transaction.id) ? { ...transaction, priority } : transaction)),
    );
    const saved = this._changes.SavePriority(ids, priority);
    this._last = saved;
    await saved;
    // After two quick drops, the first save to finish must not announce the end while the second
    // is the latest. If A is followed by B, A finds B in _last and stays silent, and B emits.
    if (this._last === saved) this.settled.emit();
  }
}
