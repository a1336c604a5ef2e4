/*
 * Lets a member say whether one debt belongs in the payoff plan and, depending on the kind of
 * debt, why it is left out, what its rate is, or which terms were agreed with a collector. The
 * form lives in a draft that starts from the saved user data, is checked on its current values and
 * is turned into a small set of changed facts by `_Facts` when it is sent. After saving, the debt
 * status is loaded again and the dialog closes with true. A side path asks the API to estimate the
 * rate from a monthly payment; it only patches the draft, so the estimate is stored when the
 * member saves the whole form.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { DebtPayoff } from '../../../../contract/debt-payoff.ts';
import type { TradelineUserData } from '../../../../contract/report.ts';
import { API, HttpFailure } from '../../api/api';
import { draft } from '../../change/draft';
import { accepted } from '../../data/data-module';
import { SaveTradelineInput } from '../../data/report-data';
import { pageParts } from '../../forms/page-parts';
import { OverlayContent } from '../../overlay/overlay-content';
import { isSame } from '../../util/diff';
import { cents, formatMoney } from '../../util/money';
import { numberToCurrency } from '../../util/numbers';
import { type Debt, DebtStatusService } from './debt-cache-service';
import { endPeriod, monthOf, rateFacts, type RateInput, rateInput, rateProblems } from '../../credit/rate-rules';
import { buildAccountExcludeList, progressOf } from './debt-rules';
import { excludeReason, isCard, isRevolving, reasons } from '../../../../contract/account.ts';
import { DebtRateFields } from '../../credit/rate-fields';
import { limitText, nameOf, reportedPayment } from '../../money/account';

export type DebtPayoffCalData = Debt & { payoff?: DebtPayoff };

interface Input {
  included: boolean;
  reason: string;
  skip_note: string;
  rate: RateInput;
  monthly: number | null;
  amount: number | null;
  months: number | null;
}

/** Asks what the payoff plan must know about a debt. Returns true once the plan is calculated again. */
@Component({
  selector: 'debt-payoff-cal-ov',
  imports: [DebtRateFields, pageParts],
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
  /**
   * A debt without a payoff counts as 0 here, so this is true for it as long as the balance is
   * above 0. With a balance of 500, an amount of 300 gives true and an amount of 500 gives false.
   */
  protected readonly may_owe_less = computed(
    () => (this.data().payoff?.negotiateAmount ?? 0) < this.data().standing.balance,
  );
  protected readonly negotiateAmount = computed(() => numberToCurrency(this.data().payoff?.negotiateAmount ?? 0));
  private readonly _reason = computed(() => excludeReason(this.trade()));
  /**
   * The stored reason is passed along so that it stays selectable even if it no longer fits the
   * account.
   */
  protected readonly accountExcludeList = computed(() =>
    buildAccountExcludeList(this.trade().Key, this.data().standing.balance, this._reason()),
  );

  protected readonly input = draft({
    // Whether the debt is included comes from its role in the standing, not from the saved skip
    // flag. Missing values become null or empty text, so an untouched field compares as equal in
    // `_Facts`.
    start: (): Input => {
      const user_data = this._user_data();
      return {
        included: this.data().standing.role !== 'excluded',
        reason: this._reason(),
        skip_note: user_data.skipForDebtPayoffNote ?? '',
        rate: rateInput(user_data),
        monthly: user_data.monthlyPayment ?? null,
        amount: user_data.negotiatedAmount ?? null,
        months: user_data.negotiatedMonths ?? null,
      };
    },
    /** The terms of a collection must be complete or empty. Without a rate, the plan uses its own estimate. */
    check: ({ included, reason, rate, amount, months }): Partial<Record<keyof Input, string>> => {
      // A debt that is left out needs nothing but a reason, so rate and terms aren't looked at.
      if (!included) return { reason: reason ? '' : 'Please choose a reason.' };
      // The rate has one message slot, so only the first problem is shown.
      if (!this.is_collection()) return { rate: Object.values(this.rateProblems(rate))[0] };
      // With 12 months and no amount, the message goes to the amount. If both are empty, neither
      // gets one; 0 counts as empty too.
      return {
        amount: months && !amount ? 'Please enter the amount.' : '',
        months: amount && !months ? 'Please enter the number of payments.' : '',
      };
    },
    send: async (input, once): Promise<void> => {
      const { tradeLineLogicalId } = this.trade();
      await SaveTradelineInput([{ tradeLineLogicalId, ...this._Facts(input) }], once);
      // It is saved, even if the plan can't be loaded again.
      await this._status.Load().catch(() => undefined);
    },
    says: () => [`what you told us about ${this.name()}`, 'was saved'],
  });
  /**
   * Only an intro rate is checked. Otherwise there are no problems, and `check` finds no first
   * message.
   */
  protected readonly rateProblems = (rate: RateInput): ReturnType<typeof rateProblems> =>
    rate.promotionalRate ? rateProblems(rate) : {};

  /** When a collection is paid off on new terms. Of saved ones, some payments may have been made. */
  protected readonly paid_off = computed(() => {
    // With 12 months saved, typing 24 shows a date, while 12 or an empty field shows nothing.
    const { months } = this.input();
    return months && months !== this._user_data().negotiatedMonths ? `(paid off ${monthOf(endPeriod(months))})` : '';
  });

  /** For members who don't know the rate: asks for the monthly payment instead. */
  protected readonly show_monthly = signal(false);
  protected readonly monthlyPayment = signal<number | null>(null);
  protected readonly minError = signal('');
  protected readonly monthly_saving = signal(false);
  protected readonly display_monthly_results = signal('');

  protected async TradeMonthlySave(): Promise<void> {
    const payment = this.monthlyPayment();
    // A second click while the request is running does nothing.
    if (this.monthly_saving()) return;
    if (!payment) {
      this.minError.set('Please enter a valid payment');
      return;
    }
    this.monthly_saving.set(true);
    try {
      const data = { action: 'get_intr_rate', id: this.trade().tradeLineLogicalId, payment } as const;
      const answer = accepted(await API.fetch({ data, events: false }));
      // A refused payment arrives as an answer, not as an exception, so it needs its own branch
      // besides the catch below.
      if ('invalid' in answer) {
        this.minError.set(answer.message);
        return;
      }
      // The draft is read again after the wait, and the rest of the rate is copied, so that other
      // rate fields typed in the meantime aren't lost.
      this.input.patch({ rate: { ...this.input().rate, interestRate: answer.interest } });
      const paid = formatMoney(cents(payment));
      this.display_monthly_results.set(
        `Based on a minimum payment of ${paid} we estimate your interest rate to be ${answer.interest}%.`,
      );
      this.show_monthly.set(false);
    } catch (failure) {
      // Only HTTP failures become a message in the form; anything else is passed on to the caller.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.minError.set(failure.message);
    } finally {
      // This also runs after the early return and after a rethrow. Without it, the guard at the
      // top would block each further try.
      this.monthly_saving.set(false);
    }
  }

  protected async TradeSave(): Promise<void> {
    // The dialog stays open unless sending succeeds.
    if (await this.input.send()) this.closeDialog?.(true);
  }

  /**
   * Builds just the fields to store, in one of three shapes: left out, collection, or other debt.
   */
  private _Facts(input: Input): Omit<TradelineUserData, 'tradeLineLogicalId'> {
    const { reason, rate, monthly: monthlyPayment } = input;
    // Edits to rate or terms are dropped for a debt that is left out. For cards, `payInFull` is
    // written either way, so changing from the first reason to another one resets it.
    if (!input.included)
      return {
        skipForDebtPayoff: true,
        reasonWhySkipped: reason,
        skipForDebtPayoffNote: input.skip_note.trim(),
        ...(isCard(this.trade().Key) && { payInFull: reason === reasons[0] }),
      };
    // This is false unless the debt was left out before, and spreading false adds no fields.
    const back = this.data().standing.role === 'excluded' && {
      skipForDebtPayoff: false,
      ...(this._user_data().payInFull && { payInFull: false }),
    };
    if (this.is_collection()) return { ...back, negotiatedAmount: input.amount, negotiatedMonths: input.months };
    // Only what differs from the starting values is sent. A monthly payment that stays at 35 is
    // omitted; one that is cleared is sent as null.
    const before = this.input.before();
    return {
      ...back,
      ...(!isSame(rate, before.rate) && rateFacts(rate)),
      ...(monthlyPayment !== before.monthly && { monthlyPayment }),
    };
  }
}
