/*
 * Lets the member choose one of the budgeting modes and closes with the choice. The selection
 * lives in a local signal until Save is pressed, so clicking a radio button has no effect outside
 * the popup. Storing the mode is up to the caller.
 */
import { Component, linkedSignal } from '@angular/core';
import type { BudgetingMode } from '../../../../contract/budget.ts';
import { Radio } from '../../../shared/forms/toggles/radio';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { modeNames } from './budget-rules';

/**
 * The Record type demands a text for each mode, so a new mode without one fails to compile.
 */
const about: Record<BudgetingMode, string> = {
  BY_SIMPLE: 'One amount for all that you spend',
  BY_CATEGORY: 'An amount for each category',
  BY_SUBCATEGORY: 'An amount for each part of a category',
};

/** How finely the member budgets. The result is the mode that was confirmed. */
@Component({
  selector: 'settings-popup',
  imports: [Radio],
  template: `
    <div class="qf-dialog">
      <h2>Budget type</h2>
      <div role="radiogroup" aria-label="Budget type">
        @for (mode of modes; track mode) {
          <ng-radio name="budgeting-mode" [value]="mode" [selected]="chosen()" (selectedChange)="chosen.set($event)">
            <span>
              <span class="qf-name">{{ modeNames[mode] }}</span>
              <span class="qf-support qf-muted">{{ about[mode] }}</span>
            </span>
          </ng-radio>
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="blue" type="button" (click)="closeDialog?.(chosen())">Save</button>
      </div>
    </div>
  `,
  styles: `
    [role='radiogroup'] {
      display: grid;
      gap: 10px;
      margin-top: 14px;
    }
    .qf-name,
    .qf-support {
      display: block;
    }
  `,
})
export class SettingsPopup extends OverlayContent<{ budgetingMode: BudgetingMode }, BudgetingMode> {
  protected readonly modeNames = modeNames;
  protected readonly about = about;
  /**
   * The keys of modeNames set the order of the radio buttons. The cast is needed because
   * Object.keys returns plain strings.
   */
  protected readonly modes = Object.keys(modeNames) as BudgetingMode[];
  /**
   * Starts with the current mode, so saving without a click returns that mode unchanged.
   */
  protected readonly chosen = linkedSignal(() => this.data().budgetingMode);
}
