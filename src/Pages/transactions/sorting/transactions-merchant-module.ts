/*
 * Shows one merchant, found by the name in the address, or one lender, found by its account id.
 * The resolver loads the details and transactions together with the shared lists, and follows a
 * renamed merchant to its new address. On the page, `details` is a local copy that ratings and
 * unlinking change directly. Whatever may change the name goes through `_Reload`, which loads the
 * shared lists again and navigates to the address for that name. Rules belong to the original
 * name, so that is kept apart from the shown one.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, linkedSignal, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import less from '@phosphor-icons/core/regular/caret-up.svg';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import type { MerchantDetails, MerchantKey } from '../../../../contract/merchants.ts';
import type { RuleRecord } from '../../../../contract/rules.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { addressKind } from '../../../shared/core/address-kind';
import { events } from '../../../shared/core/events';
import { onForget } from '../../../shared/core/forget';
import { addressOf } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { HistoryChartComp } from '../../../shared/display/history-chart/history-chart';
import { mayReplaceForms } from '../../../shared/overlay/ask-before-leaving';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { ReviewStar } from '../../../shared/reviews/review-star';
import { mayEdit } from '../../../shared/session/user-session';
import { TransactionsList } from '../../../shared/transactions/list/transactions-list';
import type { TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { inOrder } from '../../../shared/util/objects';
import { cleanInput } from '../../../shared/util/validators';
import {
  FetchTransactions,
  GetLinkedMerchantReviewInfo,
  MerchantFetch,
  MerchantLink,
  MerchantSave,
  MerchantUnlink,
} from './merchant/merchant-data';
import { MerchantInfoForm } from './merchant/merchant-info';
import { MerchantName } from './merchant/merchant-name';
import { has_chart } from './merchant/merchant-rules';
import { namedRule, RuleOutput } from '../../../shared/transactions/rules/rule-output';
import { TransactionRuleOv } from '../../../shared/transactions/rules/transaction-rule-ov';

interface Merchant {
  details: MerchantDetails;
  transactions: TransactionRecord[];
}

/** The names that the member gives to a merchant, which is known by its original name. There can be several. */
async function namesOf(merchant: string, service: TransactionsService): Promise<string[]> {
  // A failed request and an answer with an error both give an empty list, so callers just fall
  // back to the name they have. There is one entry for each transaction, so names can repeat.
  const answer = await service.GetTransactionsByMerchants(merchant, true).catch(() => null);
  return answer && !answer.error ? answer.transactions.map((transaction) => transaction.userDisplayMerchantName) : [];
}

/** The original names of the merchants that were shown, by the names in their addresses. */
const originals = new Map<string, string>();
// The map outlives the page, since it belongs to the module, so it has to be emptied separately.
onForget(() => originals.clear());

class TransactionMerchantPageResolver extends RouteGuard<Merchant> {
  override readonly access = 'enhanced';
  private readonly _service = inject(TransactionsService);

  async onEnter({ params }: Address): Promise<Merchant> {
    // An id takes precedence and leaves the name out. The same choice is made again in `_key`.
    const key: MerchantKey = params['id'] ? { accountIdTo: params['id'] } : { userDisplayMerchantName: params['name'] };
    const { userDisplayMerchantName: name = '' } = key;
    // Everything is loaded at once, and the first rejection leads to the handler below.
    const [details, transactions] = await Promise.all([
      MerchantFetch(key),
      FetchTransactions(key),
      this._service.LoadRules(),
      this._service.LoadCategories(),
      this._service.LoadAccounts(),
      this._service.LoadLabels(),
      this._service.LoadMerchantAutoSuggestions(),
    ]).catch(async (failure: unknown) => {
      // Looks for a new name before giving up. If there is none, the page fails with the original
      // error.
      await this._FollowName(name);
      throw failure;
    });
    // Remembered for a later visit to this address: when the name in it no longer fits,
    // `_FollowName` can still search by the original one. A lender has no name here, so nothing is
    // stored.
    if (name && transactions[0]) originals.set(name, transactions[0].qfDisplayMerchantName);
    return { details, transactions };
  }

  /** Without transactions, the merchant may have been renamed: on another device, or here without an answer. */
  private async _FollowName(name: string): Promise<void> {
    // Suppose the address says "Gym" and the original name is "GYM 12". The search for "GYM 12"
    // finds "Fitness", so the member is sent to that address. If the search gives "Gym" again,
    // there is no redirect, as it would lead back here.
    const [now] = await namesOf(originals.get(name) ?? name, this._service);
    if (now && now !== name) redirectTo(addressOf`/transactions/merchants/${now}`);
  }
}

/** The number of rows before the list is expanded. */
const limit = 5;

