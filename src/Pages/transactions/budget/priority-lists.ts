import { type CdkDragDrop, CdkDropList, CdkDropListGroup, DragDropModule } from '@angular/cdk/drag-drop';
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import type { Priority, TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { comesIn } from '../../../shared/transactions/row/row-texts';
import { BudgetChanges } from './budget-changes';

const priorities = [
  { priority: 'MUST_HAVE', name: 'Must have' },
  { priority: 'NICE_TO_HAVE', name: 'Nice to have' },
] as const;

/** What was needed, and what was only wanted: a row that is dragged to the other list changes its priority. */
@Component({
  selector: 'priority-lists',
  imports: [DragDropModule, TransactionItemComp],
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
          @for (item of list.transactions; track item.id) {
            <transaction-item
              cdkDrag
              show_inner_date
              [cdkDragData]="item"
              [cdkDragDisabled]="comesIn(item) || edited() === item.id"
              [cdkDragStartDelay]="{ touch: 300, mouse: 0 }"
              [item]="item"
              (onEdit)="onTransactionEdit($event)"
            />
          } @empty {
            <p class="qf-support qf-muted">Nothing yet. Drag a transaction here.</p>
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
  readonly onEdit = output<TransactionRowEvent>();
  /** Priorities were saved, or couldn't be. */
  readonly settled = output();

  private readonly _changes = inject(BudgetChanges);
  private readonly _lists = viewChildren(CdkDropList);
  /** With what was dragged, before the service knows. */
  private readonly _shown = linkedSignal(() => this.transactions());
  private _last?: Promise<boolean>;

  protected readonly comesIn = comesIn;
  protected readonly edited = signal('');
  protected readonly lists = computed(() =>
    priorities.map((list) => ({
      ...list,
      transactions: this._shown().filter(({ priority = 'MUST_HAVE' }) => priority === list.priority),
    })),
  );

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The other list may lie beyond the edge. As a dialog the drawer scrolls by itself, else its sheet does.
    const scrollers = () => ['budget-drawer', '.qf-sheet'].flatMap((one) => host.closest<HTMLElement>(one) ?? []);
    effect((onCleanup) => {
      const lists = this._lists().map(({ _dropListRef }) => _dropListRef);
      const follow = () => lists.forEach((list) => list.withScrollableParents(scrollers()));
      const started = lists.map(({ beforeStarted }) => beforeStarted.subscribe(follow));
      onCleanup(() => started.forEach((one) => one.unsubscribe()));
    });
  }

  protected onTransactionEdit(event: TransactionRowEvent): void {
    this.edited.set(event.is_edit ? event.id : '');
    this.onEdit.emit(event);
  }

  protected async expenseDrop({
    item: { data: dragged },
    container: { data: priority },
    previousContainer,
  }: CdkDragDrop<Priority, Priority, TransactionRecord>): Promise<void> {
    if (priority === previousContainer.data) return;
    this._shown.update((all) => all.map((one) => (one.id === dragged.id ? { ...one, priority } : one)));
    const saved = this._changes.SavePriority(dragged.id, priority);
    this._last = saved;
    await saved;
    if (this._last === saved) this.settled.emit();
  }
}
