/*
 * Shows one transaction as an open row and lets the member correct it in place. What is typed
 * lives in the inherited draft, edit_item, while old_item stays the saved record, and the computed
 * texts and links derive from one or both of them. After creation, an effect looks for a better
 * name and category for the saved record. KeepTyped and ngOnInit form a pair: the first stores the
 * typed fields while the camera is open, the second puts them back into a new draft.
 */
import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
  signal,
  untracked,
} from '@angular/core';
import split from '@phosphor-icons/core/regular/arrows-split.svg';
import note from '@phosphor-icons/core/regular/note.svg';
import receipt from '@phosphor-icons/core/regular/paperclip.svg';
import share from '@phosphor-icons/core/regular/share-network.svg';
import trash from '@phosphor-icons/core/regular/trash.svg';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { addressKind } from '../../core/address-kind';
import { addressOf, navigateTo } from '../../core/navigate';
import { pageParts } from '../../forms/page-parts';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import { mayEdit } from '../../session/user-session';
import { changedFields } from '../../util/diff';
import { keepInput, lostInput } from '../receipts/camera-input';
import { ReceiptUploaderComponent } from '../receipts/receipt-uploader';
import { amountText, comesIn, dayText, originOf } from '../row/row-texts';
import { isNamed, isSorted, name_length, type Suggestion, suggestionFor } from './edit-changes';
import { ExtraFields } from './extra-fields';
import { GoalField } from './goal-field';
import { AccountField } from './account-field';
import { TransactionEditActions } from './transaction-edit-actions';

/** An open row. It shows everything that a member can change about a transaction, or do with it. */
@Component({
  selector: 'transaction-edit',
  imports: [DropDownCategory, ExtraFields, GoalField, AccountField, pageParts, ReceiptUploaderComponent],
  templateUrl: 'transaction-edit.html',
  styleUrl: 'transaction-edit.scss',
  host: { role: 'group', tabindex: '-1', 'near-keep': '', '[attr.aria-label]': 'old_item().userDisplayMerchantName' },
})
export class TransactionEdit extends TransactionEditActions implements OnInit {
  /** Used in the review, which has its own buttons. */
  readonly is_review_template = input(false, { transform: booleanAttribute });

  protected readonly may_edit = mayEdit();
  /**
   * Templates reach only members of the class, so the imported icons are passed on here.
   */
  protected readonly icons = { note, receipt, share, split, trash };
  protected readonly name_length = name_length;

  /**
   * Because of "as const", the first items keep the literal types that SetType accepts.
   */
  protected readonly types = [
    ['expense', 'Expense'],
    ['income', 'Income'],
  ] as const;

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly income = computed(() => comesIn(this.edit_item()));
  protected readonly amount = computed(() => amountText(this.edit_item()));
  /**
   * Reads the saved record, so the line stays the same while the member types. Empty parts are
   * dropped, which avoids a separator with nothing beside it.
   */
  protected readonly description = computed(() => {
    const item = this.old_item();
    return [dayText(item.transactionDatetime), this._service.GetAccountName(item.accountId), originOf(item)]
      .filter(Boolean)
      .join(' · ');
  });
  /** The page with all transactions of this merchant or lender; for money that is reserved, its goal. */
  protected readonly merchant_page = computed(() => {
    // The order decides: a reserved amount with a goal links to that goal, other transfers have no
    // link, debt payments with a second account link to the lender, and the rest to the merchant.
    const { accountIdTo, userDisplayMerchantName: name, virtualTransfer, ...item } = this.old_item();
    if (virtualTransfer && item.goalName) {
      const text = `${item.isAddToGoal ? 'Added to' : 'Spent from'} “${item.goalName}”`;
      return { address: `/goals/${item.goalId}`, text };
    }
    if (this.isTransferCategory()) return null;
    const lender = this.isDebtCategory() && accountIdTo;
    const page = lender
      ? { address: addressOf`/transactions/lender/${lender}`, text: 'All payments to this lender' }
      : { address: addressOf`/transactions/merchants/${name}`, text: 'All from this merchant' };
    // The address contains a name or id from the data, so the link is offered only if the app
    // knows it as a page.
    return addressKind(page.address) === 'page' ? page : null;
  });
  protected readonly receipt_uploading = signal(false);
  /** The app was ended while the camera was open, so the form goes on with what was typed before. */
  protected readonly resumes = signal(false);
  /** The suggested name and category. Each is shown until the member changes that field. */
  protected readonly ShowSuggestion = linkedSignal({
    source: computed(() => this.old_item().id),
    computation: (): Suggestion => ({}),
  });

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    void this._service.LoadLabels();
    void this._service.LoadRules();
    // Runs again when the saved record changes. The lookup is untracked, so signals that it reads
    // can't start it again.
    effect(() => {
      const item = this.old_item();
      untracked(() => void this._Suggest(item));
    });
    // Focus needs the rendered element. It doesn't scroll by itself, so that the next call moves
    // the page only as far as needed.
    afterNextRender(() => {
      if (this.is_review_template()) return;
      host.focus({ preventScroll: true });
      host.scrollIntoView({ block: 'nearest' });
    });
  }

  /**
   * The required input has no value in the constructor yet, so the lost fields are restored here.
   */
  ngOnInit(): void {
    const typed = lostInput(this.item().id);
    if (!typed) return;
    this.edit_item.patch(typed);
    this.showReceipt.set(true);
    this.resumes.set(true);
  }

  /**
   * Stores only the fields that differ from the saved record. Once photographing ends, null
   * replaces them.
   */
  protected KeepTyped(photographing: boolean): void {
    const typed = changedFields(this.old_item(), this.edit_item());
    keepInput(this.old_item().id, photographing ? typed : null);
  }

  /**
   * The question before a deletion, in the form DeleteTransaction takes as its "confirm". A paired
   * transfer gets its own question.
   */
  protected readonly ask = async (): Promise<boolean | null> => {
    if (this.old_item().paired) return this._ConfirmTransfer(true);
    return this._dialog.Ask(DeleteConfirmOv, {
      title: 'Delete this transaction?',
      content: 'It disappears from your lists and totals.',
      deleteBtnText: 'Delete',
      keepBtnText: 'Keep it',
    });
  };

  protected OpenMerchant(address: string): void {
    navigateTo(address);
  }

  private async _Suggest(item: TransactionRecord): Promise<void> {
    // Skips the request where a suggestion has no use: for own entries, paired transfers, and
    // records that have both a name and a category.
    if (item.userCreated || item.paired || (isNamed(item) && isSorted(item))) return;
    // A suggestion is optional, so a failed request just leaves the form without one.
    const others = await this._service.GetTransactionsByMerchants(item.qfDisplayMerchantName, true).catch(() => null);
    // The record may have been replaced or edited during the request, and then the answer is
    // dropped.
    if (others && !others.error && item === this.old_item() && !Object.keys(this.changes()).length)
      this.ShowSuggestion.set(suggestionFor(item, others.transactions));
  }

  /**
   * While a receipt is uploading, saving does nothing and the form stays open.
   */
  protected override async Save(): Promise<void> {
    if (!this.receipt_uploading()) await super.Save();
  }
}