/** Everything about one merchant or lender: spending, transactions, rules and contact details. */
@Component({
  selector: 'transactions-merchant-page',
  imports: [
    CategoryMark,
    HistoryChartComp,
    MerchantInfoForm,
    MerchantName,
    NgTemplateOutlet,
    pageParts,
    ReviewStar,
    RuleOutput,
    TransactionsList,
  ],
  templateUrl: 'transactions-merchant-page.html',
  styleUrl: 'transactions-merchant-page.scss',
})
export class TransactionMerchant extends VelmoraPage<Merchant> {
  protected readonly icons = { less, more, pencil };
  protected readonly limit = limit;
  protected readonly may_edit = mayEdit();

  private readonly _service = inject(TransactionsService);
  private readonly _router = inject(Router);
  private readonly _route = inject(ActivatedRoute);
  private readonly _page = inject(CurrentPage);
  private readonly _dialog = dialogHost();

  /**
   * Can be changed on the page, for example by `SetRating`, until `data()` changes and its details
   * take over again.
   */
  protected readonly details = linkedSignal(() => this.data().details);
  protected readonly name = computed(() => this.details().userDisplayMerchantName);
  protected readonly is_debt = computed(() => !!this.details().accountIdTo);
  /**
   * What requests use to say which merchant is meant. The account id wins where there is one, so a
   * changed name makes no difference for a lender.
   */
  protected readonly _key = computed((): MerchantKey => {
    const { accountIdTo, userDisplayMerchantName } = this.details();
    return accountIdTo ? { accountIdTo } : { userDisplayMerchantName };
  });

  /** null if the logo failed to load. */
  protected readonly logo = linkedSignal(() => this.details().logo);
  protected readonly category = computed(() => this._service.GetCategoryById(this.details().userSubcategoryId));
  /** The page of the company behind the merchant; null if there is none. */
  protected readonly profile = computed(() => {
    const path = `/profile/${this.details().qfInstitutionUid}i`;
    return addressKind(path) === 'none' ? null : path;
  });
  /**
   * The uid counts only while the merchant is linked. Unlinking makes this null, which also resets
   * `reviewed` through the effect in the constructor.
   */
  private readonly _company = computed(() => (this.details().merchantLinked ? this.details().qfInstitutionUid : null));
  /** The member has written a public review of the company. */
  protected readonly reviewed = signal(false);
  protected readonly chartdata = computed(() => {
    const { spending } = this.details();
    // Turns the record into a list in the order that `inOrder` gives; an entry `jan: 40` becomes
    // `{ date: 'jan', value: 40 }`. null means that there is no chart to show.
    return has_chart(spending) ? Object.entries(inOrder(spending)).map(([date, value]) => ({ date, value })) : null;
  });
  protected readonly showMoreTransaction = signal(false);
  protected readonly transactionData = computed(() => {
    const { transactions } = this.data();
    // Of eight transactions, five are shown until the list is expanded. With five or fewer, both
    // cases show the same rows.
    return this.showMoreTransaction() ? transactions : transactions.slice(0, limit);
  });
  protected readonly rules = computed(() => {
    // A lender's rules are found by account id. For a merchant, both the original and the shown
    // name are searched, and the `Set` keeps a rule once if both searches return the same object,
    // as when the two names are equal. `_merchant` is declared further down, which works because
    // it is read only when this is computed.
    const { accountIdTo } = this.details();
    // Several merchants can have this name.
    const names = [this._merchant(), this.name()];
    const rules = accountIdTo
      ? this._service.GetRules().filter((rule) => rule.accountIdTo === accountIdTo)
      : new Set(names.flatMap((name) => this._service.GetRulesByMerchantName(name, true)));
    return [...rules].map((rule) => namedRule(rule, this._service));
  });
  /** The merchant's original name, which its rules refer to. */
  private readonly _merchant = computed(() => this.data().transactions[0]?.qfDisplayMerchantName ?? this.name());

  private readonly _rating = change({
    // The key is read when the rating is sent, so it fits the name that is shown at that moment.
    send: (rating: number, once) => MerchantSave(this._key(), { rating }, once),
    says: () => [`your rating of ${this.name()}`, 'was saved'],
  });
  private readonly _linking = change({
    send: (key: MerchantKey, once) => MerchantLink(key, once),
    says: () => [this.name(), 'was linked'],
  });
  private readonly _unlinking = change({
    send: (key: MerchantKey, once) => MerchantUnlink(key, once),
    says: () => [this.name(), 'was unlinked'],
  });
  /**
   * True while linking or unlinking is under way. A rating on its way doesn't count, so it doesn't
   * block editing the name.
   */
  protected readonly saving = (): boolean => this._linking.busy() || this._unlinking.busy();
  protected readonly editing_name = signal(false);

  constructor() {
    super();
    // Runs again whenever the company changes, including when it becomes null.
    effect(() => void this._LookForReview(this._company()));
  }

  override ngOnInit(): void {
    super.ngOnInit();
    events.emit('$page:vlm:tabs', false);
  }

  private async _LookForReview(uid: number | null): Promise<void> {
    // Without a company the answer is false and no request is made.
    const reviewed = uid !== null && (await GetLinkedMerchantReviewInfo(uid));
    // The company may have changed during the request. If uid 4 was asked about and the page now
    // shows uid 9, the answer for 4 is dropped.
    if (uid === this._company()) this.reviewed.set(reviewed);
  }

