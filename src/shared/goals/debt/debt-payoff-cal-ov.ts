import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { DebtPayoff } from '../../../../contract/debt-payoff.ts';
import type { TradelineUserData } from '../../../../contract/report.ts';
import { API, HttpFailure } from '../../api/api';
import { change } from '../../change/change';
import { accepted } from '../../data/data-module';
import { SaveTradelineInput } from '../../data/report-data';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { NumberField } from '../../forms/number/number-field';
import { Checkbox } from '../../forms/toggles/checkbox';
import { OverlayContent } from '../../overlay/overlay-content';
import { isSame } from '../../util/diff';
import { cents, formatMoney } from '../../util/money';
import { numberToCurrency } from '../../util/numbers';
import { type Debt, DebtStatusService } from './debt-cache-service';
import { endPeriod, monthOf, rateFacts, rateInput, rateProblems } from '../../credit/rate-rules';
import { buildAccountExcludeList, progressOf } from './debt-rules';
import { excludeReason, isCard, isRevolving, reasons } from '../../../../contract/account.ts';
import { DebtRateFields } from '../../credit/rate-fields';
import { Busy } from '../../directives/busy';
import { limitText, nameOf, reportedPayment } from '../../money/account';

export type DebtPayoffCalData = Debt & { payoff?: DebtPayoff };

interface Problems {
  reason?: string;
  amount?: string;
  months?: string;
  rate?: string;
  period?: string;
}

/** Asks what the payoff plan must know about a debt. Returns true once the plan is calculated again. */
@Component({
  selector: 'debt-payoff-cal-ov',
  imports: [Busy, Checkbox, DebtRateFields, DropDown, FieldMessage, NumberField],
  templateUrl: 'debt-payoff-cal-ov.html',
  styleUrl: 'debt-payoff-cal-ov.scss',
})
export class DebtPayoffCalOv extends OverlayContent<DebtPayoffCalData, boolean> {
  private readonly _status = inject(DebtStatusService);

  protected readonly trade = computed(() => this.data().record);
  private readonly _user_data = computed(() => this.trade().tradeLineUserData);
  protected readonly name = computed(() => nameOf(this.trade()));
  protected readonly limit = computed(() => limitText(this.trade()));
  protected readonly reported_payment = computed(() => reportedPayment(this.trade()));
  protected readonly has_limit = computed(() => isRevolving(this.trade()));
  protected readonly is_collection = computed(() => this.trade().Key === 'collections');
  protected readonly progress = computed(() => progressOf(this.trade(), this.data().standing.balance).progressinfo);
  protected readonly may_owe_less = computed(
    () => (this.data().payoff?.negotiateAmount ?? 0) < this.data().standing.balance,
  );
  protected readonly negotiateAmount = computed(() => numberToCurrency(this.data().payoff?.negotiateAmount ?? 0));
  private readonly _reason = computed(() => excludeReason(this.trade()));
  protected readonly accountExcludeList = computed(() =>
    buildAccountExcludeList(this.trade().Key, this.data().standing.balance, this._reason()),
  );

  protected readonly included = linkedSignal(() => this.data().standing.role !== 'excluded');
  protected readonly reason = linkedSignal(() => this._reason());
  protected readonly skip_note = linkedSignal(() => this._user_data().skipForDebtPayoffNote ?? '');
  protected readonly rate = linkedSignal(() => rateInput(this._user_data()));
  protected readonly monthly = linkedSignal(() => this._user_data().monthlyPayment ?? null);
  protected readonly amount = linkedSignal(() => this._user_data().negotiatedAmount ?? null);
  protected readonly months = linkedSignal(() => this._user_data().negotiatedMonths ?? null);

  /** When a collection is paid off on new terms. Of saved ones, some payments may have been made. */
  protected readonly paid_off = computed(() => {
    const months = this.months();
    return months && months !== this._user_data().negotiatedMonths ? `(paid off ${monthOf(endPeriod(months))})` : '';
  });

  /** For members who don't know the rate: asks for the monthly payment instead. */
  protected readonly show_monthly = signal(false);
  protected readonly monthlyPayment = signal<number | null>(null);
  protected readonly minError = signal('');
  protected readonly monthly_saving = signal(false);
  protected readonly display_monthly_results = signal('');

  private readonly _checked = signal(false);
  protected readonly problems = computed((): Problems => (this._checked() ? this._Problems() : {}));
  protected readonly saving = change({
    send: async (facts: Omit<TradelineUserData, 'tradeLineLogicalId'>, once): Promise<void> => {
      await SaveTradelineInput([{ tradeLineLogicalId: this.trade().tradeLineLogicalId, ...facts }], once);
      // It is saved, even if the plan can't be loaded again.
      await this._status.Load().catch(() => undefined);
    },
    says: () => [`what you told us about ${this.name()}`, 'was saved'],
  });

  protected async TradeMonthlySave(): Promise<void> {
    const payment = this.monthlyPayment();
    if (this.monthly_saving()) return;
    if (!payment) {
      this.minError.set('Please enter a valid payment');
      return;
    }
    this.monthly_saving.set(true);
    try {
      const data = { action: 'get_intr_rate', id: this.trade().tradeLineLogicalId, payment } as const;
      const answer = accepted(await API.fetch({ data, events: false }));
      if ('invalid' in answer) {
        this.minError.set(answer.message);
        return;
      }
      this.rate.update((before) => ({ ...before, interestRate: answer.interest }));
      const paid = formatMoney(cents(payment));
      this.display_monthly_results.set(
        `Based on a minimum payment of ${paid} we estimate your interest rate to be ${answer.interest}%.`,
      );
      this.show_monthly.set(false);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.minError.set(failure.message);
    } finally {
      this.monthly_saving.set(false);
    }
  }

  protected async TradeSave(): Promise<void> {
    this._checked.set(true);
    if (Object.keys(this.problems()).length) return;
    if (await this.saving.run(this._Facts())) this.closeDialog?.(true);
  }

  /** The terms of a collection must be complete or empty. Without a rate, the plan uses its own estimate. */
  private _Problems(): Problems {
    if (!this.included()) return this.reason() ? {} : { reason: 'Please choose a reason.' };
    if (this.is_collection()) {
      const [amount, months] = [this.amount(), this.months()];
      if (Boolean(amount) === Boolean(months)) return {};
      return amount ? { months: 'Please enter the number of payments.' } : { amount: 'Please enter the amount.' };
    }
    return this.rate().promotionalRate ? rateProblems(this.rate()) : {};
  }

  private _Facts(): Omit<TradelineUserData, 'tradeLineLogicalId'> {
    if (!this.included())
      return {
        skipForDebtPayoff: true,
        reasonWhySkipped: this.reason(),
        skipForDebtPayoffNote: this.skip_note().trim(),
        ...(isCard(this.trade().Key) && { payInFull: this.reason() === reasons[0] }),
      };
    const back = this.data().standing.role === 'excluded' && {
      skipForDebtPayoff: false,
      ...(this._user_data().payInFull && { payInFull: false }),
    };
    if (this.is_collection()) return { ...back, negotiatedAmount: this.amount(), negotiatedMonths: this.months() };
    const [before, rate, monthlyPayment] = [this._user_data(), this.rate(), this.monthly()];
    return {
      ...back,
      ...(!isSame(rate, rateInput(before)) && rateFacts(rate)),
      ...(monthlyPayment !== (before.monthlyPayment ?? null) && { monthlyPayment }),
    };
  }
}
