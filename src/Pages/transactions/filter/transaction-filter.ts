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
import { defaultFilter, isMobile767 } from '../../../shared/money/_utils';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { LocalStorage } from '../../../shared/core/stored';
import { Icon } from '../../../shared/display/icon';
import { AutoComplete } from '../../../shared/forms/autocomplete/auto-complete-directive';
import type { Suggestion } from '../../../shared/forms/autocomplete/suggestion';
import type { DropDownComponent } from '../../../shared/forms/dropdown/dropdown-component';
import { DropDownFilter } from '../../../shared/forms/dropdown/dropdown-filter';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { type FilterName, filterNames, filters, isOfInvestments } from './choices';
import { FilterList } from './filter-list';
import { categoryGroups, isUsual, namesOf, pickSuggestion, removeTag, tagText, undoPick } from './filter-rules';
import { suggestionsFor } from './suggestions';

/** Milliseconds after the last key until the list follows. */
const pause = 350;

const isEmptyRange = ({ dateText, dateFrom, dateTo }: TransactionFilter): boolean =>
  dateText === 'custom' && !dateFrom && !dateTo;

/** What the list is narrowed to. It tells its whole filter with each change. */
@Component({
  selector: 'transaction-filter',
  imports: [AutoComplete, DropDownFilter, FilterList, Icon, ngModalDialog],
  templateUrl: 'transaction-filter.html',
  styleUrl: 'transaction-filter.scss',
})
export class TransactionFilterComp {
  /** As JSON. What it leaves out is as usual. */
  readonly initial_filter_value = input('');
  /** What holds while nothing is chosen. It also says whose filter this is. */
  readonly usual = input<TransactionFilter>(defaultFilter);
  readonly with_search = input(false);
  readonly filterChange = output<TransactionFilter>();
  /** A filter opens: what else is open on the page gives way. */
  readonly filterTouch = output();
  readonly OnSyncAccountTrigger = output<true>();

  protected readonly sliders = sliders;
  protected readonly filters = filters;
  protected readonly filter = linkedSignal(() => this.usual());
  protected readonly invested = computed(() => isOfInvestments(this.usual()));
  protected readonly filterSearchText = signal('');

  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly _panel = viewChild.required<ngModalDialog>('panel');
  private _typing?: ReturnType<typeof setTimeout>;

  private readonly _names = namesOf(this._service);
  /** Those who need not review anything have nothing to ask for. */
  private readonly _without: FilterName[] =
    LocalStorage.get('tr_review_sett')?.requireMode === 'NONE' ? ['reviewed'] : [];
  protected readonly filterTags = computed(() => {
    const filter = this.filter();
    // Amounts are set among all filters, and shown here once they are.
    const shown = (name: FilterName): boolean => name !== 'amount' || !isUsual(filter, name);
    return filterNames(filter)
      .filter((name) => !this._without.includes(name) && shown(name))
      .map((name) => ({ name, value: tagText(filter, name, this._names) }));
  });
  /** The one that is on may have been scrolled away. */
  protected readonly filtered = computed(() => this.filterTags().some(({ value }) => value));

  constructor() {
    void this._service.LoadLabels();
    effect(() => {
      const text = this.initial_filter_value();
      untracked(() => this._Read(text));
    });
    // As the page is opened nobody has asked to type.
    let was_open = true;
    effect(() => {
      const field = this._field()?.nativeElement;
      if (field && !was_open) field.focus();
      was_open = Boolean(field);
    });
  }

  private _Read(text: string): void {
    let given: unknown = null;
    try {
      given = JSON.parse(text);
    } catch {
      return;
    }
    if (typeof given === 'object' && given) this.Begin(given);
  }

  /** What isn't given is as usual. */
  Begin(given: Partial<TransactionFilter>): void {
    clearTimeout(this._typing);
    const filter = { ...this.usual(), ...given };
    // A link to a merchant: the search box says so, and can undo it.
    const merchant = filter.userDisplayMerchantName;
    this.filterSearchText.set(merchant || filter.searchText);
    this._Apply(merchant ? { ...filter, ac: 'merchant' } : filter);
  }

  ShowMerchant(name: string): void {
    this.filterSearchText.set(name);
    this._Apply(pickSuggestion(undoPick(this.filter()), { type: 'merchant', text: name }, []));
  }

  ResetFilters(): void {
    this.Begin({});
  }

  protected _Apply(filter: TransactionFilter): void {
    this.filter.set(filter);
    // Its dates are about to be chosen.
    if (!isEmptyRange(filter)) this.filterChange.emit(filter);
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

  /** On a phone the panel opens instead. */
  protected OnFilterDropdownTapped(dropdown: DropDownComponent, name: FilterName): void {
    if (!dropdown.opened()) return;
    this.filterTouch.emit();
    if (!isMobile767()) return;
    dropdown.close();
    void this.OpenPanel(name);
  }

  protected async OpenPanel(name?: FilterName): Promise<void> {
    this.filterTouch.emit();
    const { FilterPanel } = await import('./filter-panel');
    const result = await this._panel().Ask(FilterPanel, { filter: this.filter(), name, without: this._without });
    if (!result) return;
    if ('sync' in result) this.OnSyncAccountTrigger.emit(true);
    else this._Apply(isEmptyRange(result.filter) ? removeTag(result.filter, 'date') : result.filter);
  }
}
