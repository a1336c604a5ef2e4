import { Component, computed, ElementRef, inject, linkedSignal, signal, viewChild } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../api/api';
import type { CategoryPair } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { onForget } from '../../core/forget';
import { accepted } from '../../data/data-module';
import { planKey } from '../../plans/plan-names';
import { AutoComplete } from '../../forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../forms/autocomplete/suggestion';
import { FieldMessage } from '../../forms/field-message';
import { NumberInput } from '../../forms/number/number-input';
import { RadioGroup } from '../../forms/toggles/radio-group';
import { Toggle } from '../../forms/toggles/toggle';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { OverlayContent } from '../../overlay/overlay-content';
import { Toast } from '../../overlay/toast';
import { getSignOn } from '../../session/user-session';
import { today } from '../../util/dates';
import { isMobile767 } from '../../util/platform';
import { AccountField } from '../editing/account-field';
import { name_length } from '../editing/edit-changes';
import { LabelField } from '../editing/label-field';
import { suggestMerchants } from '../merchants/suggest-merchants';
import { removeHashtagFromNote, withLabel } from '../notes/hashtags';
import { NoteHashtagEditorComponent } from '../notes/note-hashtag-editor';
import { offerReceipts, openReceipt } from '../receipts/open-receipt';
import { ReceiptUploaderComponent } from '../receipts/receipt-uploader';
import { FrequencyFields } from '../recurring/frequency-fields';
import {
  applyRule,
  dayOfMonth,
  emptyInput,
  type Errors,
  errorsOf,
  type Input,
  payloadOf,
  type Replaced,
  ruleValues,
  setCategory,
  setDate,
  setType,
  startAccount,
} from './input';
import { SyncOffer } from './sync-offer';

export interface CreateTransactionData {
  /** "YYYY-MM-DD". The default is today. */
  date?: string;
  /** The account whose page the member is on. */
  accountId?: string;
}

/**
 * The input of a form that couldn't be saved because the session had ended. The sign-in closes the form; the next one
 * restores the input.
 */
let unsent: Input | null = null;
onForget(() => (unsent = null));

/** The form to add a transaction manually. Returns the new transactions. */
@Component({
  selector: 'create-transaction-ov',
  imports: [
    AccountField,
    AutoComplete,
    DropDownCategory,
    FieldMessage,
    FrequencyFields,
    LabelField,
    ngModalDialog,
    NoteHashtagEditorComponent,
    NumberInput,
    RadioGroup,
    ReceiptUploaderComponent,
    SyncOffer,
    Toggle,
  ],
  templateUrl: 'create-transaction-ov.html',
  styleUrl: 'create-transaction-ov.scss',
})
export class CreateTransactionOv extends OverlayContent<CreateTransactionData, TransactionRecord[]> {
  protected readonly name_length = name_length;
  protected readonly types = [
    { key: 'expense', text: 'Expense' },
    { key: 'income', text: 'Income' },
    { key: 'transfer', text: 'Transfer' },
  ] as const;
  protected readonly priorities = [
    ['MUST_HAVE', 'Must have'],
    ['NICE_TO_HAVE', 'Nice to have'],
  ] as const;

