/*
 * Lets the member divide a transaction into parts, edit them and save them, or join existing parts
 * again. Opening loads the current split into _begun, from which the draft takes its parts. Each
 * edit replaces the list through _Set, and the error, the remaining amount and the marked part are
 * computed from that list. Saving and joining don't run at the same time, and both end in _Done,
 * which closes the dialog with the service's answer.
 */
import { Component, computed, ElementRef, inject, type OnInit, signal, viewChildren } from '@angular/core';
import close from '@phosphor-icons/core/regular/x.svg';
import type { SplitTransaction, TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../api/api';
import { change } from '../../change/change';
import { draft } from '../../change/draft';
import { pageParts } from '../../forms/page-parts';
import type { CategoryPair } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';
import { CategoryEditOv } from '../../categories/category-edit-ov';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { accepted } from '../../data/data-module';
import { dialogHost } from '../../overlay/modal-dialog';
import { OverlayContent } from '../../overlay/overlay-content';
import { cents, formatMoney } from '../../util/money';
import { AccountField } from '../editing/account-field';
import { isTransferFrom } from '../row/row-texts';
import { amountRemaining, type Part, partOf, payloadOf, problemOf, setAmount } from './split-parts';

export interface SplitData {
  /** The transaction that the member opened, with what they have changed. */
  item: TransactionRecord;
  /** The same changes. They are saved together with the split. */
  changes: TransactionChanges;
}

type Category = Pick<Part, 'userSubcategoryName' | 'userSubcategoryId'>;

/** Splits a transaction into parts, each with its own category. Returns the records that replace it. */
@Component({
  selector: 'split-transaction-ov',
  imports: [AccountField, DropDownCategory, pageParts],
  templateUrl: 'split-transaction-ov.html',
  styleUrl: 'split-transaction-ov.scss',
})
export class SplitTransactionOv extends OverlayContent<SplitData, SplitTransaction> implements OnInit {
  protected readonly close = close;
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();
  private readonly _parts = viewChildren<ElementRef<HTMLElement>>('part');

  /** The original transaction, even if the member opened one of its parts. */
  protected readonly item = signal<TransactionRecord | null>(null);
  private readonly _begun = signal<readonly Part[]>([]);
  protected readonly allowmerge = signal(false);
  protected readonly repopulating = signal(true);
  protected readonly split = draft({
    start: () => ({ parts: this._begun() }),
    // The draft gets one message for the whole form; `wrong` tells which part it belongs to.
    check: (): { form: string } => ({ form: this._problem()?.text ?? '' }),
    send: ({ parts }, once, id: string): Promise<SplitTransaction> => {
      const { item, changes } = this.data();
      // The path has the id of the original transaction, while the changes carry the id of the one
      // that was opened. These differ if the member opened a part. Without changes, the field is
      // left out.
      return API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/:id/split',
        params: { id },
        data: {
          parts: parts.map(payloadOf),
          ...(Object.keys(changes).length && { changes: { ...changes, id: item.id } }),
        },
        ...once,
      });
    },
    says: () => [this.data().item.userDisplayMerchantName, 'was split'],
  });
  protected readonly splits = computed(() => this.split().parts);
  /**
   * Until the split has loaded, there is no item and the whole counts as 0.
   */
  private readonly _problem = computed(() => problemOf(this.item()?.amount ?? 0, this.splits()));
  protected readonly merge = change({
    send: (id: string, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/transactions/:id/split', params: { id }, ...once }),
    says: () => [`the parts of ${this.data().item.userDisplayMerchantName}`, 'were joined'],
  });
  protected readonly merging = this.merge.busy;
  /** Why the existing parts can't be shown. */
  private readonly _failed = signal('');
  /**
   * The first text that isn't empty is shown: a failed load comes before a problem with the split,
   * and that before one with joining.
   */
  protected readonly error_message = (): string =>
    [this._failed(), this.split.problem(), this.merge.problem()].find(Boolean) ?? '';
  /** The index of the part that the error message is about. */
  protected readonly wrong = computed(() => (this.split.problem() ? (this._problem()?.at ?? -1) : -1));

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly whole = computed(() => formatMoney(cents(this.item()?.amount ?? 0)));
  protected readonly isOriginalItemTransferFrom = computed(() => isTransferFrom(this.data().item));
  protected readonly amountRemaining = computed(() => amountRemaining(this.item()?.amount ?? 0, this.splits()));
  protected readonly remaining_text = computed(() => {
    const cents = this.amountRemaining();
    // The sign becomes a word: -150 cents is formatted as 150 with "too much" after it, while 0
    // counts as "left".
    return `${formatMoney(Math.abs(cents))} ${cents < 0 ? 'too much' : 'left'}`;
  });

  ngOnInit(): void {
    void this.Start();
  }

  /** Loads the existing parts. If there are none, starts with two. */
  protected async Start(): Promise<void> {
    // Both are reset first, so that another call shows the loading state without the previous
    // error.
    this.repopulating.set(true);
    this._failed.set('');
    const { item, changes } = this.data();
    try {
      const params = { id: item.id };
      const split = accepted(
        await API.fetchV3({ method: 'GET', action: 'budgeting/transactions/:id/split', params, events: false }),
      );
      // Joining is only offered if the service already has parts for this transaction.
      this.allowmerge.set(split.children.length > 0);
      // The amount that was typed is the one to split.
      this.item.set({ ...split.item, amount: changes.amount ?? split.item.amount });
      // Without existing parts, the first one gets the full amount and the second 0. Existing
      // parts keep their ids and their saved amounts, including the one that was opened.
      this._begun.set(
        split.children.length
          ? split.children.map((child) => ({
              // What the member has changed in the part that they opened is saved with the split.
              ...partOf(child.id === item.id ? item : child, child.amount),
              id: child.id,
            }))
          : [partOf(item, item.amount), partOf(item)],
      );
    } catch (failure) {
      // A failed request becomes a message in the dialog. Other errors are passed on, so that they
      // aren't mistaken for one.
      if (!(failure instanceof HttpFailure)) throw failure;
      this._failed.set(failure.message);
    }
    this.repopulating.set(false);
  }

  protected Split(): void {
    const { item } = this.data();
    // The new part takes what is left, converted from cents: with 60 of 100 dollars assigned, 4000
    // / 100 gives 40. If the parts already exceed the whole, it starts with 0.
    const rest = Math.max(0, this.amountRemaining()) / 100;
    this._Set([...this.splits(), partOf(item, rest)]);
    // The element of the new part exists only after Angular has rendered the list, so scrolling to
    // it has to wait.
    setTimeout(() => this._Show(this.splits().length - 1));
  }

  protected Unsplit(at: number): void {
    // The other parts don't take over the removed amount. Without the 20 of 50, 30 and 20, the
    // remaining amount is 20 until the member assigns it.
    this._Set(this.splits().filter((_, i) => i !== at));
  }

  protected SetAmount(at: number, amount: number | null): void {
    // An emptied field counts as 0, which also sets the other part to 0 if there are two.
    this._Set(setAmount(this.item()?.amount ?? 0, this.splits(), at, amount ?? 0));
  }

  protected SetCategory(at: number, pair: CategoryPair | null): void {
    if (!pair) return;
    const [userSubcategoryName, userSubcategoryId] = pair;
    const part = { userSubcategoryName, userSubcategoryId };
    const { accountIdTo, accountIdFrom } = this.splits()[at] ?? {};
    const has_lender = this.isDebt(part) && [accountIdTo, accountIdFrom].some(this._service.IsLenderAccount);
    // A transfer category keeps the accounts, and a debt category keeps them if one of them is a
    // lender. Otherwise they are set to undefined explicitly, because SetSplitData merges the
    // changes and would keep accounts that are merely left out.
    const cleared = has_lender || this.isTransfer(part) ? {} : { accountIdTo: undefined, accountIdFrom: undefined };
    this.SetSplitData(at, { ...part, ...cleared });
  }

  protected async CreateCategory(at: number, name: string): Promise<void> {
    const category = await this._dialog.Ask(CategoryEditOv, { name, income: this.item()?.income });
    // Only an array counts as the new category; after any other result, the part stays as it is.
    if (Array.isArray(category)) this.SetCategory(at, category);
  }

  protected SetSplitData(at: number, changes: Partial<Part>): void {
    this._Set(this.splits().map((part, i) => (i === at ? { ...part, ...changes } : part)));
  }

  protected isDebt({ userSubcategoryName: name, userSubcategoryId: id }: Category): boolean {
    return this._service.IsDebtCategory(name, id);
  }

  protected isTransfer({ userSubcategoryName: name, userSubcategoryId: id }: Category): boolean {
    return this._service.IsTransferCategory(name, id);
  }

  protected async Save(): Promise<void> {
    const item = this.item();
    if (!item || this.merging()) return;
    // The check comes first, because `wrong` has an index only while the draft reports a problem.
    // For a problem with all parts the index is -1, and _Show finds nothing to scroll to.
    if (!this.split.check()) return this._Show(this.wrong());
    const answer = await this.split.send(item.id);
    if (answer) this._Done(answer);
  }

  /** Removes all parts, so that there is a single transaction again. */
  protected async Merge(): Promise<void> {
    const item = this.item();
    // A split that is being saved must finish first, or both requests would change the same
    // transaction at once.
    if (!item || this.split.busy() || this.merging()) return;
    const answer = await this.merge.run(item.id);
    if (answer) this._Done(answer);
  }

  private _Set(parts: readonly Part[]): void {
    this.split.set({ parts });
  }

  private _Done(answer: SplitTransaction): void {
    // This isn't awaited, so the dialog closes without delay.
    void this._service.GetTransactionToReview(true);
    this.closeDialog?.(answer);
  }

  private _Show(at: number): void {
    const part = this._parts()[at]?.nativeElement;
    part?.scrollIntoView({ block: 'center' });
    // Focusing would normally scroll as well and could undo the centred position.
    part?.querySelector('input')?.focus({ preventScroll: true });
  }
}
