/*
 * Answers questions about the member's money from the signals that `BudgetStore` holds, mostly by
 * handing their current value to the pure functions in `queries.ts`. Before a collection is loaded
 * its look-ups find nothing, which looks the same as an unknown id or name. Transactions to review
 * and those of a merchant are different: they are requested here, on demand. Both are kept with
 * the `revision` under which they were requested and count as outdated once it changes. Changes to
 * accounts and to pending reviews are written to the signal first and then announced through
 * `updates`, so that listeners read the new state.
 */
import { Injectable, signal } from '@angular/core';
import type { BudgetAccountRecord } from '../../../contract/accounts.ts';
import type { Reply } from '../../../contract/calls.ts';
import type { CategoryRecord } from '../../../contract/categories.ts';
import type { GoalRecord } from '../../../contract/goals.ts';
import type { LabelRecord, RuleRecord } from '../../../contract/rules.ts';
import type { InvestmentTransaction, TransactionRecord } from '../../../contract/transactions.ts';
import { API } from '../api/api';
import { noteRead, revision } from '../core/revision';
import { LocalStorage } from '../core/stored';
import { compareDates } from '../util/dates';
import { type BudgetAccount, BudgetStore } from './budget-store';
import {
  categoryById,
  categoryByName,
  type CategoryItems,
  categoryPairs,
  findCategories,
  findLabels,
  hasRole,
  iconOf,
  isDebtType,
  type NameUse,
  nameUse,
  parentOf,
  rulesLike,
  rulesOf,
  type SpecialCategory,
  specialCategory,
} from './queries';
import { AppendCfQueryParams, ensureCfCookieOnce, GetReceiptViewUrl } from './receipts';

/**
 * Derived from the same route that `GetTransactionsByMerchants` calls, so a change in the contract
 * shows up there as a type error.
 */
type MerchantAnswer = Reply<'POST budgetingsearch/merchant-transactions'>;

/**
 * Looks up accounts, categories, labels and transactions for all pages. Load a collection first, then the look-ups are
 * synchronous.
 */
@Injectable({ providedIn: 'root' })
export class TransactionsService extends BudgetStore {
  /**
   * The last accepted answer, less what was reviewed since. An empty list doesn't tell whether
   * anything was fetched, so `GetTransactionToReview` then asks again.
   */
  private readonly _transactionPendingReview = signal<TransactionRecord[]>([]);
  /**
   * The latest request for transactions to review. After a change it is dropped, because its answer may be from before.
   */
  private _review_request: Promise<TransactionRecord[] | null> | null = null;
  /** The `revision` under which they were requested. */
  private _review_as_of = '';
  /**
   * The key is the merchant name exactly as passed. An outdated answer stays until a new one
   * replaces it or `ClearData` runs.
   */
  private readonly _transactionsByMerchants = new Map<string, { answer: MerchantAnswer; as_of: string }>();

  /**
   * The permission behind these receipt functions is held in `receipts.ts`, not in this class, and
   * is dropped there through `onForget`.
   */
  readonly ensureCfCookieOnce = ensureCfCookieOnce;
  readonly GetReceiptViewUrl = GetReceiptViewUrl;
  readonly AppendCfQueryParams = AppendCfQueryParams;
  readonly GetIconForLoanType = iconOf;

  // Accounts

