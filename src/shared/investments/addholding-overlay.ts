/*
 * Asks a question and closes with the answer; linking, upgrading or opening a form is left to
 * whoever opened the dialog. `is_user_basic` decides which answers can be given: "manual" is there
 * for everyone, while the button for linking is replaced by the offer to upgrade for members on
 * the basic plan. The list of premium features is folded away until the member asks for it.
 */
import { Component, signal } from '@angular/core';
import { premiumFeatures } from '../plans/plan-features';
import { OverlayContent } from '../overlay/overlay-content';

/**
 * Handed over by the opener and read in the template through `data()`.
 */
interface AddHoldingData {
  /** The member's plan doesn't include linking accounts. */
  is_user_basic: boolean;
}

/** Asks how to add a holding: by linking its account, or manually. */
@Component({
  selector: 'addholding-overlay',
  template: `
    <div class="qf-dialog">
      <h2>How would you like to add your holding?</h2>
      <div class="qf-dialog-actions">
        @if (!data().is_user_basic) {
          <button class="qf-button" type="button" (click)="closeDialog?.('finicity')">Sync Account</button>
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.('manual')">Add Manually</button>
      </div>
      @if (data().is_user_basic) {
        <div class="premium">
          <p>Quillfin Premium gives you better budgeting, credit building, and investment capabilities.</p>
          @if (show_premium_features()) {
            <ul>
              @for (feature of features; track feature.name) {
                <li>{{ feature.name }}</li>
              }
            </ul>
          } @else {
            <button class="qf-link" type="button" (click)="show_premium_features.set(true)">
              See All Premium Features
            </button>
          }
          <div class="qf-dialog-actions">
            <button class="qf-button" type="button" (click)="closeDialog?.('premium')">Upgrade and Sync</button>
          </div>
        </div>
      }
    </div>
  `,
  styles: `
    .premium {
      margin-top: 24px;
    }
    p {
      margin: 0 0 8px;
    }
    ul {
      margin: 8px 0 0;
      padding-left: 20px;
      color: var(--qf-muted);
    }
    .qf-link {
      padding: 0;
      border: 0;
      background: none;
      font-size: 1rem;
    }
  `,
})
export class AddholdingOverlay extends OverlayContent<AddHoldingData, 'premium' | 'finicity' | 'manual'> {
  /**
   * Makes the imported list available to the template, which tracks the entries by name, so the
   * names should be distinct.
   */
  protected readonly features = premiumFeatures;
  /**
   * Goes from false to true once: the button that sets it is replaced by the list, and nothing
   * here folds the list again. Each new dialog starts folded.
   */
  protected readonly show_premium_features = signal(false);
}
