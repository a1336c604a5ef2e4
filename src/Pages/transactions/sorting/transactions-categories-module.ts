/*
 * Shows the member's categories in two lists, the current and the deleted ones, both derived from
 * the data in `TransactionsService`. Visibility is edited as a draft that is saved as a whole,
 * while each restoration is sent on its own. After a change is saved, `_CategoryDataRefresh` loads
 * the service again and the lists follow. The guard turns the query of the address into a task,
 * which `ngOnInit` carries out by opening the right section and scrolling there after the next
 * render.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  type OnInit,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import up from '@phosphor-icons/core/regular/caret-up.svg';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { CategoryRecord } from '../../../../contract/categories.ts';
import { changedSince } from '../../../../contract/lists.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { DeleteCategoryOv } from '../../../shared/categories/delete-category-ov';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { CategoryEditOv } from '../../../shared/categories/category-edit-ov';
import { hiddenOf, toggleHidden } from '../../../shared/categories/category-tree';
import { saveHidden } from '../../../shared/categories/save-hidden';
import { subcategories } from '../../../shared/money/queries';

/** A task that a category picker sent the member here for. */
interface Errand {
  /**
   * Without a type, the page simply opens at the top.
   */
  type?: 'unhide' | 'restore';
  /**
   * Read only together with 'unhide'.
   */
  categoryId?: number;
}

export class CatPageResolver extends RouteGuard<Errand> {
  override readonly editors_only = true;
  private readonly _service = inject(TransactionsService);

  async onEnter({ query }: Address): Promise<Errand> {
    // The page can't do anything without categories, so it fails here instead of opening empty.
    if (!(await this._service.LoadCategories())) throw new HttpFailure(0);
    const type: unknown = query['type'];
    if (type === 'unhide') return { type, categoryId: Number(query['categoryId']) };
    // An unknown type is dropped, so a mistyped address still opens the page.
    return type === 'restore' ? { type } : {};
  }
}

/**
 * Makes a separate change for one category, so that each has its own state while several are being
 * restored. It has to be called in an injection context, which `RestoreDeletedCategories`
 * provides.
 */
const newRestoration = () =>
  change({
    send: ({ userCategoryId: id }: CategoryRecord, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/categories/restore/:id',
        params: { id: String(id) },
        ...once,
      }),
    says: ({ userCategoryName: name }) => [`the category “${name}”`, 'was restored'],
  });

/** The member's categories. They can be renamed, added, hidden, deleted and restored. */
@Component({
  selector: 'transactions-categories-page',
  imports: [CategoryMark, NgTemplateOutlet, pageParts],
  templateUrl: 'transactions-categories-page.html',
  styleUrl: 'transactions-categories-page.scss',
})
export class TransactionCategories extends VelmoraPage<Errand> implements OnInit {
  protected readonly icons = { down, pencil, plus, up };

  private readonly _service = inject(TransactionsService);
  private readonly _scroller = inject(ScrollerService);
  private readonly _injector = inject(Injector);
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _dialog = dialogHost();

  /**
   * Has to include hidden and deleted categories, because the lists below pick theirs out of it.
   */
  private readonly _all = computed(() => this._service.GetCategoryData(undefined, false, false));
  protected readonly editVisiblityMode = signal(false);
  protected readonly visibility = draft({
    start: () => ({ hidden: hiddenOf(this._all()) }),
    // The callback compares three states: the ids from before the draft, the ones the member
    // chose, and those that `saveHidden` passes in as `now`.
    send: ({ hidden }, once): Promise<object> =>
      saveHidden(this._service, (now) => changedSince(this.visibility.before().hidden, hidden, now), once),
    says: () => ['the visibility of your categories', 'was saved'],
  });
  /** The ids of the hidden categories as they are saved, or as the member is changing them. */
  protected readonly hiddenCategoryIds = computed(() => this.visibility().hidden);

  /**
   * Outside the edit mode, hidden categories are left out; in it they are listed as well, so that
   * they can be shown again. The test uses the saved `isHidden`, not the draft, so a row doesn't
   * vanish while it is being toggled. A main category that is left out takes its subcategories
   * with it, even visible ones.
   */
  protected readonly categoriesList = computed(() => {
    const is_shown = (category: CategoryRecord) =>
      !category.isDeleted && (this.editVisiblityMode() || !category.isHidden);
    return this._all()
      .filter((main) => is_shown(main) && !this._service.IsUncatCategory(main.userCategoryName, main.userCategoryId))
      .map((main) => ({ main, parts: subcategories(main).filter(is_shown), is_fixed: this._IsFixed(main) }));
  });

  protected readonly showDeletedCategories = signal(false);
  /**
   * A main category is listed if it is deleted itself or has a deleted subcategory. With the parts
   * A (deleted) and B (kept), a main category that still exists appears here with A, and in
   * `categoriesList` with B.
   */
  protected readonly deleted = computed(() =>
    this._all()
      .map((main) => ({ main, parts: subcategories(main).filter(({ isDeleted }) => isDeleted) }))
      .filter(({ main, parts }) => main.isDeleted || parts.length),
  );
  /** By the id of the category. Several can be restored at the same time. */
  protected readonly restorations = signal<Readonly<Record<number, ReturnType<typeof newRestoration>>>>({});