  /** The accounts that can have transactions, including cards that are only in the credit report. */
  GetAccounts = (): BudgetAccount[] =>
    this._accountData().filter(
      ({ only, qfLoanType }) => !only || (only === 'reported' && qfLoanType === 'Credit Card'),
    );
  /** Also those that are only named by payments, and the closed ones. */
  GetEveryAccount = (): BudgetAccount[] => this._accountData();
  /** The debts that can be paid by hand, whether or not they are linked. Our own credit has its own page for that. */
  GetLenders = (): BudgetAccount[] =>
    this._accountData().filter(({ only, qfLoanType }) => only === 'reported' || (!only && isDebtType(qfLoanType)));
  /**
   * Starts from `GetAccounts`, so a car loan that is only in the credit report isn't found here,
   * although `GetLenders` lists it.
   */
  GetAccountsByLoanType = (type: string): BudgetAccount[] =>
    this.GetAccounts().filter(({ qfLoanType }) => qfLoanType.toLowerCase() === type.toLowerCase());
  /**
   * An unknown id gives an empty text, as does a missing one, so the result can be shown directly.
   */
  GetAccountName = (id?: string): string => this._Account(id)?.name ?? '';
  GetAccountLogo = (id?: string): string => this._Account(id)?.logo ?? '';
  /**
   * For an unknown account the type is empty, which matches no debt, so the answer is false.
   */
  IsLenderAccount = (id?: string): boolean => isDebtType(this._Account(id)?.qfLoanType ?? '');
  /**
   * Compared with `true` because the account may not be found. For an unknown id this and
   * `IsAccountManual` are both false, so neither is the opposite of the other.
   */
  IsAccountSynced = (id?: string): boolean => this._Account(id)?.isSynced === true;
  IsAccountManual = (id?: string): boolean => this._Account(id)?.isManual === true;

  /** The account for which the member last entered a payment. */
  GetLastUpdatedAccountId(): string | undefined {
    // `filter` also makes a new array; sorting the signal's own array would reorder the accounts
    // for all readers.
    const used = this._accountData().filter(({ lastUsed }) => lastUsed);
    // The arguments are swapped to put the latest date first. If no account was ever used, the
    // result is undefined.
    return used.sort((a, b) => compareDates(b.lastUsed ?? '', a.lastUsed ?? ''))[0]?.id;
  }

  /** An account that was just added manually, until the list is loaded again. */
  PushNewAccount({ id, qfLoanType, name }: Partial<Pick<BudgetAccountRecord, 'id' | 'qfLoanType' | 'name'>>): void {
    // All three values are required, and an empty name counts as missing.
    if (!id || !qfLoanType || !name) return;
    const flags = {
      isSynced: false,
      isLinked: false,
      connectLinkExpired: false,
      hasTransaction: false,
      lastUsed: null,
    };
    // `_Account` compares ids strictly, so an id that arrives as a number would never be found if
    // it weren't made a string.
    const account = { id: String(id), name, qfLoanType, icon: iconOf(qfLoanType), isManual: true, ...flags };
    // A new array is needed, since a signal doesn't notify its readers when it gets the same array
    // back.
    this._accountData.update((accounts) => [...accounts, account]);
    this.updates.next('accounts');
  }

  // Categories

  GetCategories = (
    hide_single_sub = false,
    skip: number[] = [],
    ignoreHidden = true,
    ignoreDeleted = true,
  ): CategoryItems =>
    categoryPairs(this._categoryData(), {
      hide_single_sub,
      skip,
      ignore_hidden: ignoreHidden,
      ignore_deleted: ignoreDeleted,
    });
  /**
   * Keeps the form of `GetCategories`, but each list has a single pair, such as `Home: [['Home',
   * 1]]`.
   */
  GetMainCategories = (ignoreHidden = true, ignoreDeleted = true): CategoryItems =>
    categoryPairs(this._categoryData(), {
      only_main: true,
      ignore_hidden: ignoreHidden,
      ignore_deleted: ignoreDeleted,
    });
  /**
   * The result consists of copies with their own `group` arrays, so a page may filter or reorder
   * them without changing the held tree.
   */
  GetCategoryData = (query?: string, ignoreHidden = true, ignoreDeleted = true): CategoryRecord[] =>
    findCategories(this._categoryData(), query, ignoreHidden, ignoreDeleted);
  /**
   * Ignores case but not surrounding spaces, and also finds hidden and deleted categories. Among
   * equal names the first in the tree wins.
   */
  GetCategoryByName = (name: string): CategoryRecord | null => categoryByName(this._categoryData(), name);
  GetCategoryById = (id: number): CategoryRecord | null => categoryById(this._categoryData(), id);
  GetCategoryNameById = (id: number): string | undefined => this.GetCategoryById(id)?.userCategoryName;
  /** Whether a category is for income. */
  IsEarned = (id?: number | null): boolean => this.GetCategoryById(id ?? 0)?.income === true;
  /**
   * A main category is its own parent: its id comes back unchanged. An unknown id gives undefined.
   */
  GetParentCategoryId = (id: number): number | undefined => parentOf(this._categoryData(), id);
  /**
   * When renaming, pass the category's own id, or it would be reported as its own namesake. Null
   * suits a new category. Hidden and deleted namesakes count as used, and `type` tells which it
   * is.
   */
  IsCategoryNameInUse = (name: string, id: number | null = null): NameUse => nameUse(this._categoryData(), name, id);
  IsCategoryHidden = (id: number): boolean => this.GetCategoryById(id)?.isHidden === true;
  IsCategoryDeleted = (id: number): boolean => this.GetCategoryById(id)?.isDeleted === true;

