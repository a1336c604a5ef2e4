import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  inputBinding,
  linkedSignal,
  output,
  outputBinding,
  signal,
  type Type,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import split from '@phosphor-icons/core/regular/arrows-split.svg';
import note from '@phosphor-icons/core/regular/note.svg';
import receipt from '@phosphor-icons/core/regular/paperclip.svg';
import recurring from '@phosphor-icons/core/regular/repeat.svg';
import nice from '@phosphor-icons/core/regular/star.svg';
import tick from '@phosphor-icons/core/bold/check-bold.svg';
import suspicious from '@phosphor-icons/core/regular/warning.svg';
import must from '@phosphor-icons/core/fill/star-fill.svg';
import type { Priority, SplitTransaction, TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { CategoryMark } from '../../categories/category-mark';
import { TouchGestures } from '../../directives/touch-gestures';
import { Toast } from '../../overlay/toast';
import { returnFocus } from '../../page/return-focus';
import { mayEdit } from '../../session/user-session';
import { formatDay, today } from '../../util/dates';
import { whenQuiet } from '../../util/when-quiet';
import type { TransactionEdit } from '../editing/transaction-edit';
import { type AccountNames, amountText, comesIn, isTransferFrom, isUpcoming, rowDetail, rowName } from './row-texts';
import { showStart } from './show-start';

/** What has happened to a row, for the list around it. */
export interface TransactionRowEvent {
  id: string;
  item: TransactionRecord;
  /** Whether the row is open now. */
  is_edit: boolean;
  /** The service has accepted a change. */
  is_update: boolean;
  /** The transaction was deleted. */
  is_delete: boolean;
  /** Other transactions have changed too. */
  is_bulk?: boolean;
  /** The transaction was split, or its parts were joined again. These records replace all of its parts. */
  children?: TransactionRecord[];
}

/** The form for editing. It loads when the first row is opened, or earlier if the page is idle. */
const editor = signal<Type<TransactionEdit> | null>(null);
let loading: Promise<void> | undefined;
function loadEditor(): Promise<void> {
  loading ??= import('../editing/transaction-edit').then(
    ({ TransactionEdit }) => editor.set(TransactionEdit),
    (failure: unknown) => {
      loading = undefined;
      throw failure;
    },
  );
  return loading;
}
/** The form is loaded only once for all rows. */
let expected = false;
function expectEditor(): void {
  if (!expected) whenQuiet(loadEditor);
  expected = true;
}

/** The icons after the category. */
const marksOf = (item: TransactionRecord): { icon: string; text: string }[] => [
  ...(item.suspicious ? [{ icon: suspicious, text: 'Suspicious' }] : []),
  ...(item.subscription ? [{ icon: recurring, text: 'Recurring' }] : []),
  ...(item.note ? [{ icon: note, text: 'Has a note' }] : []),
  ...(item.parentId ? [{ icon: split, text: 'Part of a split' }] : []),
  ...(item.attachments?.length ? [{ icon: receipt, text: 'Has a receipt' }] : []),
  ...(item.priority === 'MUST_HAVE' && !comesIn(item) ? [{ icon: must, text: 'Must have' }] : []),
];

/** How long the action fills the row before the request is sent, in milliseconds. */
const swipe_end = 300;

/** A transaction in a list. */
@Component({
  selector: 'transaction-item',
  imports: [CategoryMark, pageParts, TouchGestures],
  templateUrl: 'transaction-item.html',
  styleUrl: 'transaction-item.scss',
})
export class TransactionItemComp {
  readonly item = input.required<TransactionRecord>();
  /** Shows the day in the row, for lists that don't show it above. */
  readonly show_inner_date = input(false, { transform: booleanAttribute });
  /** Opens the row at first. After that, the row opens and closes itself, and emits `onEdit`. */
  readonly is_edit = input(false, { transform: booleanAttribute });
  /** The row can't be opened or swiped. */
  readonly fixed = input(false, { transform: booleanAttribute });
  readonly onEdit = output<TransactionRowEvent>();
  /** The member is selecting transactions to change them together, so a tap selects the row. */
  readonly selecting = input(false, { transform: booleanAttribute });
  readonly selected = input(false, { transform: booleanAttribute });
  readonly selectedChange = output<boolean>();

  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);
  private readonly _injector = inject(Injector);
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _line = viewChild<ElementRef<HTMLElement>>('line');
  private readonly _panel = viewChild('panel', { read: ViewContainerRef });

  protected readonly tick = tick;

  /** The transaction with all changes made in this row, even if the list doesn't update its own record. */
  protected readonly record = linkedSignal(() => this.item());
  protected readonly opened = linkedSignal(() => this.is_edit() && !this.selecting());
  protected readonly shows_panel = computed(() => this.opened() && editor() !== null);
  protected readonly merchantLogo = linkedSignal(() => this.record().merchantLogo);
  private readonly _priority = change({
    send: (priority: Priority, once) => {
      const params = { id: this.record().id };
      return API.fetchV3({ method: 'POST', action: 'budgeting/transactions/:id', params, data: { priority }, ...once });
    },
    says: () => [`the priority of ${this.name()}`, 'was changed'],
  });
  protected readonly priority_updating = this._priority.busy;
  protected readonly halfWidthSwipe = signal(false);
  protected readonly fullWidthSwipe = signal(false);

  private readonly _names = computed((): AccountNames => {
    const item = this.record();
    const own = this._service.GetAccountName(item.accountId);
    // The list is about the account that the money went to or came from.
    if (typeof item.localIncomeFlag === 'boolean') return { own, other: own };
    const [id, name] = isTransferFrom(item)
      ? [item.accountIdFrom, item.accountNameFrom]
      : [item.accountIdTo, item.accountNameTo];
    return { own, other: this._service.GetAccountName(id) || name || '' };
  });
  private readonly _kinds = computed(() => {
    const item = this.record();
    const { userSubcategoryName: name, userSubcategoryId: id } = item;
    return { transfer: this._service.IsTransferCategory(name, id), debt: this._service.IsDebtCategory(name, id, item) };
  });
  protected readonly name = computed(() => {
    const own = this.record().useAccountNameAsMerchantName && this._names().own;
    return own || rowName(this.record(), this._kinds(), this._names());
  });
  protected readonly detail = computed(() => {
    const text = rowDetail(this.record(), this._kinds(), this._names());
    return this.show_inner_date()
      ? `${formatDay(this.record().transactionDatetime.slice(0, 10), today())} · ${text}`
      : text;
  });
  protected readonly income = computed(() => comesIn(this.record()));
  protected readonly amount = computed(() => amountText(this.record()));
  protected readonly marks = computed(() => marksOf(this.record()));
  protected readonly isUpcoming = computed(() => isUpcoming(this.record()));
  protected readonly category = computed(() => this._service.GetCategoryById(this.record().userSubcategoryId));

  protected readonly canEditPriority = computed(() => mayEdit() && !this.income() && !this._kinds().transfer);
  /** The priority that a swipe would set. */
  protected readonly next_priority = computed((): Priority =>
    this.record().priority === 'MUST_HAVE' ? 'NICE_TO_HAVE' : 'MUST_HAVE',
  );
  protected readonly next_icon = computed(() => (this.next_priority() === 'MUST_HAVE' ? must : nice));

  constructor() {
    expectEditor();
    effect(() => {
      const [place, panel] = [this._panel(), editor()];
      if (place && panel) untracked(() => this._ShowPanel(place, panel));
      else if (this.opened()) loadEditor().catch(() => this.Cancel());
    });
  }

  protected async Open(): Promise<void> {
    if (this.selecting()) {
      if (this.record().status !== 'pending') this.selectedChange.emit(!this.selected());
      return;
    }
    if (this.fixed()) return;
    this.halfWidthSwipe.set(false);
    try {
      await loadEditor();
    } catch {
      return void this._toast.Show('Something went wrong. Please try again.');
    }
    this._Tell(true, false);
  }

  protected Cancel(): void {
    this._Tell(false, false);
  }

  /** The first swipe reveals the action. A second swipe, or a swipe on the action, runs it. */
  protected swipeLeft(type: 'transaction-box' | 'priority-box'): void {
    if (this.fixed() || !this.canEditPriority() || this.priority_updating() || this.selecting()) return;
    if (this.halfWidthSwipe()) this.Complete();
    else if (type === 'transaction-box') this.halfWidthSwipe.set(true);
  }

  protected Complete(): void {
    this.halfWidthSwipe.set(false);
    this.fullWidthSwipe.set(true);
    setTimeout(() => void this.UpdatePriority(this.next_priority()), swipe_end);
  }

  async UpdatePriority(priority: Priority): Promise<void> {
    const changed = await this._priority.run(priority);
    this.fullWidthSwipe.set(false);
    if (!changed) return;
    this.DataUpdate(changed);
    void this._service.GetTransactionToReview(true);
  }

  /** Updates the row after the service has accepted a change. */
  DataUpdate(saved?: TransactionRecord, is_delete = false): void {
    // Replaces the whole record, so that removed fields disappear too. Only `localIncomeFlag` stays, because it belongs
    // to this list.
    if (saved) this.record.update(({ localIncomeFlag }) => ({ ...saved, localIncomeFlag }));
    this._Tell(false, true, { is_delete });
  }

  private _ShowPanel(place: ViewContainerRef, panel: Type<TransactionEdit>): void {
    place.clear();
    place.createComponent(panel, {
      bindings: [
        inputBinding('item', this.record),
        outputBinding<TransactionRecord>('saved', (item) => this.DataUpdate(item)),
        outputBinding('cancelled', () => this.Cancel()),
        outputBinding('deleted', () => this.DataUpdate(undefined, true)),
        outputBinding<TransactionRecord>('othersChanged', (item) => {
          this.record.update(({ localIncomeFlag }) => ({ ...item, localIncomeFlag }));
          this._Tell(this.opened(), true, { is_bulk: true });
        }),
        outputBinding<SplitTransaction>('regrouped', ({ item, children }) => {
          this.record.set(item);
          this._Tell(false, true, { is_delete: true, children });
        }),
      ],
    });
  }

  private _Tell(
    is_edit: boolean,
    is_update: boolean,
    more: Partial<Pick<TransactionRowEvent, 'is_delete' | 'is_bulk' | 'children'>> = {},
  ): void {
    const was_open = this.opened();
    if (more.is_delete) showStart(this._host);
    this.opened.set(is_edit);
    this.onEdit.emit({ id: this.record().id, item: this.record(), is_edit, is_update, is_delete: false, ...more });
    if (was_open && !is_edit)
      afterNextRender(() => returnFocus(this._line()?.nativeElement), { injector: this._injector });
  }
}
