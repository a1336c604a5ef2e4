import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import bell from '@phosphor-icons/core/regular/bell.svg';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { Icon } from '../../../shared/display/icon';
import { ToolTipComponent } from '../../../shared/display/tool-tip';
import { MoneyFormat } from '../../../shared/pipes/money-format';
import { DateToText } from '../../../shared/util/dates';

/** A recurring payment. It links to the payments that were already made. */
@Component({
  selector: 'recurring-row',
  imports: [CategoryMark, Icon, MoneyFormat, RouterLink, ToolTipComponent],
  templateUrl: 'recurring-row.html',
  styleUrl: 'recurring-row.scss',
  host: { class: 'qf-row' },
})
export class RecurringRow {
  readonly rule = input.required<RuleRecord>();

  protected readonly bell = bell;
  private readonly _service = inject(TransactionsService);
  protected readonly category = computed(() => this._service.GetCategoryById(this.rule().userSubcategoryId));
  protected readonly income = computed(() => this.rule().subscriptionType === 'INCOME');
  /** The end date if no further payment is due. */
  protected readonly ends = computed(() => DateToText(this.rule().endDate, { shortM: true }));
  protected readonly detail = computed(() => {
    const { recurringData, subscriptionEffectiveAccountId } = this.rule();
    return [recurringData?.interval, this._service.GetAccountName(subscriptionEffectiveAccountId)]
      .filter(Boolean)
      .join(' · ');
  });
}