  IsDebtCategory(
    name?: string | null,
    id?: number | null,
    transaction?: Pick<TransactionRecord, 'userCategoryName'>,
  ): boolean {
    // The transaction carries the name of its main category, so " Debt Payments " is recognised
    // even before the categories are loaded. Only if that fails do the name and id decide.
    const main = transaction?.userCategoryName.trim().toLowerCase() ?? '';
    return ['debt', 'debt payment', 'debt payments'].includes(main) || hasRole(this._categoryData(), 'debt', name, id);
  }
  /**
   * The name is tried first, then the main category above the id. Without an id only the name
   * counts.
   */
  IsUncatCategory = (name?: string | null, id?: number | null): boolean =>
    hasRole(this._categoryData(), 'uncategorized', name, id);
  IsTransferCategory = (name?: string | null, id?: number | null): boolean =>
    hasRole(this._categoryData(), 'transfer', name, id);
  IsIncomeCategory = (name?: string | null, id?: number | null): boolean =>
    hasRole(this._categoryData(), 'income', name, id);
  /**
   * Unlike the other roles, the id leads to the category's own name, not to its main category's. A
   * subcategory "Credit Card Payments" under "Debt Payments" qualifies, its parent doesn't.
   */
  IsCreditCardPaymentCategory = (name?: string | null, id?: number | null): boolean =>
    hasRole(this._categoryData(), 'cardPayment', name, id);

  /**
   * A group also lists its main category, so both ids in the result can be the same. A main
   * category with an empty group is passed over.
   */
  GetTransferCategory = (): SpecialCategory | null => specialCategory(this._categoryData(), 'transfer');
  GetDebtPaymentCategory = (): SpecialCategory | null => specialCategory(this._categoryData(), 'debt');
  GetIncomeCategory = (): SpecialCategory | null => specialCategory(this._categoryData(), 'income');
  GetUncategorizedCategory = (): SpecialCategory | null => specialCategory(this._categoryData(), 'uncategorized');

  // Labels and rules

  GetLabels = (query?: string): LabelRecord[] => findLabels(this._availableLabels(), query);
  /**
   * Always a new array, whereas `GetLabels` returns the held one for a blank query; sorting that
   * in place would change the signal's content.
   */
  GetLabelNames = (query?: string): string[] => this.GetLabels(query).map(({ labelText }) => labelText);

