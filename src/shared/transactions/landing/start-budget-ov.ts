/*
 * Lets the member choose how transactions get into the app, and closes with that choice. The plan
 * decides what is offered: "basic" gets manual entry first and then the upgrade with its price,
 * other plans get syncing first and then manual entry. The dialog carries nothing out itself;
 * chooseStart opens the upgrade, and startBudget starts linking or manual entry.
 */
import { Component, signal } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { pageParts } from '../../forms/page-parts';
import type { PlanKey } from '../../plans/plan-names';
import { premiumFeatures } from '../../plans/plan-features';
import { OverlayContent } from '../../overlay/overlay-content';

/**
 * What chooseStart hands over when it opens the dialog. Both values are ready by then, so the
 * template has no loading state.
 */
export interface StartBudgetData {
  /**
   * Only compared with "basic", so all other plans see the same two buttons.
   */
  current_plan: PlanKey;
  /** The price of Premium, such as "(free for 1 month)"; empty if it is unknown. */
  price_text: string;
}

/**
 * The result of the dialog. After "open_finicity" or "add_transaction", startBudget goes on with
 * the matching step and reports whether something was added. After "upgrade" it reports false,
 * because chooseStart has already sent the member on.
 */
export type StartBudgetChoice = 'open_finicity' | 'add_transaction' | 'upgrade';

/** Asks how to add transactions: by linking accounts, or manually. */
@Component({
  selector: 'start-budget-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Great! How would you like to add transactions?</h2>
      @if (data().current_plan !== 'basic') {
        <button class="option" type="button" (click)="closeDialog?.('open_finicity')">
          <span>
            Add transactions automatically by syncing your account
            <span class="qf-tag good">recommended</span>
          </span>
          <qf-icon [src]="next" />
        </button>
      }
      <button class="option" type="button" (click)="closeDialog?.('add_transaction')">
        <span>Add transactions manually</span>
        <qf-icon [src]="next" />
      </button>
      @if (data().current_plan === 'basic') {
        <button class="option" type="button" (click)="closeDialog?.('upgrade')">
          <span>
            Add transactions automatically with Quillfin Premium {{ data().price_text }}
            <span class="qf-tag good">recommended</span>
          </span>
          <qf-icon [src]="next" />
        </button>
        <p class="qf-support qf-muted">
          Quillfin Premium not only gives you better budgeting capabilities but also offers superior identity
          protection.
        </p>
        @if (show_all_features()) {
          <ul class="qf-support">
            @for (feature of features; track feature.name) {
              <li>{{ feature.name }}</li>
            }
            <li>As well as all the features included in Quillfin's free plan</li>
          </ul>
        } @else {
          <button class="qf-link" type="button" (click)="show_all_features.set(true)">Show All Premium Features</button>
        }
      }
    </div>
  `,
  styles: `
    .option {
      display: flex;
      align-items: center;
      gap: var(--qf-3);
      width: 100%;
      min-height: 64px;
      margin-top: var(--qf-3);
      padding: var(--qf-3) var(--qf-4);
      border: 1.5px solid var(--qf-control);
      border-radius: var(--qf-r-control);
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 580;
      text-align: left;

      &:active {
        background: var(--qf-sunken);
      }

      > span {
        flex: 1;
      }

      qf-icon {
        width: 20px;
        height: 20px;
        color: var(--qf-muted);
      }
    }
    h2 + .option {
      margin-top: var(--qf-5);
    }
    .qf-tag {
      display: table;
      margin-top: var(--qf-1);
    }
    p {
      margin: var(--qf-4) 0 var(--qf-2);
    }
    ul {
      margin: 0;
      padding-left: var(--qf-5);
    }
  `,
})
export class StartBudgetOv extends OverlayContent<StartBudgetData, StartBudgetChoice> {
  protected readonly next = next;
  /**
   * Rendered only for the basic plan, and tracked by name, so the names must differ.
   */
  protected readonly features = premiumFeatures;
  /**
   * Starts closed and is only ever set to true, so the list stays open until the dialog is created
   * anew.
   */
  protected readonly show_all_features = signal(false);
}
