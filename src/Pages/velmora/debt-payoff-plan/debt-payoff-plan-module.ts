/*
 * Guards and renders the page with a member's debts, payoff plan and payment calculator. The guard
 * loads the debt status first, so the page can read everything from the shared DebtCacheService.
 * Rows, chart and totals are signals derived from that cache and follow it when a calculation or
 * new answers change it. Local state is limited to the chosen tab and period, the payment draft
 * and two display flags. The code of the dialogs is imported only when one is opened.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import warning from '@phosphor-icons/core/regular/warning-circle.svg';
import type { DebtRole } from '../../../../contract/debt-payoff.ts';
import { draft } from '../../../shared/change/draft';
import { settings } from '../../../shared/core/settings';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { ZenScroll } from '../../../shared/directives/zen-scroll';
import { Chart } from '../../../shared/display/chart/chart';
import { pageParts } from '../../../shared/forms/page-parts';
import { DebtCacheService, DebtStatusService } from '../../../shared/goals/debt/debt-cache-service';
import { debtCategories, monthsText, pointsOf, timeOptions } from '../../../shared/goals/debt/debt-rules';
import { allDebts, balanceOf } from '../../../shared/money/account';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isEvilGroup, mayEdit } from '../../../shared/session/user-session';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatTotal } from '../../../shared/util/money';
import { counted } from '../../../shared/util/numbers';
import { afterPaint } from '../../../shared/util/when-quiet';
import { DebtRow } from './debt-row';

export class DebtPayoffPlanGuard extends RouteGuard<object> {
  override readonly access = 'full';
  private readonly _cache = inject(DebtCacheService);
  private readonly _status = inject(DebtStatusService);

  async onEnter(): Promise<object> {
    if (isEvilGroup()) redirectTo('dashboard');
    await this._status.Load();
    // This has to follow Load, which provides the status. If nothing is known even then, the
    // member counts as not eligible.
    if (!this._cache.known()?.status.eligible) redirectTo('dashboard');
    return {};
  }
}

/** Loads the page's data while another page is open. It needs an injection context. */
export const prepare = (): Promise<void> => inject(DebtStatusService).Load();

/** The page praises members whose debt has gone down by more than this, in cents. */
const praised = 20_000;

/**
 * The argument is put into the middle of a sentence and has to bring its own verb: 'savings are'
 * gives “As a result, savings are calculated by …”. The result contains line break tags, so it is
 * markup and not plain text.
 */
const comparedWithMinimums = (result: string): string =>
  `Quillfin recommends keeping the same total debt payment until you are debt-free as well as allocating as much as possible to your most expensive debt. As a result, ${result} calculated by comparing Quillfin's recommended approach to the approach most people take, where they only pay the minimum amount required on each loan each month and reduce their overall monthly debt payments as their balances decline.<br/><br/>For example, if you have 2 loans with monthly payments of $100 each and you pay one off, Quillfin's approach is to pay the whole $200 per month toward the remaining one until debt-free.`;

/** The member's debts, and when they will be paid off. */
@Component({
  selector: 'debt-payoff-plan',
  imports: [Chart, DebtRow, pageParts, TouchGestures, ZenScroll],
  templateUrl: 'debt-payoff-plan-page.html',
  styleUrl: 'debt-payoff-plan-page.scss',
})
export class DebtPayoffPlan extends VelmoraPage<object> {
  private readonly _cache = inject(DebtCacheService);
  private readonly _status = inject(DebtStatusService);
  private readonly _dialog = dialogHost();
  protected readonly pencil = pencil;
  protected readonly warning = warning;
  protected readonly monthsText = monthsText;
  protected readonly counted = counted;
  protected readonly may_edit = mayEdit();
  protected readonly disputes = settings.disputes;
  protected readonly tips = {
    payamount:
      "You should always try to pay more than the minimum. The more you pay every month, the faster you'll be debt free.",
    savings: comparedWithMinimums('savings are'),
    debt: `${comparedWithMinimums('the amount of time you can save paying off your debt is')} This will save you time and money.`,
  };

