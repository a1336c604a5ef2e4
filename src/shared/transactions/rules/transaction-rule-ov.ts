/*
 * Runs the dialog in which a member creates, changes or deletes the rule of a merchant. The data
 * of the dialog is turned into a rule with defaults, and the draft in `input` starts from that,
 * with changes made elsewhere on top. The form's values live in the draft, while the list of
 * transactions reports its selection separately; the two are joined when the draft is sent. The
 * dialog closes with a result only after the service has accepted the change.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { normalized } from '../../../../contract/names.ts';
import type { RuleChange, RuleMark, RuleRecord, RuleSelection } from '../../../../contract/rules.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { draft, type Messages } from '../../change/draft';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { DropDownCategory } from '../../categories/picker/dropdown-category';
import { onFreePlan } from '../../plans/plan-names';
import { AutoComplete } from '../../forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../forms/autocomplete/suggestion';
import { changedLists } from '../../util/diff';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import { dialogHost } from '../../overlay/modal-dialog';
import { OverlayContent } from '../../overlay/overlay-content';
import { openUpsell } from '../../premium/open-upsell';
import { LabelField } from '../editing/label-field';
import { DateToText } from '../../util/dates';
import { CategoryEditOv } from '../../categories/category-edit-ov';
import { suggestMerchants } from '../merchants/suggest-merchants';
import { DropDownActions } from './dropdown-actions';
import { RuleScheduleForm } from './rule-schedule';
import { selectionMessage } from './selection';
import { type SelectionChange, TransactionsSelectionListComp } from './transactions-selection-list';

export interface RuleOvData {
  /** The rule to edit. If missing, a new one is created. */
  rule?: RuleRecord;
  /** Changes that the member has already made elsewhere. They are filled in, but not saved yet. */
  changes?: Partial<RuleChange>;
  /** The merchant for a new rule. */
  selected_merchant_name?: string;
  email_unsubscribed?: boolean;
}

/** Whether a rule does more than give its merchant a name. */
const sorts = ({ userSubcategoryId: category, labels, ignored, subscription }: RuleChange): boolean =>
  category > -1 || labels.length > 0 || ignored || subscription === true;

/**
 * A form for what happens to a merchant's transactions. It returns what was done, or the merchant whose existing rule
 * should be opened.
 */
@Component({
  selector: 'transaction-rule-ov',
  imports: [
    AutoComplete,
    DropDownActions,
    DropDownCategory,
    LabelField,
    pageParts,
    RuleScheduleForm,
    TransactionsSelectionListComp,
  ],
  templateUrl: 'transaction-rule-ov.html',
  styleUrl: 'transaction-rule-ov.scss',
})
export class TransactionRuleOv extends OverlayContent<RuleOvData, 'saved' | 'deleted' | { existing: string }> {
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /** The rule as it was when the dialog was opened. */
  private readonly _before = computed((): RuleChange => {
    // The fields are listed one by one, so that those belonging only to the record, such as its
    // id, don't get into the draft. A new rule starts with category -1, which counts as no
    // category, without labels and with both switches off.
    const { rule, selected_merchant_name = '' } = this.data();
    return {
      qfDisplayMerchantName: rule?.qfDisplayMerchantName ?? selected_merchant_name,
      userDisplayMerchantName: rule?.userDisplayMerchantName ?? '',
      userSubcategoryId: rule?.userSubcategoryId ?? -1,
      accountIdTo: rule?.accountIdTo,
      accountIdFrom: rule?.accountIdFrom,
      labels: rule?.labels ?? [],
      ignored: rule?.ignored ?? false,
      subscription: rule?.subscription ?? false,
      subscriptionType: rule?.subscriptionType,
      subscriptionFrequency: rule?.subscriptionFrequency,
      subscriptionDay: rule?.subscriptionDay,
      subscriptionWeekDay: rule?.subscriptionWeekDay,
      subscriptionSemiMonthDays: rule?.subscriptionSemiMonthDays,
      startDate: rule?.startDate,
      endDate: rule?.endDate,
      subscriptionCreateTransactions: rule?.subscriptionCreateTransactions,
      subscriptionSendReminder: rule?.subscriptionSendReminder,
      subscriptionAlertDaysPrior: rule?.subscriptionAlertDaysPrior,
      subscriptionAlertEmail: rule?.subscriptionAlertEmail,
      subscriptionAlertPush: rule?.subscriptionAlertPush,
      applyToAllUnmodified: rule?.applyToAllUnmodified,
      applyToAllModified: rule?.applyToAllModified,
      transactionIds: rule?.transactionIds,
    };
  });
  /** The merchant whose rule was sent. After a lost answer, it may have been saved. */
  private readonly _sent = signal('');
  protected readonly input = draft({
    // Changes made elsewhere win over the saved rule. `_before` stays without them, so they still
    // count as changes when the draft is sent.
    start: (): RuleChange => ({ ...this._before(), ...this.data().changes }),
    check: (input): Messages<RuleChange> => ({
      qfDisplayMerchantName: input.qfDisplayMerchantName.trim() ? '' : 'Enter a merchant.',
      form: this._IsNeeded(input) ? '' : 'Choose what the rule does.',
    }),
    send: (input, once, mark: RuleMark): Promise<object> => {
      const { rule } = this.data();
      // The order matters. The reported selection replaces the flags and ids that the draft took
      // from the saved rule, and `mark` wins over both. Until the list has reported, `_selected`
      // is null and the draft's own values are sent.
      const whole: RuleChange & RuleMark = { ...input, ...this._selected()?.payload, ...mark };
      // Must be set before the request. If the answer is lost, the new rule may turn up among the
      // known rules, and `existing` would then block a second try.
      this._sent.set(input.qfDisplayMerchantName.trim());
      if (!rule) return API.fetchV3({ method: 'POST', action: 'budgeting/rules', data: whole, ...once });
      // The comparison is with the rule as it was opened, not with the start of the draft, which
      // may already contain unsaved changes.
      const data = changedLists<RuleChange & RuleMark, 'labels'>(this._before(), whole, 'labels');
      const params = { id: String(rule.id) };
      return API.fetchV3({ method: 'POST', action: 'budgeting/rules/:id', params, data, ...once });
    },
    says: (rule) => [`the rule for ${rule.qfDisplayMerchantName}`, 'was saved'],
  });
  protected readonly title = computed(() => this.data().rule?.qfDisplayMerchantName ?? 'New rule');
  /** The merchant was already chosen on the page before. */
  protected readonly has_merchant = computed(() => !!this.data().rule || !!this.data().selected_merchant_name);
  protected readonly basic = computed(onFreePlan);

