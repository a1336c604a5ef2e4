import { Component, computed } from '@angular/core';
import type { GoalRecord } from '../../../contract/goals.ts';
import { OverlayContent } from '../overlay/overlay-content';
import type { GoalInput, GoalMode } from './goal-rules';
import { GoalSettings } from './goal-settings';

export interface GoalSettingsData {
  /** The reason of a new goal. A given goal has its own. */
  type?: string;
  title?: string;
  goal?: GoalRecord;
  mode?: GoalMode;
  /** What was typed before the member left to add an account. */
  state?: GoalInput;
}

export type GoalSettingsResult = { id: number } | { status: 'open-create-account'; state: GoalInput };

/** The form for one goal. Pages open it by `openGoal`, which also knows the way over a new account. */
@Component({
  selector: 'goal-settings-ov',
  imports: [GoalSettings],
  template: `
    <div class="qf-dialog">
      <goal-settings
        [title]="data().title ?? ''"
        [reason]="reason()"
        [mode]="data().mode ?? 'create'"
        [goal]="data().goal"
        [existing-state]="data().state"
        (onClose)="closeDialog?.($event)"
        (onOpenCreateAccount)="closeDialog?.({ status: 'open-create-account', state: $event.state })"
      />
    </div>
  `,
})
export class GoalSettingsOv extends OverlayContent<GoalSettingsData, GoalSettingsResult> {
  protected readonly reason = computed(() => this.data().goal?.goalReason ?? this.data().type ?? 'other');
}
