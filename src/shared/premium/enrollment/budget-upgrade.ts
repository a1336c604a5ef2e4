/*
 * Compares two fixed lists, what the budget account has and what a full account adds, and asks for
 * a choice. It doesn't navigate: the choice goes out through `onAction`, and the parent decides
 * what follows. One pixel is sent on opening and another with each choice.
 */
import { Component, type OnInit, output } from '@angular/core';
import { sendPixel } from '../../pixels/pixel';
import { uniqid } from '../../util/uniqid';

/** Shows members who only joined for the budget what a full account would add. */
@Component({
  selector: 'budget-upgrade',
  template: `
    <h2>Your budget is ready</h2>
    <p>A few more questions, at no extra cost, add your credit to it.</p>
    <div class="columns">
      <section aria-labelledby="budget-now">
        <h3 id="budget-now">You have</h3>
        <ul>
          @for (feature of featuresLeft; track feature) {
            <li>{{ feature }}</li>
          }
        </ul>
      </section>
      <section aria-labelledby="budget-more">
        <h3 id="budget-more">You can add</h3>
        <ul>
          @for (feature of featuresRight; track feature) {
            <li>{{ feature }}</li>
          }
        </ul>
      </section>
    </div>
    <button class="qf-button" type="button" (click)="Action('full')">Add My Credit</button>
    <button class="qf-button quiet" type="button" (click)="Action('later')">Not Now</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-3);
    }
    h2,
    p {
      margin: 0;
    }
    .columns {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--qf-4);
      padding-block: var(--qf-2);
      text-align: start;
    }
    h3 {
      margin: 0 0 var(--qf-2);
      font-size: 1rem;
      font-weight: 640;
    }
    ul {
      display: grid;
      gap: var(--qf-2);
      margin: 0;
      padding: 0;
      list-style: none;
    }
  `,
})
export class BudgetUpgradeOverlay implements OnInit {
  /**
   * In `EnrollmentIntercept`, `full` leads to `/join`, and `later` continues to the page that the
   * member would have reached without this offer.
   */
  readonly onAction = output<'full' | 'later'>();

  /**
   * The template tracks the items by their text, so a text may appear only once in each list.
   */
  protected readonly featuresLeft = ['Budget and goals', 'Accounts that sync', 'Bills and subscriptions'];
  protected readonly featuresRight = ['Credit score and report', 'Credit lock', 'Ways to a better score'];

  ngOnInit(): void {
    this._SendPixel();
  }

  /**
   * The pixel goes first, because the parent may leave the page as soon as it hears of the choice.
   */
  protected Action(type: 'full' | 'later'): void {
    this._SendPixel(type);
    this.onAction.emit(type);
  }

  /**
   * Without an action, the pixel reports that the offer was shown; with one, it reports the
   * pressed button. Each call gets its own stamp, and nothing waits for the result, so a slow
   * request doesn't delay the member.
   */
  private _SendPixel(action?: string): void {
    void sendPixel({ stamp: uniqid(), page: 'creditscoreintercept', enhanced_user: true, action });
  }
}
