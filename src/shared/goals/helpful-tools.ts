/*
 * Shows buttons that lead to pages which help with one kind of goal. A fixed table lists the tools
 * by reason, a computed list drops those that don't apply, and a click finds its tool in that same
 * list before it opens the page.
 */
import { Component, computed, input } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { addressKind } from '../core/address-kind';
import { baseUrl } from '../core/addresses';
import { pageParts } from '../forms/page-parts';
import { getSignOn, isOnOwnAccount } from '../session/user-session';
import { hasDebtPlan } from './debt/debt-plan';

interface Tool {
  /**
   * Tracks the row in the template and tells `Goto` which tool was clicked, so it must be unique
   * within a reason.
   */
  name: string;
  label: string;
  /**
   * Added directly to the base address, and may carry a query.
   */
  path: string;
  /** The tool is left out while this returns false. */
  when?: () => boolean;
}

const tools: Record<string, Tool[]> = {
  'increase-credit': [
    { name: 'credit-analysis', label: 'Credit analysis', path: '/home/credit-analysis' },
    {
      name: 'credit-score-simulator',
      label: 'Credit score simulator',
      path: '/home/credit-analysis?jump_to=simulator',
      // A missing score and a score of 0 both hide the simulator.
      when: () => Boolean(getSignOn()?.score),
    },
    { name: 'score-change', label: 'Score changes', path: '/home/credit-score-changes' },
  ],
  'pay-debt': [
    { name: 'debt-payoff-plan', label: 'Debt payoff plan', path: '/home/debt-payoff-plan', when: hasDebtPlan },
    {
      name: 'personal-loans-for-me',
      label: 'Personal loans for me',
      path: '/home/marketplace/loan-request',
      when: isOnOwnAccount,
    },
    {
      name: 'balance-transfer-credit-cards',
      label: 'Balance transfer cards',
      path: '/best-balance-transfer-credit-cards',
    },
  ],
};

/** Links to pages that help with a goal. Pages that don't exist in this build are left out. */
@Component({
  selector: 'helpful-tools',
  imports: [pageParts],
  template: `
    @for (tool of shown(); track tool.name) {
      <button class="qf-row" type="button" (click)="Goto(tool.name)">
        <span class="qf-row-main qf-name">{{ tool.label }}</span>
        <qf-icon [src]="next" />
      </button>
    }
  `,
  styleUrl: 'rows.scss',
  host: { class: 'qf-rows' },
})
export class HelpfulTools {
  readonly goalReason = input('increase-credit');

  protected readonly next = next;
  /**
   * A reason without an entry in the table gives an empty list, and a tool without `when` counts
   * as allowed.
   */
  protected readonly shown = computed(() =>
    (tools[this.goalReason()] ?? []).filter(({ path, when }) => addressKind(path) !== 'none' && (when?.() ?? true)),
  );

  protected Goto(name: string): void {
    const tool = this.shown().find((entry) => entry.name === name);
    // "_top" replaces the whole window, even if the app runs inside a frame.
    if (tool) window.open(baseUrl() + tool.path, '_top');
  }
}
