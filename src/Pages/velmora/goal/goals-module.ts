import { afterNextRender, Component, computed, effect, inject, signal } from '@angular/core';
import { type GoalRecord, isStart } from '../../../../contract/goals.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { events } from '../../../shared/core/events';
import { isDone } from '../../../shared/goals/goal-rules';
import type { GoalChoice } from '../../../shared/goals/goal-types';
import { GoalTypes } from '../../../shared/goals/goal-types-ov';
import { chooseGoal, openGoal } from '../../../shared/goals/open-goal';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { mayEdit } from '../../../shared/session/user-session';
import { GoalRow } from './goal-row';

interface Goals {
  goals: GoalRecord[];
  /** "set-new-goal" opens the form for a new goal. */
  status?: unknown;
}

/** Goals change with every transfer, so they are loaded again on each visit. */
export class GoalsPageResolver extends RouteGuard<Goals> {
  override readonly access = 'enhanced';
  private readonly _service = inject(TransactionsService);

  async onEnter({ query }: Address): Promise<Goals> {
    // A goal that lacks money names its account.
    const [goals] = await Promise.all([this._service.LoadGoals(false, true), this._service.LoadAccounts()]);
    return { goals, status: query['status'] };
  }
}

/** The member's goals, and a button to create a new one. */
@Component({
  selector: 'goals-page',
  imports: [GoalRow, GoalTypes, pageParts],
  templateUrl: 'goals-page.html',
  styleUrl: 'goals-page.scss',
})
export class GoalsPage extends VelmoraPage<Goals> {
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /**
   * The service's current goals, so that the list follows all changes. While goals are loading, the old ones stay
   * visible.
   */
  protected readonly goals = computed(() => {
    const goals = this._service.GetGoals();
    return goals.length ? goals : this.data().goals;
  });
  protected readonly ongoing = computed(() => this.goals().filter((goal) => !isDone(goal)));
  protected readonly completed = computed(() => this.goals().filter(isDone));

  protected readonly may_edit = mayEdit();
  protected readonly goalCreating = signal(false);
  protected readonly goalCreatedId = signal<number | null>(null);
  /** The transfer that was created with the new goal. What was saved before isn't one. The goal's page opens it. */
  protected readonly goalCreatedWithVt = computed(() => {
    const goal = this._service.FindGoal(this.goalCreatedId() ?? '');
    return goal?.transactions.find((transaction) => transaction.virtualTransfer && !isStart(transaction));
  });

  constructor() {
    super();
    effect(() => {
      const has_goals = this.goals().length > 0;
      events.emit('footer:hasextrabottompadding', has_goals);
      events.emit('footer:native:hasextrabottompadding', has_goals);
    });
    afterNextRender(() => {
      if (this.data().status === 'set-new-goal' && this.may_edit && this.goals().length) void this.SetNewGoal();
    });
  }

  protected async SetNewGoal(): Promise<void> {
    if (this.goalCreating()) return;
    this.goalCreatedId.set(null);
    this.goalCreating.set(true);
    try {
      const choice = await chooseGoal(this._dialog);
      if (choice) await this.AddGoal(choice);
    } finally {
      this.goalCreating.set(false);
    }
  }

  protected async AddGoal({ slug, title }: GoalChoice): Promise<void> {
    const id = await openGoal(this._dialog, { type: slug, title });
    this.goalCreatedId.set(id);
    // The goal was saved, but the new list couldn't be loaded. The page tries again and shows an error if that fails
    // too.
    if (id !== null && !this._service.FindGoal(id)) await this.DataRetry();
  }
}

export const RoutePageModule = pageRoutes(GoalsPage, GoalsPageResolver);
