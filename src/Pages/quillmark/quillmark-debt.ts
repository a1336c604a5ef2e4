/*
 * Compares the member's monthly expenses and debts with the income, and asks for missing data
 * first. The guard derives needExpenses and needIncome from the wallet, and the page computes its
 * step from them and from a local flag for the screen in between. With both missing, the steps run
 * expenses, transition, income, results. A second page changes the expenses alone; it shares the
 * guard, which tells the two apart by the length of the address.
 */
import { Component, computed, inject, signal } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { BureauReport } from '../../../contract/report.ts';
import { GetData } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { Shares } from '../../shared/display/shares';
import { pageParts } from '../../shared/forms/page-parts';
import { hasDebtPlan } from '../../shared/goals/debt/debt-plan';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { addDollars, formatTotal } from '../../shared/util/money';
import { mayEdit } from '../../shared/session/user-session';
import { AnswerForm } from './answer-form';
import { ComponentScore } from './component-score';
import { componentsOf } from './components';
import { debtsOf } from './debts';
import { QMDebtMonthly } from './monthly-expenses';
import { ScoreGuard } from './qm-guard';
import { newIncomeEditor } from './source-editors';
import { known, monthOf, needsExpenses, needsIncome, type SourceData } from './sources';
import { StepPanel } from './step-panel';
import { TipList } from './tip-list';
import { tipsFor } from './tips';
import { withoutBars } from './without-bars';

/**
 * Compared with the address of each tip below, so it has to match the address that the tips use.
 */
const plan = '/debt-payoff-plan';

interface DebtData extends SourceData {
  report: BureauReport;
  needIncome: boolean;
  needExpenses: boolean;
}

class QMDebtGuard extends ScoreGuard<DebtData> {
  async onEnter({ segments }: Address): Promise<DebtData> {
    const [data, report] = await Promise.all([GetData(), TuReportFetch()]);
    // 'quillmark/spending' has two segments and 'quillmark/spending/expenses' has three, so the
    // test below sends members away from the expenses page but doesn't redirect the first page to
    // itself.
    const needIncome = needsIncome(data.wallet);
    // Without an income, members have to start at the first step.
    if (needIncome && segments.length > 2) redirectTo('quillmark/spending');
    // SourceData requires loans and a glossary. This guard doesn't load them, so the income editor
    // built from this data gets no loans and no explanations.
    return { ...data, report, loans: [], glossary: {}, needIncome, needExpenses: needsExpenses(data.wallet) };
  }
}

/** How expenses and debts compare to the member's income. Missing data is asked for first. */
@Component({
  selector: 'quillmark-debt',
  imports: [AnswerForm, ComponentScore, pageParts, QMDebtMonthly, Shares, StepPanel, TipList],
  templateUrl: 'quillmark-debt.html',
  styleUrl: 'source-rows.scss',
})
export class QMDebt extends VelmoraPage<DebtData> {
  protected readonly next = next;
  /** Guests see the results even if the owner hasn't entered everything. */
  protected readonly known = known;
  protected readonly total = formatTotal;

  /** A screen between the two questions, and before the results. */
  protected readonly transition_step = signal(false);
  /**
   * The order of the checks matters. Guests get the results whatever is missing, and the
   * transition comes before the missing data, because otherwise the income question would replace
   * that screen at once.
   */
  protected readonly step = computed(() => {
    const { needExpenses, needIncome } = this.data();
    if (!mayEdit()) return 'results';
    if (this.transition_step()) return 'transition';
    if (needExpenses) return 'expenses';
    return needIncome ? 'income' : 'results';
  });
  protected readonly title = computed(
    () =>
      ({ expenses: 'Monthly Expenses', income: 'Income', transition: 'Spending', results: 'Spending' })[this.step()],
  );
  /**
   * Read after the expenses have been saved, so a missing income is the one thing that can still
   * stand between the member and the results.
   */
  protected readonly endContext = computed(() =>
    this.data().needIncome
      ? { title: "Your expenses have been added. Let's add your income information.", next: 'Income' }
      : { title: "Your expenses have been added. Let's see your results!", next: 'See Results' },
  );
  protected readonly income_editor = computed(() => newIncomeEditor(this.data()));

  protected readonly component = computed(() => componentsOf(this.data().wallet).spending);
  protected readonly month = computed(() => {
    const { income, expenses } = monthOf(this.data().wallet);
    // Null means that an amount is unknown, so the rest is unknown too and not 0. An income of
    // 5000 with expenses of 3200 leaves 1800, and higher expenses than income give a negative
    // rest.
    return { income, expenses, left: income === null || expenses === null ? null : addDollars(income, -expenses) };
  });
  protected readonly groups = computed(() => debtsOf(this.data().report));
  /**
   * The tip that leads to the debt plan stays only while has_plan() is true; the others pass
   * unchanged.
   */
  protected readonly tips = computed(() =>
    tipsFor('spending', this.data().wallet).filter(({ address }) => address !== plan || this.has_plan()),
  );
  protected readonly debt_total = computed(() => this.groups().reduce((sum, { value }) => sum + value, 0));
  /**
   * The accounts of all groups in one list, the largest debt first. toSorted returns a new array,
   * so the list from flatMap isn't changed in place.
   */
  private readonly _debts = computed(() =>
    this.groups()
      .flatMap(({ accounts }) => accounts)
      .toSorted((a, b) => b.cents - a.cents),
  );
  protected readonly show_all_debt_accounts = signal(false);
  /**
   * The limit has to equal the one in debts below: with 5 accounts, 4 are listed and this is true;
   * with 4, all are listed and it is false.
   */
  protected readonly has_more_debt_accounts = computed(() => this._debts().length > 4);
  protected readonly debts = computed(() =>
    this.show_all_debt_accounts() ? this._debts() : this._debts().slice(0, 4),
  );
  /**
   * The function itself, not its result: tips calls it each time it is computed.
   */
  protected readonly has_plan = hasDebtPlan;

  constructor() {
    super();
    // Passed as a function, so the step can be read again when it changes. Fields such as step are
    // set up once super() has returned, so this call has to come after it.
    withoutBars(() => this.step() !== 'results');
  }

  protected ToggleDebtAccounts(): void {
    this.show_all_debt_accounts.update((all) => !all);
  }

  /**
   * Waits for DataRetry before it shows the transition. If that fails, the flag stays false and
   * the member remains at the current step.
   */
  protected async OnExpensesSave(): Promise<void> {
    await this.DataRetry();
    this.transition_step.set(true);
  }

  /**
   * Clears the flag, and step then falls through to the needs in the data. If needExpenses were
   * still true at this point, the member would land on the expenses question again.
   */
  protected Next(): void {
    this.transition_step.set(false);
  }
}

/** Changes the monthly expenses only. */
@Component({
  selector: 'quillmark-expenses',
  imports: [pageParts, QMDebtMonthly],
  template: `
    <page-head with_back title="Monthly Expenses" />
    <div class="qf-main narrow">
      <monthly-expenses [record]="data().wallet" (saved)="page.Back()" />
    </div>
  `,
})
export class QMDebtExpenses extends VelmoraPage<DebtData> {
  protected readonly page = inject(CurrentPage);
}

export const RoutePageModule = pageRoutes(QMDebt, QMDebtGuard);
/**
 * The route for the expenses picks this export by name, because the other page already uses
 * RoutePageModule.
 */
export const ExpensesPageModule = pageRoutes(QMDebtExpenses, QMDebtGuard);
