import { Component, computed } from '@angular/core';
import type { GoalRecord } from '../../../contract/goals.ts';
import { OverlayContent } from '../overlay/overlay-content';
import type { GoalMode, GoalState } from './goal-rules';
import { GoalSettings } from './goal-settings';

export interface GoalSettingsData {
  /** What a new goal is for. An existing goal has its own reason. */
  type?: string;
  title?: string;
  goal?: GoalRecord;
  mode?: GoalMode;
  state?: GoalState;
}

export type GoalSettingsResult = { id: number } | { status: 'open-create-account'; state: GoalState };

/** The form for a goal. Open it with `openGoal`, which also lets members add an account on the way. */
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
