import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import type { CategoryRecord } from '../../../../contract/categories.ts';
import { type TransactionRecord, usualPriority } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { draft } from '../../change/draft';
import { pageParts } from '../../forms/page-parts';
import type { CategoryPair } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { onFreePlan } from '../../plans/plan-names';
import { AutoComplete } from '../../forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../forms/autocomplete/suggestion';
import { dialogHost } from '../../overlay/modal-dialog';
import { OverlayContent } from '../../overlay/overlay-content';
import { Toast } from '../../overlay/toast';
import { isOnOwnAccount } from '../../session/user-session';
import { today } from '../../util/dates';
import { changedFields } from '../../util/diff';
import { isMobile767 } from '../../util/platform';
import { AccountField, type UnlistedAccount } from '../editing/account-field';
import { name_length } from '../editing/edit-changes';
import { ExtraFields } from '../editing/extra-fields';
import { suggestMerchants } from '../merchants/suggest-merchants';
import { keepInput, lostInput } from '../receipts/camera-input';
import { offerReceipts, openReceipt } from '../receipts/open-receipt';
import { ReceiptUploaderComponent } from '../receipts/receipt-uploader';
import { FrequencyFields } from '../recurring/frequency-fields';
import { namedRule, RuleOutput } from '../rules/rule-output';
import {
  applyRule,
  emptyInput,
  type Errors,
  errorsOf,
  followDate,
  type Input,
  payloadOf,
  type Replaced,
  ruleValues,
  setType,
  startAccount,
  startCategory,
  startSchedule,
} from './input';
import { SyncOffer } from './sync-offer';

export interface CreateTransactionData {
  /** "YYYY-MM-DD". The default is today. */
  date?: string;
  /** The merchant and the amount of a bill that is due. */
  merchant?: string;
  amount?: number;
  /** The category that the member is looking at. */
  category?: CategoryRecord;
  /** The account whose page the member is on. */
  accountId?: string;
  /** The loan whose page the member is on. They usually enter a payment to it. */
  loanId?: string;
  /** The same account or loan, if it has no transactions yet. It isn't among the member's budget accounts then. */
  unlisted?: UnlistedAccount;
}

/** The form to add a transaction manually. Returns the new transactions. */
@Component({
  selector: 'create-transaction-ov',
  imports: [
    AccountField,
    AutoComplete,
    DropDownCategory,
    ExtraFields,
    FrequencyFields,
    pageParts,
    ReceiptUploaderComponent,
    RuleOutput,
    SyncOffer,
  ],
  templateUrl: 'create-transaction-ov.html',
  styleUrl: 'create-transaction-ov.scss',
})
export class CreateTransactionOv extends OverlayContent<CreateTransactionData, TransactionRecord[]> implements OnInit {
  protected readonly name_length = name_length;
  protected readonly types = [
    { key: 'expense', text: 'Expense' },
    { key: 'income', text: 'Income' },
    { key: 'transfer', text: 'Transfer' },
  ] as const;

