/*
 * Shows the options of one filter and turns each choice into a complete new TransactionFilter. The
 * component doesn't keep the selection: what is ticked is computed from the `filter` input, so a
 * choice lasts only if the parent passes the emitted filter back. The name decides which computed
 * view applies, as `singles` and `list` are null for names that they don't handle. Only the search
 * text for categories is state of its own.
 */
import { Component, computed, effect, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { addressKind } from '../../../shared/core/address-kind';
import { navigateTo } from '../../../shared/core/navigate';
import { securityTypeText, typeOptionsKey } from '../../../shared/investments/create-holding';
import { DayInput } from '../../../shared/forms/day-input';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { uniqid } from '../../../shared/util/uniqid';
import { activityKinds } from '../../../../contract/holdings.ts';
import { type FilterName, filters, importanceItems, isOfInvestments, otherItems, singleChoices } from './choices';
import {
  type CategoryGroup,
  categoryGroups,
  isCategoryOn,
  type ListKey,
  rangeText,
  removeTag,
  setCategory,
  setCheckbox,
} from './filter-rules';
import { dateDropDownOptions } from './periods';

/**
 * For an option, `id` is the value that goes into the filter. For a link in `managed`, it is the
 * address of the page.
 */
interface Entry {
  id: string;
  text: string;
}

/** Filters with several options that can be selected. */
const lists: readonly string[] = [
  'accounts',
  'importance',
  'labels',
  'other',
  'symbols',
  'securityTypes',
  'investmentTypes',
] satisfies ListKey[];

/** Links to the pages where these options can be edited. */
const managed: Partial<Record<FilterName, Entry>> = {
  categories: { id: '/transactions/categories', text: 'Edit Categories' },
  labels: { id: '/transactions/labels', text: 'Edit labels' },
};

/** The options of one filter. A tap emits a new filter, and the parent decides when to apply it. */
@Component({
  selector: 'filter-list',
  imports: [DayInput],
  templateUrl: 'filter-list.html',
  styleUrl: 'filter-list.scss',
})
export class FilterList {
  readonly name = input.required<FilterName>();
  readonly filter = input.required<TransactionFilter>();
  readonly filterChange = output<TransactionFilter>();
  /** Emits the filter whose options the member wants to edit. For "accounts", they want to link one. */
  readonly manage = output<FilterName>();

  protected readonly dates = dateDropDownOptions;
  protected readonly group = uniqid('filter-');
  protected readonly isCategoryOn = isCategoryOn;
  protected readonly rangeText = rangeText;
  protected readonly search = signal('');
  protected readonly may_link = isOnOwnAccount();
  private readonly _service = inject(TransactionsService);
  /**
   * Undefined while the template doesn't show this element. Because the query is a signal, the
   * effect in the constructor runs again when the element appears.
   */
  private readonly _days = viewChild<ElementRef<HTMLElement>>('days');

  constructor() {
    // The fields for the member's own dates come last, where a dropdown isn't high enough for them.
    effect(() => this._days()?.nativeElement.scrollIntoView({ block: 'nearest' }));
  }

  protected readonly title = computed(() => filters[this.name()].title);
  /**
   * Null unless there is a page for these options, the member may edit, and `addressKind` knows
   * the address as something other than "none".
   */
  protected readonly link = computed(() => {
    const link = managed[this.name()];
    return link && mayEdit() && addressKind(link.id) !== 'none' ? link : null;
  });
  /**
   * Comparing the names one by one lets TypeScript narrow `name`, so that it can index both the
   * filter and `singleChoices`.
   */
  protected readonly singles = computed(() => {
    const name = this.name();
    return name === 'sort' || name === 'reviewed' || name === 'type'
      ? { key: name, chosen: this.filter()[name], options: singleChoices[name] }
      : null;
  });

  /** The options, if the filter is a list of texts. */
  protected readonly list = computed((): { key: ListKey; ticked: readonly string[]; entries: Entry[] } | null => {
    const name = this.name();
    // `lists` is typed as plain strings so that it can be asked about each name. This check
    // doesn't narrow the type, and the cast below is only right after it.
    if (!lists.includes(name)) return null;
    const key = name as ListKey;
    // A filter for money has no `symbols`, for example, so a missing field counts as nothing
    // ticked.
    return { key, ticked: this.filter()[key] ?? [], entries: this._Entries(key) };
  });

  protected readonly groups = computed(() => categoryGroups(this._service.GetCategories(true), this.search()));
  /**
   * Both fields count: a filter with only a parent category isn't "All" either.
   */
  protected readonly is_category_checked_all = computed(
    () => !this.filter().categories.length && !this.filter().parentCategories.length,
  );

  /**
   * Labels use their text as the id, because the filter holds texts and not the ids of labels.
   */
  private _Entries(key: ListKey): Entry[] {
    if (key === 'importance') return importanceItems.map(({ key: id, value: text }) => ({ id, text }));
    if (key === 'labels') return this._service.GetLabels().map(({ labelText }) => ({ id: labelText, text: labelText }));
    if (key === 'other') return otherItems.map((text) => ({ id: text, text }));
    if (key === 'symbols') return this._service.GetHoldingSymbols().map((id) => ({ id, text: id }));
    if (key === 'securityTypes') return typeOptionsKey.map((id) => ({ id, text: securityTypeText(id) }));
    if (key === 'investmentTypes') return Object.keys(activityKinds).map((id) => ({ id, text: id }));
    // Only "accounts" gets this far. The filter for investments offers accounts with investment
    // transactions, and the one for money those with other transactions, so an account with both
    // is offered in both.
    const invested = isOfInvestments(this.filter());
    const accounts = this._service
      .GetAccounts()
      .filter((account) => (invested ? account.hasInvestmentTransaction : account.hasTransaction));
    return accounts.map(({ id, name }) => ({ id, text: name }));
  }

  /**
   * Emits a copy, because the input belongs to the parent. The changes come last and win, so `{
   * sort: 'date-asc' }` replaces the sorting and keeps all other fields.
   */
  protected SetInput(changes: Partial<TransactionFilter>): void {
    this.filterChange.emit({ ...this.filter(), ...changes });
  }

  protected SetDay(key: 'dateFrom' | 'dateTo', day: string | null): void {
    // Null emits nothing and keeps the earlier day, while an empty text is passed on and replaces
    // it.
    if (day !== null) this.SetInput({ [key]: day });
  }

  protected SetSingle(key: keyof typeof singleChoices, value: string): void {
    this.SetInput({ [key]: value });
  }

  protected SetCheckbox(event: Event, id: string, key: ListKey): void {
    this.filterChange.emit(setCheckbox(this.filter(), (event.target as HTMLInputElement).checked, id, key));
  }

  protected SetCategory(event: Event, id: number, { id: parent }: CategoryGroup): void {
    // A search may have hidden a part of the group, but selecting the group includes all of it.
    const whole = categoryGroups(this._service.GetCategories(true)).find((group) => group.id === parent);
    const on = (event.target as HTMLInputElement).checked;
    // Emits nothing if the group is no longer among the categories of the service.
    if (whole) this.filterChange.emit(setCategory(this.filter(), on, id, whole));
  }

  protected ClearList(event: Event): void {
    // "All" can't be unchecked while nothing else is selected.
    (event.target as HTMLInputElement).checked = true;
    this.filterChange.emit(removeTag(this.filter(), this.name()));
  }

  protected SetAmount(key: 'minAmount' | 'maxAmount', text: string): void {
    // An empty field stays empty, since `Number('')` would turn it into a limit of 0. "12.50"
    // becomes 12.5, and "-5" becomes 0.
    this.SetInput({ [key]: text.trim() === '' ? '' : Math.max(0, Number(text)) });
  }

  protected TapManage(address: string): void {
    navigateTo(address);
  }
}
