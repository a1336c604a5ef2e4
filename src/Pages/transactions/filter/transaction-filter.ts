import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import sliders from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { defaultFilter, isMobile767 } from '../../../shared/money/_utils';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { LocalStorage } from '../../../shared/core/stored';
import { AutoComplete } from '../../../shared/forms/autocomplete/auto-complete-directive';
import type { Suggestion } from '../../../shared/forms/autocomplete/suggestion';
import type { DropDownComponent } from '../../../shared/forms/dropdown/dropdown-component';
import { DropDownFilter } from '../../../shared/forms/dropdown/dropdown-filter';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { afterPaint } from '../../../shared/util/when-quiet';
import { type FilterName, filterNames, filters, isOfInvestments } from './choices';
import { differs } from './filter-address';
import { FilterList } from './filter-list';
import {
  categoryGroups,
  inOrder,
  isSearched,
  isUsual,
  namesOf,
  pickSuggestion,
  removeTag,
  tagText,
  undoPick,
} from './filter-rules';
import { suggestionsFor } from './suggestions';

/** Milliseconds to wait after the last key before the list is updated. */
const pause = 350;

const isEmptyRange = ({ dateText, dateFrom, dateTo }: TransactionFilter): boolean =>
  dateText === 'custom' && !dateFrom && !dateTo;

/** The filters of a list. Every change emits the complete filter. */
@Component({
  selector: 'transaction-filter',
  imports: [AutoComplete, DropDownFilter, FilterList, pageParts],
  templateUrl: 'transaction-filter.html',
  styleUrl: 'transaction-filter.scss',
})
export class TransactionFilterComp {
  /** The initial filter as JSON. Missing fields get their defaults. */
  readonly initial_filter_value = input('');
  /** The default filter. It also decides which kind of list the filters are for. */
  readonly usual = input<TransactionFilter>(defaultFilter);
  readonly with_search = input(false);
  readonly filterChange = output<TransactionFilter>();
  /** A filter was opened, so the page should close other open panels. */
  readonly filterTouch = output();
  readonly OnSyncAccountTrigger = output<true>();

  protected readonly sliders = sliders;
  protected readonly filters = filters;
  protected readonly filter = linkedSignal(() => this.usual());
  protected readonly invested = computed(() => isOfInvestments(this.usual()));
  protected readonly filterSearchText = signal('');
  /** The filter whose list is open. */
  readonly choosing = signal<FilterName | null>(null);

  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly _dialog = dialogHost();
  private _typing?: ReturnType<typeof setTimeout>;
  /** Comes back if the member chooses "Custom", but no dates. */
  private _period = defaultFilter.dateText;

  private readonly _names = namesOf(this._service);
  /** If the member has turned off reviews, there is nothing to filter by. */
  private readonly _without: FilterName[] =
    LocalStorage.get('tr_review_sett')?.requireMode === 'NONE' ? ['reviewed'] : [];
  protected readonly filterTags = computed(() => {
    const filter = this.filter();
    // The filter for amounts is among "all filters". It only appears here when it is active, or still open.
    const shown = (name: FilterName): boolean =>
      name !== 'amount' || !isUsual(filter, name) || this.choosing() === name;
    return filterNames(filter)
      .filter((name) => !this._without.includes(name) && shown(name))
      .map((name) => ({ name, value: tagText(filter, name, this._names) }));
  });
  /** An active filter may have been scrolled out of view, so the button for all filters also shows it. */
  protected readonly filtered = computed(() => this.filterTags().some(({ value }) => value));

  constructor() {
    // The filters show no labels until one of them is opened.
    void afterPaint()
      .then(() =>
        Promise.all([this._service.LoadLabels(), this._service.LoadCategories(), this._service.LoadAccounts()]),
      )
      .then((known) => known.every(Boolean) && this._DropGone());
    effect(() => {
      const text = this.initial_filter_value();
      untracked(() => this._Read(text));
    });
    // The search field gets the focus when the member opens it, but not when it is visible from the start.
    let was_open = true;
    effect(() => {
      const field = this._field()?.nativeElement;
      if (this.with_search() && !field) return;
      if (field && !was_open) field.focus();
      if (field && !this.invested()) void this._service.LoadMerchantAutoSuggestions();
      was_open = Boolean(field);
    });
  }

  private _Read(text: string): void {
    let filter: unknown = null;
    try {
      filter = JSON.parse(text);
    } catch {
      return;
    }
    if (typeof filter === 'object' && filter) this.Begin(filter);
  }