  override ngOnInit(): void {
    super.ngOnInit();
    const { type, categoryId } = this.data();
    if (type === 'unhide') this.ScrollToHiddenSection(categoryId);
    if (type === 'restore') this.ScrollToDeletedSection();
  }

  protected MappedName({ mappedCategoryId: id }: CategoryRecord): string {
    // The id is compared with undefined so that an id of 0 is still looked up. A category without
    // a mapping, or whose mapped name isn't found, gives an empty text.
    return (id !== undefined && this._service.GetCategoryNameById(id)) || '';
  }

  /** "Income" keeps its name, but can have any subcategories. */
  protected IsIncome({ userCategoryName: name }: CategoryRecord): boolean {
    return this._service.IsIncomeCategory(name);
  }

  protected async OpenEditCategoryOverlay(category?: CategoryRecord, parent?: CategoryRecord): Promise<void> {
    const result = await this._dialog.Ask(CategoryEditOv, { category, parent, can_restore: true });
    // The result decides what happens next. An array means that categories were changed, so they
    // are loaded again. An object is a category that is deleted or hidden, and the page goes to
    // it. 'delete' asks for confirmation. Anything else just closes.
    if (Array.isArray(result)) return this._CategoryDataRefresh();
    if (typeof result === 'object' && result)
      return result.isDeleted ? this.ScrollToDeletedSection() : this.ScrollToHiddenSection(result.userCategoryId);
    if (result !== 'delete' || !category) return;
    // If the member decides against deleting, the editor opens again with the same category and
    // parent.
    if (await this._dialog.Ask(DeleteCategoryOv, { category })) await this._CategoryDataRefresh();
    else await this.OpenEditCategoryOverlay(category, parent);
  }

  protected ToggleEditVisibility(on: boolean): void {
    // Runs when the mode is turned on and when it is turned off, so each round starts from the
    // saved state and toggles that weren't saved are dropped.
    this.visibility.reset();
    this.editVisiblityMode.set(on);
  }

  protected ToggleHidden(category: CategoryRecord, parent?: CategoryRecord): void {
    this.visibility.patch({ hidden: toggleHidden(this.hiddenCategoryIds(), category, parent) });
  }

  protected async UpdateVisbilityStatus(): Promise<void> {
    // If saving fails, the mode and the draft stay as they are, and the member can try again.
    if (!(await this.visibility.send())) return;
    // The new data has to arrive before the draft is reset. The other way round, the list would
    // show the old visibility until the categories were loaded.
    await this._CategoryDataRefresh();
    this.ToggleEditVisibility(false);
  }

  protected async RestoreDeletedCategories(category: CategoryRecord): Promise<void> {
    const { userCategoryId: id } = category;
    // A second try for the same category uses its earlier change again. A new one needs the page's
    // injector, since a click handler runs outside an injection context.
    const restoration = this.restorations()[id] ?? runInInjectionContext(this._injector, newRestoration);
    // Stored before it runs, so that the template can find the restoration by id while it is under
    // way.
    this.restorations.update((others) => ({ ...others, [id]: restoration }));
    if (await restoration.run(category)) await this._CategoryDataRefresh();
  }

  /** Scrolls to a category, or to the first hidden one. */
  protected ScrollToHiddenSection(id = this.hiddenCategoryIds()[0]): void {
    // Comes before the scrolling, because a hidden category has no row outside the edit mode. The
    // default id was read before this call resets the draft.
    this.ToggleEditVisibility(true);
    this._ScrollTo(`[data-category="${id}"]`);
  }

  protected ScrollToDeletedSection(): void {
    // The section has to be open before there is anything to scroll to.
    this.showDeletedCategories.set(true);
    this._ScrollTo('.deleted');
  }

  /**
   * The signals were changed just before this call, but the DOM follows with the next render, so
   * the target is looked up then. If nothing matches, the page stays where it is.
   */
  private _ScrollTo(selector: string): void {
    const scroll = (): void => {
      const target = this._host.querySelector(selector);
      if (target) void this._scroller.scrollTo({ target, offset: 85 });
    };
    // The injector is passed because callers such as `OpenEditCategoryOverlay` get here after an
    // `await`, where there is no injection context.
    afterNextRender(scroll, { injector: this._injector });
  }

  /** Rules and recurring payments contain names of categories, so they are loaded again too. */
  private async _CategoryDataRefresh(): Promise<void> {
    await Promise.all([this._service.LoadCategories(), this._service.LoadRules()]);
  }

  /** Other calculations depend on these categories, so they can't be renamed or extended. */
  private _IsFixed({ userCategoryName: name, userCategoryId: id }: CategoryRecord): boolean {
    return this._service.IsTransferCategory(name, id) || this._service.IsDebtCategory(name, id);
  }
}

export const RoutePageModule = pageRoutes(TransactionCategories, CatPageResolver);