  /**
   * This flag and the next three compare the same userType, so at most one of them is true. For
   * other types all four are false.
   */
  protected readonly newUser = computed(() => this._cache.userType() === 'New');
  protected readonly missingInfo = computed(() => this._cache.userType() === 'MissingInfo');
  protected readonly debtFreeUser = computed(() => this._cache.userType() === 'DebtFree');
  protected readonly user_delinq = computed(() => this._cache.userType() === 'PastDue');

  /**
   * As long as something is past due, only those debts are listed here and the regular plan is
   * left out.
   */
  protected readonly payoffTrades = computed(() =>
    this.user_delinq() ? this._cache.Rows('pastDue') : this._cache.Rows('plan', 'collection', 'deferred'),
  );
  protected readonly lowBalTrades = computed(() => this._cache.Rows('low'));
  protected readonly excludedTrades = computed(() => this._cache.Rows('excluded'));

  /** How the score would change if the member paid what is past due; null without an estimate. */
  protected readonly scoregr = computed(() => {
    // A missing score, a score of 0 or an unchanged one gives null. Scores of 640 and 655 are
    // returned as a pair, 640 and 640 are not.
    const { currentScore, newScore } = this._cache.pastDueScore() ?? {};
    return currentScore && newScore && newScore !== currentScore ? { currentScore, newScore } : null;
  });

  /** The total is painted first. Everything below it follows. */
  protected readonly painted = signal(false);

  /**
   * The flag changes once, after the first paint, and never goes back to false.
   */
  constructor() {
    super();
    void afterPaint().then(() => this.painted.set(true));
  }

  // The debts and their history

  protected readonly dropdownOptions = computed(() => {
    // With two kinds or fewer the list stays empty. Three keys give three options, and a key
    // without an entry in debtCategories serves as its own label.
    const categories = Object.keys(this._cache.graph());
    return categories.length > 2 ? categories.map((key) => ({ key, label: debtCategories[key] ?? key })) : [];
  });
  /** The selected kind of debt. The choice stays as long as there are debts of that kind. */
  protected readonly activeTab = linkedSignal<string[], string>({
    // On the first run there is no value before, so TOTAL is selected. It is also the fallback
    // when the selected kind disappears from the graph.
    source: () => Object.keys(this._cache.graph()),
    computation: (keys, before) => (before && keys.includes(before.value) ? before.value : 'TOTAL'),
  });
  protected readonly title = computed(() => {
    const category = this.activeTab();
    return category === 'TOTAL' ? 'Total Debt' : (debtCategories[category] ?? category);
  });
  /**
   * Debt-free members and those with past due debts get no periods, which makes activeTime 0 for
   * them.
   */
  protected readonly timeOptions = computed(() =>
    this.debtFreeUser() || this.user_delinq() ? [] : timeOptions(this._cache.graph()),
  );
  /** The selected period: half a year or everything that is known. */
  protected readonly activeTime = linkedSignal<number[], number>({
    // The earlier choice is tried first, then 6 months, and the first one on offer wins. If 24 was
    // selected and [6, 24] is offered, 24 stays; if only [6] is offered, it becomes 6. An empty
    // offer gives 0.
    source: () => this.timeOptions().map(({ value }) => value),
    // Without periods to choose from, the value before wasn't a choice.
    computation: (offered, before) =>
      [before?.source.length ? before.value : 6, 6].find((months) => offered.includes(months)) ?? 0,
  });
  protected readonly points = computed(() => pointsOf(this._cache.graph(), this.activeTab(), this.activeTime()));
  /**
   * In cents. The last point of the chart is the current amount, so the total follows the selected
   * tab. Without points, the balances in the cache are added up instead.
   */
  protected readonly totalDebt = computed(() => cents(this.points().at(-1)?.value ?? 0) || this._owed());
  /**
   * Negative when the debt has gone down. A drop from $5,000 to $4,750 is -25,000 cents, enough
   * for praise; a drop of exactly $200 is not, because the comparison is strict.
   */
  protected readonly debtDiff = computed(() => this.totalDebt() - cents(this.points()[0]?.value ?? 0));
  protected readonly debtDiffGood = computed(() => this.debtDiff() < -praised);
  protected readonly debtDiffDate = computed(
    () => `since ${DateToText(this.points()[0]?.date, { shortM: true, noCurrentYear: true })}`,
  );
  protected readonly total = formatTotal;
  /**
   * Takes dollars and converts them, whereas total above expects cents. Mixing them up makes an
   * amount wrong by a factor of 100.
   */
  protected readonly amount = (dollars: number): string => formatTotal(cents(dollars));
  /** The current total, for members without a history. */
  private readonly _owed = computed(() => this._Sum((role) => role !== 'excluded'));
  /**
   * The exact counterpart of _owed: a debt counts in one of the two sums and never in both.
   */
  protected readonly left_out = computed(() => this._Sum((role) => role === 'excluded'));
  /** The payoff plan only knows the debts in the credit report. */
  protected readonly unreported = computed(() =>
    allDebts(this._cache.known()?.report ?? null)
      .filter(({ tradeLineLogicalId }) => !tradeLineLogicalId)
      .reduce((sum, debt) => sum + balanceOf(debt), 0),
  );

