import { Component, computed, inject } from '@angular/core';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { toggleItem } from '../../../../../shared/util/objects';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-category',
  imports: [OptionFrame],
  template: `
    <option-frame
      title="Spending Category"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <div class="chips">
        <button
          class="qf-chip"
          type="button"
          [class.on]="all_cat()"
          [attr.aria-pressed]="all_cat()"
          (click)="chosen.set([])"
        >
          All Categories
        </button>
        @for (category of categories(); track category.id) {
          <button
            class="qf-chip"
            type="button"
            [class.on]="chosen().includes(category.id)"
            [attr.aria-pressed]="chosen().includes(category.id)"
            (click)="SelectCategory(category.id)"
          >
            {{ category.name }}
          </button>
        }
      </div>
      <p class="qf-caption qf-muted">
        Transactions categorized as "Income" or "Transfer between my accounts" are excluded from this widget. Refunds
        are subtracted.
      </p>
    </option-frame>
  `,
  styles: `
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    .qf-chip:not(.on) {
      background: var(--qf-sunken);
    }
    p {
      margin: 0;
    }
  `,
})
export class WidgetOptionCategory extends OptionDialog {
  private readonly _money = inject(TransactionsService);

  protected readonly chosen = formValue(() => this.data().widgetService.widgetSettings().parentCategoryIds ?? []);
  protected readonly all_cat = computed(() => !this.chosen().length);
  protected readonly categories = computed(() =>
    this._money
      .GetCategoryData()
      .filter(
        (category) =>
          !category.income && !this._money.IsTransferCategory(category.userCategoryName, category.userCategoryId),
      )
      .map(({ userCategoryId: id, userCategoryName: name }) => ({ id, name })),
  );

  constructor() {
    super();
    void this._money.LoadCategories();
  }

  protected SelectCategory(id: number): void {
    this.chosen.update((ids) => toggleItem(ids, id));
  }

  protected async Save(): Promise<void> {
    await this._Store({ parentCategoryIds: this.chosen() });
  }
}
