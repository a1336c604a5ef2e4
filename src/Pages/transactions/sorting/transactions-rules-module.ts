/*
 * Sets up the route for the merchant rules page, where rules can be filtered, created and edited.
 * The guard fills TransactionsService before the page opens, and the page derives its list from
 * that service and the merchant filter. The filter is also written to the address, and the address
 * in turn decides what opens at first: a tutorial, one rule, a merchant's rules or an empty form.
 * Once a rule is saved, rules and labels are loaded again.
 */
import { afterNextRender, Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import plus from '@phosphor-icons/core/regular/plus.svg';
import clear from '@phosphor-icons/core/regular/x.svg';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { HttpFailure } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { explain } from '../../../shared/overlay/explain';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { namedRule, RuleOutput } from '../../../shared/transactions/rules/rule-output';
import { TransactionRuleOv } from '../../../shared/transactions/rules/transaction-rule-ov';

export class RulePageResolver extends RouteGuard<null> {
  override readonly editors_only = true;
  private readonly _service = inject(TransactionsService);

  async onEnter(): Promise<null> {
    const [rules] = await Promise.all([
      this._service.LoadRules(),
      this._service.LoadCategories(),
      this._service.LoadAccounts(),
      this._service.LoadLabels(),
      this._service.LoadMerchantAutoSuggestions(),
    ]);
    // An empty list is truthy and passes, so a member without rules still gets the page. A missing
    // answer throws and keeps it from opening as if there were none.
    if (!rules) throw new HttpFailure(0);
    return null;
  }
}

const shortest = 3;

const tutorial = [
  'A rule is for one merchant. It can give a better name, a category and labels.',
  'It changes the transactions that you choose, and all future ones.',
  'Bills and subscriptions can be marked as recurring, with a reminder before they are due.',
  'When you delete a rule, its changes are undone.',
];

/** The rules that change a merchant's transactions automatically. */
@Component({
  selector: 'transactions-rules-page',
  imports: [pageParts, RuleOutput],
  templateUrl: 'transactions-rules-page.html',
  styleUrl: 'transactions-rules-page.scss',
})
export class TransactionRules extends VelmoraPage<null> {
  protected readonly icons = { clear, plus };
  protected readonly tutorial = tutorial;

  private readonly _service = inject(TransactionsService);
  private readonly _router = inject(Router);
  private readonly _route = inject(ActivatedRoute);
  private readonly _dialog = dialogHost();

  protected readonly merchantFilter = signal('');
  protected readonly has_rules = computed(() => this._service.GetRules().length > 0);
  /**
   * Depends on the filter and on the service's rules. An empty filter lists them all; namedRule
   * then prepares each one for display with the help of the service.
   */
  protected readonly rules = computed(() => {
    const filter = this.merchantFilter();
    const rules = filter ? this._service.FindRuleByMerchantFilter(filter) : this._service.GetRules();
    return rules.map((rule) => namedRule(rule, this._service));
  });

  constructor() {
    super();
    // The parameters are read once, while the page is constructed. The navigation in
    // SetMerchantFilter therefore doesn't run these steps again.
    const query = this._route.snapshot.queryParams;
    const { id, merchant, utm_video } = query;
    afterNextRender(async () => {
      // Members without rules see the same points on the page itself.
      if (utm_video === 'true' && this.has_rules()) await explain(this._dialog, 'How rules work', tutorial);
      // Parameters are text, so the id is compared as a string. A matching rule comes first, then
      // the merchant. Any other parameter, without id and utm_video, opens an empty form; an
      // unknown id alone opens nothing.
      const rule = this._service.GetRules().find((entry) => String(entry.id) === id);
      if (rule) void this.Edit(rule);
      else if (typeof merchant === 'string') this._ShowRulesOf(merchant);
      else if (!id && !utm_video && Object.keys(query).length) void this.Edit();
    });
  }

  /**
   * Filters by merchant from three letters on. With one or two letters, the filter stays the same; an empty field
   * removes it.
   */
  protected SetMerchantFilter(text: string): void {
    const merchant = text.trim();
    // Spaces don't count: " ab " has two letters and stops here, while "abc" goes on. An empty
    // text skips this check, so that it can clear the filter.
    if (merchant && merchant.length < shortest) return;
    this.merchantFilter.set(merchant);
    // The new parameters replace the old ones, so an id from the first address goes away. Typing
    // replaces the history entry instead of adding one for each change.
    void this._router.navigate([], {
      relativeTo: this._route,
      queryParams: merchant ? { merchant } : {},
      replaceUrl: true,
    });
  }

  protected async Edit(rule?: RuleRecord): Promise<void> {
    const email_unsubscribed = this._service.GetRules().some(({ unsubscribed }) => unsubscribed);
    const result = await this._dialog.Ask(TransactionRuleOv, { rule, email_unsubscribed });
    if (!result) return;
    // An object names a merchant in existing, whose rules are shown instead of loading again. Any
    // other truthy result leads to the reload below.
    if (typeof result === 'object') return this._ShowRulesOf(result.existing);
    // A rule can create new labels.
    await Promise.all([this._service.LoadRules(), this._service.LoadLabels()]);
  }

  private _ShowRulesOf(merchant: string): void {
    this.SetMerchantFilter(merchant);
    // The computed list already reflects a filter that was just set. A single match opens at once;
    // with two or more, the member chooses from the list.
    const [rule, ...others] = this.rules();
    if (rule && !others.length) void this.Edit(rule);
  }
}

export const RoutePageModule = pageRoutes(TransactionRules, RulePageResolver);