  protected readonly is_basic_user = planKey(getSignOn()) === 'basic';
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);

  private readonly _typed = signal(unsent);
  protected readonly input = computed((): Input => {
    const typed = this._typed();
    if (typed) return typed;
    const { date = today(), accountId } = this.data();
    const ids = this._service.GetAccounts().map(({ id }) => id);
    return { ...emptyInput(date), accountId: startAccount(ids, accountId, this._service.GetLastUpdatedAccountId()) };
  });

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly isDebtCategory = computed(() => {
    const { transactionType, category, userSubcategoryId } = this.input();
    return transactionType === 'expense' && this._service.IsDebtCategory(category, userSubcategoryId);
  });

  /** The member's rule for this merchant, if it changes anything in this transaction. */
  protected readonly rule = computed(() => {
    const { userDisplayMerchantName: name, transactionType } = this.input();
    const rule =
      transactionType === 'transfer' ? undefined : this._service.GetRulesByMerchantName(name.trim(), true)[0];
    return rule && Object.keys(ruleValues(rule)).length ? rule : null;
  });
  protected readonly rule_text = computed(() => {
    const rule = this.rule();
    const priority = this.priorities.find(([key]) => key === rule?.priority)?.[1];
    return [rule?.userSubcategoryName, priority, ...(rule?.labels ?? [])].filter(Boolean).join(' · ');
  });
  /** The values that the rule has replaced, so that they can be restored; null if it isn't applied. */
  protected readonly replaced = linkedSignal<number | undefined, Replaced | null>({
    source: () => this.rule()?.id,
    computation: () => null,
  });

  protected readonly loading = signal(false);
  protected readonly uploading = signal(false);
  /** The error message after a failed save. It disappears as soon as the input changes. */
  protected readonly failed = linkedSignal(() => (this.input(), ''));
  private readonly _tried = signal(false);
  protected readonly errors = computed((): Errors =>
    this._tried() ? errorsOf(this.input(), this.isDebtCategory()) : {},
  );
  /** Sending the same input again reuses the id, so that a retry can't create a second transaction. */
  private _request = { key: '', id: '' };

  private readonly _modal = viewChild.required(ngModalDialog);
  private readonly _amount = viewChild<ElementRef<HTMLElement>>('amount');

  constructor() {
    super();
    unsent = null;
    // Waits until the dialog has taken the focus. On a phone, the keyboard would cover the form.
    if (!isMobile767()) setTimeout(() => this._amount()?.nativeElement.focus(), 20);
    void Promise.all([
      this._service.LoadAccounts(),
      this._service.LoadCategories(),
      this._service.LoadLabels(),
      this._service.LoadRules(),
      this._service.LoadMerchantAutoSuggestions(),
    ]);
  }

  protected readonly suggest = (term: string): string[] => suggestMerchants(this._service, term);

  protected SetInput(changes: Partial<Input>): void {
    this._typed.set({ ...this.input(), ...changes });
  }

  protected SetDateInput(date: string): void {
    this._typed.set(setDate(this.input(), date));
  }

  protected SetRecurring(on: boolean): void {
    const subscriptionDay = dayOfMonth(this.input().date);
    this.SetInput({ recurring: on ? { subscriptionFrequency: 'MONTHLY', subscriptionDay } : null });
  }

  protected SetName(suggestion: Suggestion): void {
    this.SetInput({ userDisplayMerchantName: valueOf(suggestion) });
  }

  protected SetType(type: Input['transactionType']): void {
    this._typed.set(setType(this.input(), type, this.categoryItems()));
  }

  protected SetCategory(pair: CategoryPair | null): void {
    if (pair) this._typed.set(setCategory(this.input(), pair, this._service.IsTransferCategory(...pair)));
  }

  protected async CreateCategory(name: string): Promise<void> {
    const { CategoryEditOv } = await import('../../categories/category-edit-ov');
    const new_category = await this._modal().Ask(CategoryEditOv, { name });
    if (Array.isArray(new_category)) this.SetCategory(new_category);
  }

  /** Removing a label also removes its hashtag from the note. */
  protected SetLabel(labels: string[]): void {
    const { labels: before, notes } = this.input();
    const removed = before.filter((label) => !labels.includes(label));
    this.SetInput({ labels, notes: removed.reduce(removeHashtagFromNote, notes) });
  }

  protected AddLabel(typed: string): void {
    const known = this._service.GetLabels().map(({ labelText }) => labelText);
    this.SetInput({ labels: withLabel(this.input().labels, typed, known) });
  }

  protected OfferUpload(): void {
    void offerReceipts(this._modal());
  }

  protected OpenReceiptOverlay(receipt: { url: string; name: string }): void {
    void openReceipt(this._modal(), receipt);
  }

  protected SetRuleToggle(on: boolean): void {
    const rule = this.rule();
    const before = this.replaced();
    if (on && rule) {
      const { input, replaced } = applyRule(this.input(), rule);
      this._typed.set(input);
      this.replaced.set(replaced);
    } else if (before) {
      this.SetInput(before);
      this.replaced.set(null);
    }
  }

  protected async Save(): Promise<void> {
    this._tried.set(true);
    if (this.loading() || this.uploading() || Object.keys(this.errors()).length) return;
    const transfer = this._service.GetTransferCategory()?.userSubcategoryId ?? 0;
    const other = this._service.GetAccountName(this.input().accountIdTo);
    const data = payloadOf(this.input(), { transfer, lender: this.isDebtCategory(), other });
    const key = JSON.stringify(data);
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };

    this.loading.set(true);
    this.failed.set('');
    try {
      const { transactions } = accepted(
        await API.fetchV3({
          method: 'POST',
          action: 'budgeting/transactions',
          data: { ...data, requestId: this._request.id },
          events: false,
          retry: 1,
        }),
      );
      // The new transaction changes the suggestions for the next one.
      void this._service.LoadAutoSuggestions();
      void this._toast.Show('Transaction Added');
      this.closeDialog?.(transactions);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.type === 'session' && failure.data !== 'noaccess') unsent = this.input();
      this.failed.set(failure.message);
    } finally {
      this.loading.set(false);
    }
  }
}
