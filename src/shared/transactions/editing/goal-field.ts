/*
 * Offers the goals that fit a transfer and emits the id of the chosen one, or null when it is
 * cleared. The list is computed from the goals in the service and the accounts of `item`, so it
 * follows both. The choice itself is held by the parent, which has to pass the changed record back
 * in. Creating or editing a goal happens in dialogs, after which the goals are loaded again.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { navigateTo } from '../../core/navigate';
import { chooseGoal, openGoal } from '../../goals/open-goal';
import { dialogHost } from '../../overlay/modal-dialog';
import { mayEdit } from '../../session/user-session';

/** Chooses the goal of a transfer. The goal's account must be on one side of the transfer. */
@Component({
  selector: 'goal-field',
  imports: [pageParts],
  template: `
    <ng-dropdown
      label="Goal"
      clearable
      usemap
      hasExternalLinkOption
      externalLinkOptionText="Create a goal"
      placeholder="None"
      [items]="names()"
      [itemsMap]="ids()"
      [value]="value()"
      (valueChange)="Choose($event)"
      (onExternalLinkTap)="CreateItem()"
    />
    @if (goal(); as goal) {
      <div class="qf-support qf-muted">
        {{ adds() ? 'Add to Goal' : 'Spend From Goal' }}
        @if (may_edit) {
          · <button class="qf-link" type="button" (click)="GoToGoalPage()">View</button> ·
          <button class="qf-link" type="button" (click)="EditGoal()">Edit goal</button>
        }
      </div>
    }
    @if (failed()) {
      <div class="qf-support qf-muted" role="alert">
        Your goals couldn't be loaded. <button class="qf-link" type="button" (click)="Load()">Retry</button>
      </div>
    }
  `,
  styles: `
    .qf-support {
      margin-top: 8px;
    }
  `,
})
export class GoalField {
  readonly item = input.required<TransactionRecord>();
  readonly goalChange = output<number | null>();

  protected readonly may_edit = mayEdit();
  protected readonly failed = signal(false);
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /**
   * A side that the transfer lacks stays in here as an empty value. That is why the filter below
   * first drops goals without an account, which could otherwise match the missing side.
   */
  private readonly _accounts = computed(() => {
    const { accountId, accountIdTo, accountIdFrom } = this.item();
    return [accountId, accountIdTo, accountIdFrom];
  });
  /** A transfer that was found for a goal doesn't always name its account. */
  private readonly _goals = computed(() =>
    this._service
      .GetGoals()
      .filter(({ id, accountId: own }) => own && (this._accounts().includes(own) || id === this.item().goalId)),
  );
  /**
   * The dropdown works with strings, so ids are converted here and turned back into numbers in
   * `Choose`. Ids and names come from the same list and must keep the same order.
   */
  protected readonly ids = computed(() => this._goals().map(({ id }) => String(id)));
  protected readonly names = computed(() => this._goals().map(({ name }) => name));
  protected readonly value = computed(() => String(this.item().goalId ?? ''));
  protected readonly goal = computed(() => this._goals().find(({ id }) => id === this.item().goalId));
  /** Whether the money goes into the goal's account. */
  protected readonly adds = computed(() => {
    const { accountId, accountIdTo, income, isAddToGoal } = this.item();
    const own = this.goal()?.accountId;
    // With `income` the money arrives in `accountId`, otherwise in `accountIdTo`. For an outgoing
    // transfer from A to B, a goal on B is added to and a goal on A is spent from. If the goal's
    // account is on neither side, the record's own flag decides.
    return this._accounts().includes(own) ? own === (income ? accountId : accountIdTo) : isAddToGoal;
  });

  constructor() {
    // Runs before the required `item` input is set, so `Load` must not read it.
    void this.Load();
  }

  protected async Load(fetch_fresh = false): Promise<void> {
    this.failed.set(false);
    // A rejection ends in `failed`, which shows the retry button, so callers need no error
    // handling.
    await this._service.LoadGoals(false, fetch_fresh).catch(() => this.failed.set(true));
  }

  protected Choose(id: string): void {
    this.goalChange.emit(id ? Number(id) : null);
  }

  protected GoToGoalPage(): void {
    navigateTo(`/goals/${this.item().goalId}`);
  }

  protected async EditGoal(): Promise<void> {
    const goal = this.goal();
    if (!goal) return;
    const id = await openGoal(this._dialog, { goal, mode: 'update', title: 'Edit Goal' });
    if (id !== null) await this.Load(true);
  }

  protected async CreateItem(): Promise<void> {
    const choice = await chooseGoal(this._dialog);
    const id = choice && (await openGoal(this._dialog, { type: choice.slug, title: choice.title }));
    // Without a chosen type, the null in `choice` becomes the id, so one check covers both
    // dialogs.
    if (id === null) return;
    await this.Load(true);
    // `ids` contains the new goal only after the reload, and only if its account is part of this
    // transfer. Otherwise the goal exists but isn't selected.
    if (this.ids().includes(String(id))) this.goalChange.emit(id);
  }
}
