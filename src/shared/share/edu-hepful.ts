/*
 * Puts a yes or no question under a page and saves the answer. Both buttons go through `_Save()`,
 * which runs the `answer` change with true or false and sets `answered` when that succeeds. The
 * template then swaps the question for a thank-you. After a failure the question stays, with the
 * problem below it, so the visitor can answer again.
 */
import { Component, input, signal } from '@angular/core';
import thumb from '@phosphor-icons/core/regular/thumbs-up.svg';
import { API } from '../api/api';
import { change } from '../change/change';
import { pageParts } from '../forms/page-parts';

/**
 * Asks whether a page was helpful.
 *
 *     <edu-hepful id="best-cards" headline="Were the editor’s picks helpful?" type="BEST" />
 */
@Component({
  selector: 'edu-hepful',
  imports: [pageParts],
  template: `
    <section class="qf-card">
      @if (answered()) {
        <p role="status">Thank you. Your answer helps us choose what to write about.</p>
      } @else {
        <h2 [cleanHTML]="headline()"></h2>
        <button class="qf-button blue-brds" type="button" [busy]="answer.busy()" (click)="Yes()">
          <qf-icon [src]="thumb" />
          Yes
        </button>
        <button class="qf-button grey-brds" type="button" (click)="No()">No</button>
        @if (answer.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
      }
    </section>
  `,
  styles: `
    section {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 10px;
    }
    h2 {
      flex: 1;
      min-width: 9rem;
      margin: 0;
      font-size: 1.0625rem;
      font-weight: 640;
      line-height: 1.3;
    }
    p,
    field-message {
      flex-basis: 100%;
      margin: 0;
    }
    qf-icon {
      width: 18px;
      height: 18px;
    }
  `,
})
export class EduHepful {
  readonly id = input.required<string>();
  /** Contains markup. */
  readonly headline = input.required<string>();
  /** The type of the page. */
  readonly type = input.required<string>();

  protected readonly thumb = thumb;
  protected readonly answered = signal(false);
  protected readonly answer = change({
    // `helpful` is the value given to `answer.run()`. The inputs `id` and `type` are read at that
    // moment rather than when the component is created, so an answer belongs to the page that is
    // set when the button is clicked.
    send: (helpful: boolean, once) => {
      const data = { id: this.id(), type: this.type(), helpful };
      return API.fetchV3({ method: 'POST', action: 'education/helpful', data, needs_session: false, ...once });
    },
    says: () => ['your answer', 'was saved'],
  });

  protected Yes(): Promise<void> {
    return this._Save(true);
  }

  protected No(): Promise<void> {
    return this._Save(false);
  }

  /**
   * `answered` must wait for the result of `run()`. Set any earlier, it would remove the block
   * that shows `answer.problem()`, and a failed save would look like a saved one.
   */
  private async _Save(helpful: boolean): Promise<void> {
    if (await this.answer.run(helpful)) this.answered.set(true);
  }
}
