/*
 * Three dialogs let the member choose a category, labels or a priority for several transactions at
 * once. Each keeps the choice in a signal of its own and changes no transaction itself: Apply
 * hands the choice to `closeDialog`, while Cancel calls it without an argument. The Apply button
 * exists only while there is something to apply. Only the category dialog can start with a value,
 * which it reads from `data()`.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { Priority } from '../../../../contract/transactions.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import type { CategoryPair } from '../../../shared/money/queries';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { DropDownCategory } from '../../../shared/categories/picker/dropdown-category';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { LabelField } from '../../../shared/transactions/editing/label-field';

/**
 * The category popup closes with one of two results. "apply" carries the id of an existing
 * category, the second element of its pair. "create" carries only a name, and the popup leaves
 * creating the category to whoever receives the result.
 */
export type CategoryChoice = { type: 'apply'; id: number } | { type: 'create'; name: string };

/** Picks a category for all selected transactions. */
@Component({
  selector: 'category-select-popup',
  imports: [DropDownCategory],
  template: `
    <div class="qf-dialog">
      <h2 id="bulk-category">Set Category</h2>
      <ng-dropdown-category
        labelledby="bulk-category"
        [items]="items()"
        [value]="value()?.[1]"
        [value_ui]="value()?.[0] ?? ''"
        (valueChange)="chosen.set($event)"
        (createCategory)="closeDialog?.({ type: 'create', name: $event })"
      />
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        @if (value(); as pair) {
          <button class="qf-button" type="button" (click)="closeDialog?.({ type: 'apply', id: pair[1] })">Apply</button>
        }
      </div>
    </div>
  `,
  styles: `
    ng-dropdown-category {
      display: block;
      margin-top: 18px;
    }
  `,
})
export class CategorySelectPopup extends OverlayContent<{ selected?: CategoryPair }, CategoryChoice> {
  private readonly _service = inject(TransactionsService);
  /**
   * Undefined means that the picker hasn't emitted anything yet, which differs from null, an
   * emitted value without a category.
   */
  protected readonly chosen = signal<CategoryPair | null | undefined>(undefined);
  /**
   * Compares with undefined instead of using `??`, so that null doesn't bring back the preselected
   * category. With `selected` at ['Food', 7], the value is that pair until the picker emits. After
   * null it is null, and Apply disappears.
   */
  protected readonly value = computed(() => (this.chosen() === undefined ? this.data().selected : this.chosen()));
  protected readonly items = computed(() => this._service.GetCategories(true));
}

/** Picks labels to add to all selected transactions. */
@Component({
  selector: 'labels-select-popup',
  imports: [LabelField],
  template: `
    <div class="qf-dialog">
      <h2 id="add-labels">Add Labels</h2>
      <label-field labelledby="add-labels" [labels]="labels()" (labelsChange)="labels.set($event)" />
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        @if (labels().length) {
          <button class="qf-button" type="button" (click)="closeDialog?.(labels())">Apply</button>
        }
      </div>
    </div>
  `,
  styles: `
    label-field {
      display: block;
      margin-top: 18px;
    }
  `,
})
export class LabelsSelectPopup extends OverlayContent<unknown, string[]> {
  /**
   * Starts empty. Apply appears with the first label and goes away with the last one, so an empty
   * list is never a result.
   */
  protected readonly labels = signal<string[]>([]);
}

@Component({
  selector: 'priority-select-popup',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Set Priority:</h2>
      <radio-group headed stacked question="Priority" [answers]="priorities" [(value)]="priority" />
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        @if (priority(); as chosen) {
          <button class="qf-button" type="button" (click)="closeDialog?.(chosen)">Apply</button>
        }
      </div>
    </div>
  `,
  styles: `
    radio-group {
      margin-top: 12px;
    }
  `,
})
export class PrioritySelectPopup extends OverlayContent<unknown, Priority> {
  /**
   * Pairs of a value and its text. `as const` keeps the values as literal types instead of plain
   * strings, so that they fit Priority.
   */
  protected readonly priorities = [
    ['MUST_HAVE', 'Must-have'],
    ['NICE_TO_HAVE', 'Nice-to-have'],
  ] as const;
  /**
   * Null until an answer is picked, so the popup opens without Apply whatever priorities the
   * transactions have.
   */
  protected readonly priority = signal<Priority | null>(null);
}