  GetRules = (): RuleRecord[] => this._rules();
  GetRecurring = (): RuleRecord[] => this._recurring();
  /**
   * Looks only among the rules, not among the recurring ones.
   */
  GetRuleById = (id: number): RuleRecord | undefined => this._rules().find((rule) => rule.id === id);
  RemoveRule(id: number): void {
    // The id is removed from both lists, so the caller needn't know which of them holds the rule.
    for (const list of [this._rules, this._recurring]) list.update((rules) => rules.filter((rule) => rule.id !== id));
  }
  /**
   * Compares whole names: by default only `qfDisplayMerchantName`, with `checkAllNames` also
   * `userDisplayMerchantName`.
   */
  GetRulesByMerchantName(merchant: string, checkAllNames = false): RuleRecord[] {
    const rules = rulesOf(this._rules(), merchant, checkAllNames);
    // The name is written into the held rules themselves, not into copies. Before the accounts are
    // loaded, `GetAccountName` would give an empty text for each id and wipe out names that are
    // already there.
    if (this._accountData().length)
      for (const rule of rules) if (rule.accountIdTo) rule.accountNameTo = this.GetAccountName(rule.accountIdTo);
    return rules;
  }
  /**
   * Here a part of either merchant name is enough, while `GetRulesByMerchantName` needs the whole
   * name.
   */
  FindRuleByMerchantFilter = (merchant: string): RuleRecord[] => rulesLike(this._rules(), merchant);
  GetRulesMerchants = (): string[] => [...new Set(this._rules().map((rule) => rule.userDisplayMerchantName))];
  /**
   * `|| []` makes `flatMap` drop empty names, and the set drops repeated ones: "Shop", "", "Shop"
   * becomes just "Shop".
   */
  GetMerchantNames = (): string[] => [
    ...new Set(this._all_merchants_data().merchants.flatMap((merchant) => merchant.userDisplayMerchantName || [])),
  ];

  // Goals and holdings

  GetGoals = (): GoalRecord[] => this._goals();
  /** Ids that come from an address are strings. */
  FindGoal = (id: string | number): GoalRecord | undefined =>
    this._goals().find((goal) => String(goal.id) === String(id));

  GetHoldingSecurityName(
    item: Partial<Pick<InvestmentTransaction, 'ticker' | 'currencySymbol' | 'accountId'>>,
  ): string | null {
    // The currency symbol only stands in when there is no ticker.
    const symbol = item.ticker || item.currencySymbol;
    if (!item.accountId || !symbol) return null;
    // The same symbol can be held in several accounts, so both must match. Case matters here,
    // unlike in `IsHoldingSymbolExists`.
    const held = this._holdings().holdings?.find(
      (holding) => holding.accountId === item.accountId && holding.symbol === symbol,
    );
    return held?.securityName ?? null;
  }
  /**
   * An empty symbol is ruled out first, or it would match a holding whose symbol is empty too.
   */
  IsHoldingSymbolExists = (symbol: string, accountId: string): boolean =>
    symbol !== '' &&
    (this._holdings().holdings ?? []).some(
      (holding) => holding.accountId === accountId && holding.symbol.toLowerCase() === symbol.toLowerCase(),
    );

  /** Each symbol once, without cash. */
  GetHoldingSymbols = (): string[] => [
    ...new Set(
      (this._holdings().holdings ?? []).flatMap(({ symbol, securityType }) =>
        securityType.toLowerCase() === 'cash' ? [] : symbol,
      ),
    ),
  ];

  // Transactions

  get hasPendingReview(): boolean {
    return this._transactionPendingReview().length > 0;
  }

  /**
   * Null means that the request failed, an empty list that there is nothing to review. Callers
   * share a running request, then the held list, as long as the revision is the same;
   * `fetch_fresh` skips both.
   */
  async GetTransactionToReview(fetch_fresh = false): Promise<TransactionRecord[] | null> {
    if (LocalStorage.get('tr_review_sett')?.requireMode === 'NONE') return [];
    noteRead('pending-review', () => this.GetTransactionToReview());
    // Must be compared before `_review_as_of` is overwritten below, or every request would seem
    // current.
    const is_current = this._review_as_of === revision();
    if (!fetch_fresh && is_current && this._review_request) return this._review_request;
    if (!fetch_fresh && is_current && this.hasPendingReview) return this._transactionPendingReview();
    this._review_as_of = revision();
    // The callback refers to `request` before it has a value. That works because `_AskReview`
    // calls it only after its first `await`, when both the constant and `_review_request` are set.
    const request: Promise<TransactionRecord[] | null> = this._AskReview(() => this._review_request === request);
    this._review_request = request;
    return request;
  }