  /** Sets the filter. Missing fields get their defaults. */
  Begin(changes: Partial<TransactionFilter>): void {
    clearTimeout(this._typing);
    const filter = { ...this.usual(), ...changes };
    // If a link filters by merchant, the search field shows its name, and clearing the field removes the filter.
    const merchant = filter.userDisplayMerchantName;
    this.filterSearchText.set(merchant || filter.searchText);
    this._Apply(merchant ? { ...filter, ac: 'merchant' } : filter);
  }

  /** The address can name labels, categories and accounts that are gone by now. Nothing would be found with them. */
  private _DropGone(): void {
    const filter = this.filter();
    const labels = this._service.GetLabels().map(({ labelText }) => labelText);
    const accounts = this._service.GetEveryAccount().map(({ id }) => id);
    const isThere = (category: number): boolean => !this._service.IsCategoryDeleted(category);
    const known = {
      labels: filter.labels.filter((label) => labels.includes(label)),
      accounts: filter.accounts.filter((id) => accounts.includes(id)),
      categories: filter.categories.filter(isThere),
      parentCategories: filter.parentCategories.filter(isThere),
    };
    const fields = Object.keys(known) as (keyof typeof known)[];
    if (fields.some((field) => known[field].length < filter[field].length)) this._Apply({ ...filter, ...known });
  }

  ShowMerchant(name: string): void {
    this.filterSearchText.set(name);
    this._Apply(pickSuggestion(undoPick(this.filter()), { type: 'merchant', text: name }, []));
  }

  /** A category that was picked from the suggestions, for example, stays: it is among the filters. */
  EndSearch(): void {
    clearTimeout(this._typing);
    const filter = this.filter();
    if (filter.ac && !isSearched(filter)) return;
    this.filterSearchText.set('');
    this._Apply({ ...undoPick(filter), searchText: '' });
  }

  ResetFilters(): void {
    this.Begin({});
  }

  protected _Apply(changed: TransactionFilter): void {
    const without_pick = undoPick(changed);
    // The search field names the suggestion that was picked, until the member takes it out of the filters.
    const is_gone = changed.ac !== undefined && !differs(without_pick, changed);
    if (is_gone) this.filterSearchText.set(changed.searchText);
    const filter = is_gone ? without_pick : changed;
    this.filter.set(filter);
    if (filter.dateText !== 'custom') this._period = filter.dateText;
    // The member is still choosing the dates. The list has them in order, but the fields stay as they were typed.
    if (!isEmptyRange(filter)) this.filterChange.emit(inOrder(filter));
  }

  /** Applies a filter whose list has closed. */
  private _Finish(filter: TransactionFilter): void {
    this._Apply(isEmptyRange(filter) ? { ...filter, dateText: this._period } : inOrder(filter));
  }

  protected RemoveTag(name: FilterName): void {
    this._Apply(removeTag(this.filter(), name));
  }

  protected readonly suggest = (term: string): Suggestion[] => suggestionsFor(this._service, term, this.invested());

  protected SetTextInput(text: string): void {
    this.filterSearchText.set(text);
    clearTimeout(this._typing);
    this._typing = setTimeout(() => this._Apply({ ...undoPick(this.filter()), searchText: text.trim() }), pause);
  }

  protected AutoCompleteSelect(suggestion: Suggestion): void {
    if (typeof suggestion === 'string') return;
    clearTimeout(this._typing);
    const {
      text = '',
      type,
      id,
    } = suggestion as { text?: string; type: NonNullable<TransactionFilter['ac']>; id?: string };
    this.filterSearchText.set(text);
    const groups = categoryGroups(this._service.GetCategories(true));
    this._Apply(pickSuggestion(undoPick(this.filter()), { text, type, id }, groups));
  }

  /** On phones, a tap opens the panel instead of the dropdown. */
  protected OnFilterDropdownTapped(dropdown: DropDownComponent, name: FilterName): void {
    if (!dropdown.opened()) return;
    this.filterTouch.emit();
    if (!isMobile767()) return this.choosing.set(name);
    dropdown.close();
    void this.OpenPanel(name);
  }

  protected ListClosed(): void {
    this.choosing.set(null);
    this._Finish(this.filter());
  }

  protected async OpenPanel(name?: FilterName): Promise<void> {
    this.filterTouch.emit();
    const { FilterPanel } = await import('./filter-panel');
    const result = await this._dialog.Ask(FilterPanel, { filter: this.filter(), name, without: this._without });
    if (!result) return;
    if ('sync' in result) this.OnSyncAccountTrigger.emit(true);
    else this._Finish(result.filter);
  }
}
