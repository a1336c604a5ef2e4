import { Component, computed, inject, input, output } from '@angular/core';
import bell from '@phosphor-icons/core/regular/bell.svg';
import { amountDue } from '../../../../contract/account-pages.ts';
import { shiftMonths } from '../../../../contract/days.ts';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { CurrentPage } from '../../../shared/page/current-page';
import { MoneyFormat } from '../../../shared/pipes/money-format';
import { mayEdit } from '../../../shared/session/user-session';
import type { CreateTransactionData } from '../../../shared/transactions/create/create-transaction-ov';
import { DateToText, today } from '../../../shared/util/dates';

/** A recurring payment. It links to the payments that were already made. */
@Component({
  selector: 'recurring-row',
  imports: [CategoryMark, MoneyFormat, pageParts],
  templateUrl: 'recurring-row.html',
  styleUrl: 'recurring-row.scss',
  host: { class: 'qf-row' },
})
export class RecurringRow {
  readonly rule = input.required<RuleRecord>();
  /** The member wants to enter the payment that is due. */
  readonly adding = output<CreateTransactionData>();

  protected readonly bell = bell;
  protected readonly may_edit = mayEdit();
  private readonly _service = inject(TransactionsService);
  private readonly _current = inject(CurrentPage);
  protected readonly category = computed(() => this._service.GetCategoryById(this.rule().userSubcategoryId));
  protected readonly income = computed(() => this.rule().subscriptionType === 'INCOME');
  protected readonly amount = computed(() => amountDue(this.rule()));
  /** Whether more than one payment may be missing. Members who were away for months needn't enter them all. */
  protected readonly several_missing = computed(
    () => (this.rule().subscriptionNextPaymentDate ?? '') < shiftMonths(today(), -1),
  );
  /** The end date if no further payment is due. */
  protected readonly ends = computed(() => DateToText(this.rule().endDate, { shortM: true }));
  protected readonly payment = change({
    send: (id: number, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/rules/:id',
        params: { id: String(id) },
        data: { subscriptionForcePaid: true },
        ...once,
      }),
    says: () => [this.rule().userDisplayMerchantName, 'was marked as paid'],
  });
  protected readonly detail = computed(() => {
    const { recurringData, subscriptionEffectiveAccountId } = this.rule();
    return [recurringData?.interval || 'No frequency', this._service.GetAccountName(subscriptionEffectiveAccountId)]
      .filter(Boolean)
      .join(' · ');
  });

  /** Asks for the payment that is due. If the bill were only marked as paid, the spending would lack it. */
  protected AddPayment(): void {
    const {
      userDisplayMerchantName: merchant,
      subscriptionNextPaymentDate: day,
      accountIdTo,
      lastEntered,
    } = this.rule();
    this.adding.emit({
      date: day ?? undefined,
      merchant,
      amount: this.amount() || undefined,
      category: this._service.GetCategoryById(lastEntered?.userSubcategoryId ?? 0) ?? undefined,
      accountId: lastEntered?.accountId,
      loanId: accountIdTo,
    });
  }

  protected async MarkAsPaid(): Promise<void> {
    if (await this.payment.run(this.rule().id)) await this._current.DataRetry();
  }
}