  protected readonly deletion = change({
    send: (id: number, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/rules/:id', params: { id: String(id) }, ...once }),
    says: () => [`the rule for ${this.title()}`, 'was deleted'],
  });
  /** The existing rule of this merchant, because each merchant can only have one. */
  protected readonly existing = computed(() => {
    const name = this.input().qfDisplayMerchantName.trim();
    // An open rule isn't in conflict with itself, so this check is just for new ones. An empty
    // result means that there is no conflict; otherwise `Save` does nothing.
    if (this.data().rule || !name || name === this._sent()) return '';
    return this._service.GetRulesByMerchantName(name).length ? name : '';
  });

  /** The merchant's new name may belong to a merchant with a rule of its own. */
  protected readonly renamed_existing = computed(() => {
    const { qfDisplayMerchantName: merchant, userDisplayMerchantName: name } = this.input();
    // An unchanged name skips the search. Only the first rule found is considered.
    const [rule] = name.trim() === merchant.trim() ? [] : this._service.GetRulesByMerchantName(name.trim());
    // If rule 5 is open and the search finds rule 5, there is no conflict; if it finds rule 8,
    // that one is returned. For a new rule without a match, both ids are undefined, which gives
    // undefined too.
    return rule?.id === this.data().rule?.id ? undefined : rule;
  });

  protected readonly categoryItems = computed(() => this._service.GetCategories());
  protected readonly category_name = computed(() => {
    const { userSubcategoryId: id } = this.input();
    const { rule } = this.data();
    // The name stored with the rule is a fallback for its own category only. Once the member picks
    // another one, the old name would be wrong.
    const known = id === rule?.userSubcategoryId ? rule.userSubcategoryName : '';
    return this._service.GetCategoryNameById(id) ?? known ?? '';
  });
  protected readonly isDebtCategory = computed(() => this._service.IsDebtCategory('', this.input().userSubcategoryId));
  protected readonly isTransferCategory = computed(() =>
    this._service.IsTransferCategory('', this.input().userSubcategoryId),
  );
  /**
   * The two arrays run in parallel: the name at an index belongs to the id at the same index. A
   * debt category narrows the choice to lenders.
   */
  protected readonly accounts = computed(() => {
    const choices = this.isDebtCategory() ? this._service.GetLenders() : this._service.GetAccounts();
    return { names: choices.map(({ name }) => name), ids: choices.map(({ id }) => id) };
  });

  /** The merchant whose transactions are listed. It is empty while the typed text isn't the name of a merchant. */
  protected readonly merchant = computed(() => {
    const typed = normalized(this.input().qfDisplayMerchantName);
    // A merchant that was chosen beforehand is used as it is, without looking it up among the
    // known names.
    if (this.has_merchant()) return this.input().qfDisplayMerchantName;
    if (this.existing()) return '';
    // Compares normalized names, but returns the service's own spelling.
    return this._service.GetMerchantNames().find((name) => normalized(name) === typed) ?? '';
  });
  /** The selection that the rule was saved with. */
  protected readonly selection = computed((): Partial<RuleSelection> => this.data().rule ?? {});
  /**
   * What the list last reported, or null before its first report. There is no message until then.
   */
  private readonly _selected = signal<SelectionChange | null>(null);
  protected readonly allTransactionsMessage = computed(() => {
    const selected = this._selected();
    return selected && selectionMessage(selected.has_edited, selected.payload);
  });

  protected readonly inactive = computed(() => this.data().rule?.isInactive === true);
  protected readonly due_date = computed(() => {
    const { subscriptionPaymentOverdue, subscriptionNextPaymentDate } = this.data().rule ?? {};
    return subscriptionPaymentOverdue ? DateToText(subscriptionNextPaymentDate, { shortM: true }) : '';
  });

  constructor() {
    super();
    // Not awaited, so the form doesn't wait for the suggestions.
    void this._service.LoadMerchantAutoSuggestions();
  }

  /**
   * An arrow function, so that it keeps `this` when it is passed on as a value.
   */
  protected readonly suggest = (term: string): string[] => suggestMerchants(this._service, term);

  protected SelectSourceMerchantName(suggestion: Suggestion): void {
    this.input.patch({ qfDisplayMerchantName: valueOf(suggestion) });
  }

  protected OnTransactionsSelectionChange(selected: SelectionChange): void {
    this._selected.set(selected);
  }

  /** Opens the other rule in a second dialog, so that the input in this one isn't lost. */
  protected async EditOther(rule: RuleRecord): Promise<void> {
    const { email_unsubscribed } = this.data();
    // If the second dialog ends without a result, the rules aren't loaded again. After a change
    // they must be, because the checks for existing rules ask the service.
    if (await this._dialog.Ask(TransactionRuleOv, { rule, email_unsubscribed })) await this._service.LoadRules();
  }

  protected async CreateCategory(name: string): Promise<void> {
    // The new category starts as income if the one selected now is income.
    const income = this._service.IsEarned(this.input().userSubcategoryId);
    const answer = await this._dialog.Ask(CategoryEditOv, { name, income });
    // Only an array means that there is a category to select, and its second element is the id.
    // After any other answer, the draft keeps its category.
    if (Array.isArray(answer)) this.input.patch({ userSubcategoryId: answer[1] });
  }

  protected ShowPremiumOverlay(): void {
    void openUpsell(this._dialog, 'bill-reminders');
  }

  /** `mark` contains corrections from the member, such as marking a payment as made. */
  protected async Save(mark: RuleMark = {}): Promise<void> {
    // A rule can't be saved while it is being deleted, nor over another rule of the same merchant.
    if (this.deletion.busy() || this.existing()) return;
    // The dialog stays open if sending didn't succeed, so the input isn't lost.
    if (await this.input.send(mark)) this.closeDialog?.('saved');
  }

  protected async Delete(): Promise<void> {
    const { rule } = this.data();
    // A new rule has nothing to delete, and a save or deletion that is still running must end
    // first.
    if (!rule || this.input.busy() || this.deletion.busy()) return;
    const question = {
      title: 'Are you sure you want to delete this rule?',
      deleteBtnText: 'Delete Rule &amp; Revert',
      keepBtnText: 'Keep Rule',
    };
    if (!(await this._dialog.Ask(DeleteConfirmOv, question, { withclose: false }))) return;
    if (!(await this.deletion.run(rule.id))) return;
    // Comes after the accepted deletion, so that a rule whose deletion failed isn't removed here.
    this._service.RemoveRule(rule.id);
    this.closeDialog?.('deleted');
  }

  /**
   * Decides whether the rule does enough to be saved. An empty new name doesn't count as renaming.
   * Take the merchant "Cafe 12" with a rule that only renames it to "Coffee": entering "Cafe 12"
   * again is accepted, because the old rule did nothing else. If the old rule also had a category
   * and the member removes it, the name "Cafe 12" alone isn't enough, and the form asks for an
   * action.
   */
  private _IsNeeded(input: RuleChange): boolean {
    const name = input.userDisplayMerchantName.trim();
    // The member may have renamed the merchant, and want our name back.
    const renames = !!name && (name !== input.qfDisplayMerchantName.trim() || !sorts(this._before()));
    return renames || sorts(input);
  }
}
