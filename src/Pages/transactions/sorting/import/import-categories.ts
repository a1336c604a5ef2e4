/*
 * Pairs category names from the uploaded file with the member's own categories. Names in
 * flow.unmappedCategories get a dropdown, and the other entries of the answer's mappedCategories
 * are listed as plain text. Choosing an item or creating a category ends in flow.SetCategory,
 * which writes category_map, and the dropdowns read their value back from that signal. The map is
 * sent later, when flow.Next runs on screen 3.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { DropDownCategory } from '../../../../shared/categories/picker/dropdown-category';
import { dialogHost } from '../../../../shared/overlay/modal-dialog';
import { CategoryEditOv } from '../../../../shared/categories/category-edit-ov';
import { ImportFlow } from './import-flow';

const few = 5;

/** Matches the categories in the file to the member's own. */
@Component({
  selector: 'import-categories',
  imports: [DropDownCategory],
  template: `
    <section class="qf-card">
      <h2>Let's Match Your Categories</h2>
      <p class="qf-support qf-muted">
        Match the categories on your uploaded file with the corresponding Quillfin categories.
      </p>
      @if (flow.unmappedCategories().length) {
        <h3 class="qf-caption">CATEGORIES WE ARE UNSURE ABOUT</h3>
        <div class="row head qf-caption" aria-hidden="true">
          <span>Uploaded Category</span><span>Quillfin Category</span>
        </div>
        @for (name of flow.unmappedCategories(); track name; let index = $index) {
          <div class="row">
            <span [id]="'import-category-' + index">{{ name }}</span>
            <ng-dropdown-category
              [labelledby]="'import-category-' + index"
              [items]="categoryItems()"
              [hiddenCategories]="noneHidden"
              [value]="flow.category_map()[name]?.id"
              (valueChange)="flow.SetCategory(name, $event)"
              (createCategory)="CreateCategory($event, name)"
            />
          </div>
        }
      }
      @if (mapped().length) {
        <h3 class="qf-caption">CATEGORIES WE THINK WE'VE FIGURED OUT</h3>
        <div class="row head qf-caption" aria-hidden="true">
          <span>Uploaded Category</span><span>Quillfin Category</span>
        </div>
        @for (entry of showAll() ? mapped() : mapped().slice(0, few); track entry[0]) {
          <div class="row">
            <span>{{ entry[0] }}</span><span>{{ entry[1].category_display_name }}</span>
          </div>
        }
        @if (mapped().length > few && !showAll()) {
          <button class="qf-link" type="button" (click)="showAll.set(true)">Show more</button>
        }
      }
    </section>
  `,
  styleUrl: 'import-steps.scss',
})
export class ImportCategories {
  protected readonly flow = inject(ImportFlow);
  /**
   * Templates can read members of the class but not constants of the module, so the limit is
   * repeated here. With 7 matched names, 5 are shown with the button; with 5, there is no button.
   */
  protected readonly few = few;
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected readonly showAll = signal(false);
  protected readonly categoryItems = computed(() => this._service.GetCategories(true));
  /**
   * What a bank calls "Merchandise" or "Check" can be anything. So members can also choose "Uncategorized", and each purchase
   * gets the usual category of its merchant.
   */
  protected readonly noneHidden: readonly string[] = [];
  /**
   * The flow sets unmappedCategories when the columns are saved and leaves it alone after that. A
   * name that a later answer lists as mapped therefore keeps its dropdown, and the filter stops it
   * from showing up in both lists.
   */
  protected readonly mapped = computed(() =>
    Object.entries(this.flow.answer()?.mappedCategories ?? {})
      .filter(([name]) => !this.flow.unmappedCategories().includes(name))
      .sort(([a], [b]) => a.localeCompare(b)),
  );

  /**
   * The typed text only fills in the dialog's name. The match is stored under the uploaded name,
   * because that is the key of category_map.
   */
  protected async CreateCategory(typed: string, uploaded: string): Promise<void> {
    const income = this.flow.answer()?.unmappedIncome.includes(uploaded);
    const answer = await this._dialog.Ask(CategoryEditOv, { name: typed, income });
    // Any result other than an array leaves the earlier match as it was.
    if (Array.isArray(answer)) this.flow.SetCategory(uploaded, answer);
  }
}