  // The calculator

  protected readonly calculator = this._cache.values;
  /**
   * Members with missing information still see the calculator if the cache has one; the three
   * types excluded here don't.
   */
  protected readonly show_calculator = computed(
    () => this._cache.has_calculator() && !this.newUser() && !this.user_delinq() && !this.debtFreeUser(),
  );
  /**
   * An empty amount passes the check and is sent as 0. With a minimum of 412.30, an entry of 412
   * is too low and the message asks for 413. Rounding up makes sure that the amount in the message
   * is accepted itself. Without calculator data the minimum is 0.
   */
  protected readonly payment = draft({
    start: () => ({ payamount: this.calculator()?.payamount ?? null }),
    check: ({ payamount }) => {
      const least = this.calculator()?.min ?? 0;
      const is_too_low = payamount !== null && payamount < least;
      return { payamount: is_too_low ? `Your debts need at least ${this.amount(Math.ceil(least))} a month.` : '' };
    },
    // 0 stands for the last amount that was high enough or, if there is none, the minimum.
    send: ({ payamount }, once) => this._status.Calculate(payamount ?? 0, once),
    says: () => ['the plan', 'was recalculated'],
  });
  /**
   * True for a tenth of a second after the questions have been answered, as a signal to scroll to
   * the calculator.
   */
  protected readonly to_calculator = signal(false);

  /**
   * The draft is reset only if sending succeeded and it doesn't count as changed afterwards. After
   * a failure the member's entry stays.
   */
  protected async DebtCalculate(): Promise<void> {
    if ((await this.payment.send()) && !this.payment.changed()) this.payment.reset();
  }

  /** In cents. */
  private _Sum(counts: (role: DebtRole) => boolean): number {
    // Balances are converted one by one before they are added, so the sum is built from cents and
    // not from fractions of dollars.
    const debts = this._cache.debts().filter(({ standing }) => counts(standing.role));
    return debts.reduce((sum, { standing }) => sum + cents(standing.balance), 0);
  }

  /** Asks for the data that the plan is missing. The page updates by itself. */
  protected async NewUserStart(): Promise<void> {
    const { DebtQuestions } = await import('./debt-questions');
    const data = { debts: this._cache.debts() };
    // The dialog answers true only after the answers were saved and the page's data was requested
    // again. Closing it earlier ends here, without scrolling.
    const is_new = await this._dialog.Ask(DebtQuestions, data, { classes: 'debt-questions-modal' });
    if (!is_new) return;
    this.to_calculator.set(true);
    // Reset, so that it can trigger scrolling again the next time.
    setTimeout(() => this.to_calculator.set(false), 100);
  }

  protected async OpenOverlay(id: string): Promise<void> {
    // An id that the cache doesn't contain opens nothing.
    const debt = this._cache.debts().find(({ standing }) => standing.logicalId === id);
    if (!debt) return;
    // Stays undefined if the plan has no account with this id. The dialog opens all the same and
    // has to cope with that.
    const payoff = this._cache.known()?.plan.accounts.find(({ logicalId }) => logicalId === id);
    const { DebtPayoffCalOv } = await import('../../../shared/goals/debt/debt-payoff-cal-ov');
    await this._dialog.Ask(DebtPayoffCalOv, { ...debt, payoff }, { classes: 'debt-payoff-modal' });
  }
}

export const RoutePageModule = pageRoutes(DebtPayoffPlan, DebtPayoffPlanGuard);