  /**
   * Sends the request and accepts the answer only if nothing has overtaken it. The callback
   * compares by identity, so dropping or replacing `_review_request` is enough to make a running
   * request outdated.
   */
  private async _AskReview(is_newest: () => boolean): Promise<TransactionRecord[] | null> {
    const { sess, header } = this.GetApiExtra();
    const answer = await API.fetchV3({
      method: 'POST',
      action: 'budgetingsearch/filter',
      data: { pendingReview: true, excludeVirtualTransfers: true },
      events: false,
      headers: header,
      needs_session: sess,
    }).catch(() => null);
    // Asked under one revision and answered under another, the request drops itself here. The next
    // check then fails, and a new request is made under the current revision.
    if (is_newest() && this._review_as_of !== revision()) this._review_request = null;
    // Something has changed or a newer request was made meanwhile, so this answer is ignored.
    if (!is_newest()) return this._review_request ?? this.GetTransactionToReview(true);
    // From here on the held list answers. After a failure the field must be empty as well, so that
    // the next call can try again.
    this._review_request = null;
    if (!answer || answer.error) return null;
    // Reached only by a good answer; after a failure the previous list stays.
    this._transactionPendingReview.set(answer.transactions);
    this.updates.next('pending_review_fetched');
    return answer.transactions;
  }

  /** Removes transactions that the member has reviewed, and optionally all others of the same merchants. */
  UpdatePendingReview(transactions?: Pick<TransactionRecord, 'id' | 'merchantName'>[], exclude_merchant = false): void {
    if (!transactions?.length || !this.hasPendingReview) return;
    const ids = new Set(transactions.map(({ id }) => id));
    // Stays empty unless the merchants are to go too. With a1, a2 and b1 pending, reviewing a1
    // then removes a2 of the same merchant and leaves b1.
    const merchants = new Set(exclude_merchant ? transactions.map(({ merchantName }) => merchantName) : []);
    this._transactionPendingReview.update((pending) =>
      pending.filter((transaction) => !ids.has(transaction.id) && !merchants.has(transaction.merchantName)),
    );
    // An answer still on its way may contain what was just removed. Without this, `_AskReview`
    // would accept it and bring those transactions back.
    this._review_request = null;
    this.updates.next('pending_review');
  }

  async GetTransactionsByMerchants(merchant_name?: string, fetch_fresh = false): Promise<MerchantAnswer | null> {
    if (!merchant_name) return null;
    const held = this._transactionsByMerchants.get(merchant_name);
    // Read before the request, so that a change during the wait makes the stored answer outdated
    // at the next call.
    const as_of = revision();
    if (held?.as_of === as_of && !fetch_fresh) return held.answer;
    const { sess, header } = this.GetApiExtra();
    // A failing request rejects here, whereas `_AskReview` turns it into null, so callers have to
    // handle it.
    const answer = await API.fetchV3({
      method: 'POST',
      action: 'budgetingsearch/merchant-transactions',
      data: { qfDisplayMerchantName: merchant_name },
      events: false,
      headers: header,
      needs_session: sess,
    });
    // An answer with an error goes to the caller but isn't kept, so the next call asks again.
    if (!answer.error) this._transactionsByMerchants.set(merchant_name, { answer, as_of });
    return answer;
  }

  override ClearData(): void {
    super.ClearData();
    this._transactionPendingReview.set([]);
    // Also makes a request that is still running outdated, so its answer isn't put into the
    // emptied list.
    this._review_request = null;
    this._transactionsByMerchants.clear();
  }

  /**
   * Searches every held account, including those that `GetAccounts` leaves out, so names and logos
   * are found for them too.
   */
  private _Account(id?: string): BudgetAccount | undefined {
    return this._accountData().find((account) => account.id === id);
  }
}
