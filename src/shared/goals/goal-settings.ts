import { highestScore } from '../../../contract/score.ts';
import { Component, computed, DestroyRef, inject, input, type OnInit, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import type { DebtGoalSettings, GoalRecord, SavingsGoalSettings, ScoreGoalSettings } from '../../../contract/goals.ts';
import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { API } from '../api/api';
import { change, type Once } from '../change/change';
import { TransactionsService } from '../money/transactions-service';
import { TuReportFetch } from '../data/report-data';
import { Busy } from '../directives/busy';
import { DayInput } from '../forms/day-input';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { formValue } from '../forms/form-value';
import { changedFields } from '../util/diff';
import { NumberField } from '../forms/number/number-field';
import { NumberInput } from '../forms/number/number-input';
import { QpField } from '../forms/qp/qp-field';
import { months, today } from '../util/dates';
import { formatTotal } from '../util/money';
import { DebtAccountDropDown, debtGroups } from './debt-account-drop-down';
import {
  canHoldGoal,
  emptyInput,
  errorsOf,
  type GoalInput,
  type GoalMode,
  type GoalState,
  inputOf,
  isSavings,
  targetDate,
} from './goal-rules';
import { HelpfulTools } from './helpful-tools';
import { allDebts, balanceOf, debtId, nameOf } from '../money/account';
import { focusInside } from '../page/focus-inside';

/** The form for a new or an existing goal. Its fields depend on the goal's reason. */
@Component({
  selector: 'goal-settings',
  imports: [
    Busy,
    DayInput,
    DebtAccountDropDown,
    DropDown,
    FieldMessage,
    HelpfulTools,
    MatButtonToggle,
    MatButtonToggleGroup,
    NumberField,
    NumberInput,
    QpField,
    RouterLink,
  ],
  templateUrl: 'goal-settings.html',
  styleUrl: 'goal-settings.scss',
})
export class GoalSettings implements OnInit {
  readonly reason = input.required<string>();
  readonly title = input('');
  readonly mode = input<GoalMode>('create');
  readonly goal = input<GoalRecord>();
  readonly existing_state = input<GoalState | undefined>(undefined, { alias: 'existing-state' });
  /** Emits the id if the goal was saved. */
  readonly onClose = output<{ id: number } | undefined>();
  readonly onOpenCreateAccount = output<{ state: GoalState }>();

  protected readonly highestScore = highestScore;
  protected readonly monthOptions = months;
  /** From this year on. If the goal's own year has passed, it is the first one. */
  protected readonly yearOptions = computed(() => {
    const year = new Date().getFullYear();
    const first = Math.min(year, Number(this.goal()?.goalDate?.slice(0, 4) ?? year));
    return Array.from({ length: year - first + 31 }, (_, i) => String(first + i));
  });

  private readonly _service = inject(TransactionsService);
  private readonly _destroy = inject(DestroyRef);
  private readonly _focus = focusInside();

  protected readonly input = formValue<GoalInput>(() => {
    const goal = this.goal();
    return goal ? inputOf(goal) : emptyInput;
  });
  protected readonly heading = computed(() =>
    this.reason() === 'pay-debt' && this.mode() === 'create' ? "Yay! Let's pay off some debt" : this.title(),
  );
  protected readonly is_savings = computed(() => isSavings(this.reason()));

  /** A new goal, or one whose account was deleted or is being changed. */
  protected readonly needs_account = computed(
    () => this.mode() === 'create' || this.input().accountId !== this.goal()?.accountId,
  );
  /** A new goal, or one whose debts were all deleted. */
  protected readonly needs_debts = computed(
    () => this.mode() === 'create' || !this.goal()?.tradelineLogicalIds?.length,
  );
  protected readonly goalAllowedAccountList = computed(() => this._service.GetAccounts().filter(canHoldGoal));
  protected readonly goalAllowedAccountNames = computed(() => this.goalAllowedAccountList().map(({ name }) => name));
  protected readonly goalAllowedAccountIds = computed(() => this.goalAllowedAccountList().map(({ id }) => id));
  protected readonly account_name = computed(() => this._service.GetAccountName(this.input().accountId));

  /** The accounts couldn't be loaded, so there are none to choose from. */
  protected readonly accounts_failed = signal(false);
  protected readonly report = signal<BureauReport | null>(null);
  protected readonly no_debts = computed(
    () => this.mode() === 'create' && this.report() !== null && !debtGroups(this.report()).length,
  );
  /** The chosen debts, also the repaid ones. Those that are no longer in the report are left out. */
  protected readonly tradelineSelectedAccounts = computed(() => {
    const debts = allDebts(this.report());
    return this.input().tradelineLogicalIds.flatMap((id) => debts.find((debt) => debtId(debt) === id) ?? []);
  });
  protected readonly debtId = debtId;
  /** null if no debt is chosen, which isn't the same as a debt of $0. */
  protected readonly currentDebt = computed(() => {
    const debts = this.tradelineSelectedAccounts();
    return debts.length ? debts.reduce((sum, debt) => sum + balanceOf(debt), 0) / 100 : null;
  });
  /** The debt with its balance, such as "Harbor Rewards Card ($1,118)". */
  protected readonly debtText = (account: TradelineRecord): string =>
    `${nameOf(account)} (${formatTotal(balanceOf(account))})`;
  protected readonly owed = computed(() => formatTotal(Math.round((this.currentDebt() ?? 0) * 100)));

  /** False until the member first saves, so that no errors appear while they are still typing. */
  private readonly _checked = signal(false);
  protected readonly errors = computed(() => {
    const known = { mode: this.mode(), today: today(), currentDebt: this.currentDebt() };
    return this._checked() ? errorsOf(this.reason(), this.input(), known) : {};
  });
  protected readonly saving = change({
    send: async (_: { name: string }, once) => {
      const answer = await this._Send(once);
      // The goal is saved, even if the list of goals can't be loaded. The list reports that itself.
      await this._service.LoadGoals(true).catch(() => undefined);
      return answer;
    },
    says: ({ name }) => [`the goal “${name}”`, 'was saved'],
  });
  /** After creating a goal for the score, the member sees pages that help to reach it. */
  protected readonly confirmed = signal<{ id: number } | null>(null);

  ngOnInit(): void {
    const state = this.existing_state();
    if (state) this.input.set(state.entered);
    void this._SetAccounts();
  }

  protected async _SetAccounts(): Promise<void> {
    this.accounts_failed.set(false);
    try {
      if (this.reason() === 'pay-debt') this.report.set(await TuReportFetch());
      else if (this.is_savings() && !(await this._service.LoadAccounts())) this.accounts_failed.set(true);
    } catch {
      this.accounts_failed.set(true);
    }
    // The account that the member has just added for this goal.
    const before = this.existing_state()?.accounts;
    const [added, ...more] = this.goalAllowedAccountIds().filter((id) => before && !before.includes(id));
    if (added && !more.length) this.SetInput(added, 'accountId');
  }

  protected SetInput<K extends keyof GoalInput>(value: GoalInput[K], key: K): void {
    this.input.update((before) => ({ ...before, [key]: value }));
  }

  /** For members who have moved their savings. */
  protected ChangeAccount(): void {
    this.SetInput('', 'accountId');
    this._focus('[role=combobox]');
  }

  protected Validate(): boolean {
    this._checked.set(true);
    return !Object.keys(this.errors()).length;
  }

  protected async Save(): Promise<void> {
    if (this.saving.busy() || !this.Validate()) return;
    const answer = await this.saving.run({ name: this.input().name.trim() });
    if (!answer || this._destroy.destroyed) return;
    if (this.reason() === 'increase-credit' && this.mode() === 'create') this.confirmed.set({ id: answer.id });
    else this.onClose.emit({ id: answer.id });
  }

  protected OpenCreateAccount(): void {
    this.onOpenCreateAccount.emit({ state: { entered: this.input(), accounts: this.goalAllowedAccountIds() } });
  }

  private _Send(once: Once): Promise<{ id: number }> {
    if (!this.is_savings()) {
      const changes = this._Changes((input) => this._DebtOrScore(input));
      const { tradelineLogicalIds } = this.input.before();
      const data = { ...changes, ...('tradelineLogicalIds' in changes && { began: { tradelineLogicalIds } }) };
      return API.fetchV3({ method: 'POST', action: 'user/AddGoal', data, ...once });
    }
    const data = this._Changes((input) => this._Savings(input));
    return API.fetchV3({ method: 'POST', action: 'budget/save-savings-goal', data, ...once });
  }

  /** The whole of a new goal, or what the member has changed in an existing one. */
  private _Changes<T extends object>(read: (input: GoalInput) => T): T | (Partial<T> & { id: number }) {
    const id = this.mode() === 'update' ? this.goal()?.id : undefined;
    const now = read(this.input());
    return id === undefined ? now : { ...changedFields(read(this.input.before()), now), id };
  }

  private _Savings({
    name,
    goalType,
    goalAmount,
    goalDate,
    accountId,
    goalAmountSofar,
  }: GoalInput): SavingsGoalSettings {
    const monthly = goalType === 'INDEFINITE_GOAL';
    return {
      name: name.trim(),
      goalReason: this.reason(),
      goalType,
      goalAmount: goalAmount ?? 0,
      goalDate: monthly ? null : goalDate || null,
      accountId,
      ...(this.needs_account() && { goalAmountSofar: goalAmountSofar ?? 0 }),
    };
  }

  private _DebtOrScore(input: GoalInput): DebtGoalSettings | ScoreGoalSettings {
    const { name, goalAmount, targetPayoffAmount, tradelineLogicalIds } = input;
    const common = { name: name.trim(), targetDate: targetDate(input) };
    if (this.reason() === 'increase-credit')
      return { type: 'INCREASE_CREDIT', ...common, targetScore: goalAmount ?? 0 };
    return { type: 'PAYOFF_DEBT', ...common, targetPayoffAmount: targetPayoffAmount ?? 0, tradelineLogicalIds };
  }
}