  /**
   * Sends nothing itself: it closes the editor and brings the page to the given name.
   */
  protected async Rename(name: string): Promise<void> {
    this.editing_name.set(false);
    await this._Reload(name);
  }

  /** Shows the new rating right away, and restores the old one if it can't be saved. */
  protected async SetRating(rating: number): Promise<void> {
    // Read before the new rating is shown, since `show` overwrites it.
    const before = this.details().rating;
    const show = (stars: number): void => this.details.update((details) => ({ ...details, rating: stars }));
    show(rating);
    if (!(await this._rating.run(rating))) show(before);
  }

  protected async StartEditName(): Promise<void> {
    // The link may be about to change, and the question below depends on it.
    if (this.saving()) return;
    if (this.details().merchantLinked) {
      // The question contains markup, so the name goes through `cleanInput` before it is put in.
      const name = cleanInput(this.name());
      const question = {
        title: '',
        content:
          'Editing this merchant will unlink it from its Quillfin page. After it’s unlinked, your rating will no longer ' +
          `appear on ${name}’s Quillfin page.<br><br>Are you sure you want to proceed?`,
        deleteBtnText: 'Yes',
        keepBtnText: 'No',
        deleteBtnOrder: 1,
      } as const;
      if (!(await this._dialog.Ask(DeleteConfirmOv, question))) return;
      await this.ToggleMerchantLinking();
      // `ToggleMerchantLinking` returns nothing, so the details tell whether it worked. If the
      // merchant is still linked, its name isn't opened for editing.
      if (this.details().merchantLinked) return;
    }
    this.editing_name.set(true);
  }

  protected async ToggleMerchantLinking(): Promise<void> {
    // Unlinking returns new details, which are put in place without a reload. Linking can bring
    // another name, so it reloads the page under `linkedName`, or under the current name if there
    // is none. That replaces open forms, which is why the member is asked first in that case only.
    const { merchantLinked, linkedName } = this.details();
    if (merchantLinked) {
      const details = await this._unlinking.run(this._key());
      if (details) this.details.set(details);
    } else if ((await mayReplaceForms()) && (await this._linking.run(this._key())))
      await this._Reload(linkedName ?? this.name());
  }

  protected async onTransactionEdit({ item, is_update, is_delete }: TransactionRowEvent): Promise<void> {
    if (!is_update) return;
    // Without its only transaction, the merchant doesn't exist any more or has another name.
    const is_last = this.data().transactions.length === 1;
    // With three transactions, deleting one reloads the page under the same name. With a single
    // one, deleting it leaves the page, and editing it moves on to the name that the transaction
    // has now.
    if (is_last && is_delete) return this._page.Back();
    await this._Reload(is_last ? item.userDisplayMerchantName : this.name());
  }

  protected async OpenRuleOv(rule?: RuleRecord): Promise<void> {
    const merchant = this._merchant();
    const result = await this._dialog.Ask(TransactionRuleOv, { rule, selected_merchant_name: merchant });
    // The overlay was closed without a result, so there is nothing to load.
    if (!result) return;
    // The rule may have renamed the merchant.
    const names = await namesOf(merchant, this._service);
    // Keeps the current name if some transactions still have it. With the names "Gym" and
    // "Fitness", a page for "Gym" stays and a page for "Club" moves to "Gym". If no names were
    // found, or the request failed, the current one is used.
    await this._Reload(names.includes(this.name()) ? this.name() : (names[0] ?? this.name()));
  }

  /** Rules, suggestions and the address contain the merchant's name, so they have to be updated too. */
  private async _Reload(name: string): Promise<void> {
    // Members who stay to save what they have typed save it for this name.
    this.details.update((details) => ({ ...details, userDisplayMerchantName: name }));
    // The stored suggestions may still contain the old name, so they are removed before new ones
    // are loaded.
    LocalStorage.remove('auto_suggestions');
    await Promise.all([
      this._service.LoadRules(),
      this._service.LoadLabels(),
      this._service.LoadMerchantAutoSuggestions(),
    ]);
    // A lender's address has the account id in it and stays the same whatever the name is.
    const { accountIdTo } = this.details();
    const path = accountIdTo
      ? addressOf`/transactions/lender/${accountIdTo}`
      : addressOf`/transactions/merchants/${name}`;
    const address = this._router.parseUrl(path);
    // `parseUrl` knows only the new path, so the query of the current address is carried over.
    address.queryParams = this._route.snapshot.queryParams;
    // Replacing the entry keeps the address with the old name out of the history. For a lender or
    // an unchanged name the address is the same as before, and the router would ignore the
    // navigation without 'reload'.
    await this._router.navigateByUrl(address, { replaceUrl: true, onSameUrlNavigation: 'reload' });
  }
}

export const RoutePageModule = pageRoutes(TransactionMerchant, TransactionMerchantPageResolver);