  protected readonly is_basic_user = computed(onFreePlan);
  protected readonly is_own = isOnOwnAccount();
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);

  /** Android may end the app while the camera is open. Then the form goes on with what was typed before. */
  private readonly _lost = lostInput('new') as Input | null;
  protected readonly resumes = this._lost !== null;
  private _chose_type = this.resumes;
  protected readonly input = draft({
    start: (): Input => {
      const { date = today(), merchant = '', amount = null, category, loanId = '' } = this.data();
      const debt = loanId && this._service.GetDebtPaymentCategory();
      return {
        ...emptyInput(date),
        userDisplayMerchantName: merchant,
        amount,
        ...(debt && { category: debt.userSubcategoryName, userSubcategoryId: debt.userSubcategoryId }),
        ...(category && { category: category.userCategoryName, userSubcategoryId: category.userCategoryId }),
        ...(category?.income && { transactionType: 'income' }),
        accountIdTo: loanId,
      };
    },
    follow: followDate,
    check: (input): Errors => errorsOf({ ...input, accountId: this.account() }, this.isDebtCategory()),
    send: (input, once): Promise<{ transactions: TransactionRecord[] }> =>
      API.fetchV3({ method: 'POST', action: 'budgeting/transactions', data: this._Payload(input), ...once }),
    says: (input): [string, 'was added'] => [
      `your transaction with ${this._Payload(input).userDisplayMerchantName}`,
      'was added',
    ],
  });

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly isDebtCategory = computed(() => {
    const { transactionType, category, userSubcategoryId } = this.input();
    return transactionType === 'expense' && this._service.IsDebtCategory(category, userSubcategoryId);
  });

  /**
   * The account, which the member needn't choose. A card or loan that was used last is only right for another purchase: pay
   * goes elsewhere, and so does money for lenders or transfers.
   */
  protected readonly account = computed(() => {
    const { accountId: chosen, accountIdTo, transactionType } = this.input();
    const { accountId, unlisted } = this.data();
    const ids = [...this._service.GetAccounts(), unlisted].flatMap((account) => account?.id ?? []);
    const last = this._service.GetLastUpdatedAccountId();
    const is_purchase = transactionType === 'expense' && !this.isDebtCategory();
    const fits = is_purchase || !this._service.IsLenderAccount(last);
    const others = ids.filter((id) => id !== accountIdTo);
    return chosen || startAccount(others, accountId, fits ? last : undefined);
  });

  /** The priority until the member chooses one. */
  protected readonly usual_priority = computed(() => {
    const { userSubcategoryId: id } = this.input();
    return usualPriority([this._service.GetParentCategoryId(id ?? 0), id], this.isDebtCategory());
  });

  /** The member's rule for this merchant, if it changes anything in this transaction. */
  protected readonly rule = computed(() => {
    const { userDisplayMerchantName: name, transactionType } = this.input();
    const rule =
      transactionType === 'transfer' ? undefined : this._service.GetRulesByMerchantName(name.trim(), true)[0];
    // A transfer also needs its other account.
    if (!rule || this._service.IsTransferCategory(rule.userSubcategoryName, rule.userSubcategoryId)) return null;
    return Object.keys(ruleValues(rule)).length ? rule : null;
  });
  protected readonly named_rule = computed(() => {
    const rule = this.rule();
    return rule && namedRule(rule, this._service);
  });
  /** The rule that is applied, the values that it has replaced, and what the form contained then. */
  private readonly _applied = signal<{ id: number; replaced: Replaced; input: Input } | null>(null);
  /** Whether the rule of this merchant is applied. */
  protected readonly has_rule = computed(() => !!this.rule() && this.rule()?.id === this._applied()?.id);

  protected readonly uploading = signal(false);
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // Waits until the dialog has taken the focus. On a phone, the keyboard would cover the form.
    if (!isMobile767()) setTimeout(() => this.input.fields.amount().focusBoundControl(), 20);
    void Promise.all([
      this._service.LoadAccounts(),
      this._service.LoadCategories(),
      this._service.LoadLabels(),
      this._service.LoadRules(),
      this._service.LoadMerchantAutoSuggestions(),
    ]);
  }

  ngOnInit(): void {
    if (this._lost) this.input.set(this._lost);
  }

  protected readonly suggest = (term: string): string[] => suggestMerchants(this._service, term);

  protected SetInput(changes: Partial<Input>): void {
    this.input.patch(changes);
  }

  protected SetDateInput(date: string): void {
    this.input.patch({ date });
  }

  protected KeepTyped(photographing: boolean): void {
    keepInput('new', photographing && this.is_own ? this.input() : null);
  }

  protected SetRecurring(on: boolean): void {
    const { date, transactionType, userDisplayMerchantName: typed, accountIdTo } = this.input();
    const is_paired = transactionType === 'transfer' || this.isDebtCategory();
    const merchant = is_paired ? this._service.GetAccountName(accountIdTo) : typed.trim();
    const rules = this._service.GetRulesByMerchantName(merchant, true);
    this.input.patch({ recurring: on ? startSchedule(date, rules) : null });
  }

  protected SetName(suggestion: Suggestion): void {
    this.input.patch({ userDisplayMerchantName: valueOf(suggestion) });
  }

  protected SetType(type: Input['transactionType']): void {
    this._chose_type = true;
    const has_rule = this.has_rule();
    // The category that the rule replaces depends on the type.
    this.SetRuleToggle(false);
    const typed = setType(this.input(), type, this.categoryItems(), this._service.IsEarned);
    // A transfer can also go to an account that isn't a lender.
    this.input.set({ ...typed, accountIdTo: this.data().loanId ?? '' });
    this.SetRuleToggle(has_rule && this._HasFittingRule());
  }

  /** Choosing a transfer category changes the type instead. */
  protected SetCategory(pair: CategoryPair | null): void {
    if (!pair) return;
    if (this._service.IsTransferCategory(...pair)) return this.SetType('transfer');
    const [category, userSubcategoryId] = pair;
    this.input.patch({ category, userSubcategoryId });
    this._FollowCategory();
  }

  /** Until the member chooses a type, the category decides whether this is an expense or income. */
  private _FollowCategory(): void {
    if (this._chose_type) return;
    const is_earned = this._service.IsEarned(this.input().userSubcategoryId);
    this.input.patch({ transactionType: is_earned ? 'income' : 'expense' });
  }

  protected async CreateCategory(name: string): Promise<void> {
    const { CategoryEditOv } = await import('../../categories/category-edit-ov');
    const new_category = await this._dialog.Ask(CategoryEditOv, {
      name,
      income: this.input().transactionType === 'income',
    });
    if (Array.isArray(new_category)) this.SetCategory(new_category);
  }

  protected OfferUpload(): void {
    void offerReceipts(this._dialog);
  }

  protected OpenReceiptOverlay(receipt: { url: string; name: string }): void {
    void openReceipt(this._dialog, receipt);
  }

  /** Once the merchant is known, its rule applies, unless the member has already chosen a category. */
  protected UseRule(): void {
    if (this.has_rule()) return;
    // The merchant before was the wrong one, so what its rule has set goes, unless the member has changed it since.
    const wrong = this._applied();
    if (wrong) this.SetRuleToggle(false, changedFields(wrong.input, this.input()));
    const { transactionType, userSubcategoryId: chosen } = this.input();
    const start = startCategory(transactionType, this.categoryItems())?.[1];
    if (!this._HasFittingRule() || (chosen && chosen !== start)) return;
    this.SetRuleToggle(true);
  }

  /** Whether the merchant has a rule that fits the type. A chosen expense doesn't follow a rule for income. */
  private _HasFittingRule(): boolean {
    const rule = this.rule();
    const is_expense = this._chose_type && this.input().transactionType === 'expense';
    return !!rule && !(is_expense && this._service.IsEarned(rule.userSubcategoryId));
  }

  /** `kept` stays when the values from before the rule come back. */
  protected SetRuleToggle(on: boolean, kept: Partial<Input> = {}): void {
    const rule = this.rule();
    const applied = this._applied();
    if (on && rule) {
      const { input, replaced } = applyRule(this.input(), rule);
      this.input.set(input);
      this._applied.set({ id: rule.id, replaced, input });
    } else if (applied) {
      this.input.patch({ ...applied.replaced, ...kept });
      this._applied.set(null);
    }
    this._FollowCategory();
  }

  protected async Save(): Promise<void> {
    const answer = !this.uploading() && (await this.input.send());
    if (!answer) return;
    // The new transaction changes the suggestions for the next one.
    void this._service.LoadAutoSuggestions();
    void this._toast.Show('Transaction Added');
    this.closeDialog?.(answer.transactions);
  }

  private _Payload(input: Input): ReturnType<typeof payloadOf> {
    return payloadOf(
      { ...input, accountId: this.account() },
      {
        transfer: this._service.GetTransferCategory()?.userSubcategoryId ?? 0,
        lender: this.isDebtCategory(),
        other: this._service.GetAccountName(input.accountIdTo),
        priority: this.usual_priority(),
      },
    );
  }
}
