import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import type { CategoryItems, CategoryPair } from '../../money/queries';
import { addressKind } from '../../core/address-kind';
import { navigateTo } from '../../core/navigate';
import { DropDownComponent } from '../../forms/dropdown/dropdown-component';
import { DropDownHead } from '../../forms/dropdown/dropdown-head';
import { categoryBlocks } from './category-list';

const page = '/transactions/categories';

/** Scrolls the list to the chosen entry, and focuses the search field. */
@Directive({ selector: '[starts-at-choice]' })
export class StartsAtChoice {
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      host.querySelector<HTMLElement>('.selected')?.scrollIntoView({ block: 'center' });
      // On a phone, the keyboard would cover the list.
      if (matchMedia('(pointer: fine)').matches) host.querySelector('input')?.focus({ preventScroll: true });
    });
  }
}

/** Chooses a category from the member's tree. */
@Component({
  selector: 'ng-dropdown-category',
  imports: [DropDownHead, StartsAtChoice],
  templateUrl: 'dropdown-category.html',
  styleUrl: 'dropdown-category.scss',
})
export class DropDownCategory extends DropDownComponent {
  override readonly placeholder = input('Select...');
  readonly items = input<CategoryItems>({});
  readonly value = input<number | null>();
  /**
   * The name of the chosen category. `items` may lack it, because transactions keep categories that were hidden later.
   */
  readonly value_ui = input<string | null>('');
  readonly no_results_text = input('No matching categories.');
  readonly textplaceholder = input('Search categories');
  /** If the search finds nothing, the member can create a category with that name. */
  readonly can_add = input(true, { transform: booleanAttribute });
  /** A second tap on the chosen category clears the choice. */
  readonly can_deselect = input(false, { transform: booleanAttribute });
  readonly show_only_main_cat = input(false, { transform: booleanAttribute });
  readonly show_search = input(true, { transform: booleanAttribute });
  readonly show_other = input(false, { transform: booleanAttribute });
  readonly hiddenCategories = input<readonly string[]>(['uncategorized']);
  readonly valueChange = output<CategoryPair | null>();
  readonly createCategory = output<string>();

  protected readonly search = signal('');
  private readonly _service = inject(TransactionsService);

  /** The member's choice, until the page binds another value. */
  protected readonly chosen = linkedSignal<CategoryPair | null>(() => {
    const id = this.value();
    return id ? [this.value_ui() || this._service.GetCategoryNameById(id) || '', id] : null;
  });
  protected readonly blocks = computed(() =>
    categoryBlocks(this.items(), {
      search: this.search(),
      hidden: this.hiddenCategories(),
      show_other: this.show_other(),
    }).map((block) => (this.show_only_main_cat() ? { ...block, pairs: block.pairs.slice(0, 1) } : block)),
  );
  protected readonly manages = addressKind(page) !== 'none';

  /** Whether the searched name is in use, hidden, deleted or new. This decides which button is offered. */
  protected readonly search_keyword_type = computed(() => {
    const { used, type } = this._service.IsCategoryNameInUse(this.search());
    return used ? type : 'not-found';
  });
  protected readonly verb = computed(() => {
    const type = this.search_keyword_type();
    if (!this.search().trim() || type === 'used') return '';
    if (type === 'not-found') return this.can_add() ? 'Add' : '';
    if (!this.manages) return '';
    return type === 'hidden' ? 'Unhide' : 'Restore';
  });

  protected override _DisplayValue(): string {
    return this.chosen()?.[0] ?? '';
  }

  override async open(): Promise<void> {
    this.search.set('');
    await super.open();
  }

  protected SelectItem(pair: CategoryPair): void {
    const value = this.can_deselect() && pair[1] === this.chosen()?.[1] ? null : pair;
    this.chosen.set(value);
    this.close();
    this.valueChange.emit(value);
  }

  /** Enter chooses the category with exactly this name, or else the first result. */
  protected SelectFirst(event: Event): void {
    event.preventDefault();
    const name = this.search().trim().toLowerCase();
    const pairs = this.blocks().flatMap((block) => block.pairs);
    const pair = pairs.find(([category]) => category.toLowerCase() === name) ?? pairs[0];
    if (pair && name) this.SelectItem(pair);
  }

  protected async CreateItem(): Promise<void> {
    const name = this.search().trim();
    const type = this.search_keyword_type();
    await this._CloseList();
    if (type === 'deleted') this.ManageCategory(`${page}?type=restore`);
    else if (type === 'hidden') {
      const id = this._service.GetCategoryByName(name)?.userCategoryId;
      this.ManageCategory(`${page}?type=unhide&categoryId=${id}`);
    } else this.createCategory.emit(name);
  }

  protected async AddCategory(): Promise<void> {
    await this._CloseList();
    this.createCategory.emit('');
  }

  protected ManageCategory(address = page): void {
    this.close();
    navigateTo(address);
  }
}
