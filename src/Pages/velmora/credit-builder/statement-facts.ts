/*
 * Renders label and value pairs as a description list, with optional extra lines below a value.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';

export interface Fact {
  /**
   * Also serves as the key by which the template tracks rows, so labels should differ within a
   * list.
   */
  label: string;
  /** May contain markup. */
  value: string;
  /** Additional information, line by line. */
  lines?: readonly string[];
}

@Component({
  selector: 'statement-facts',
  imports: [pageParts],
  template: `
    <dl class="qf-facts">
      @for (fact of facts(); track fact.label) {
        <div>
          <dt>{{ fact.label }}</dt>
          <dd>
            <span [cleanHTML]="fact.value"></span>
            @for (line of fact.lines; track line) {
              <div class="line">{{ line }}</div>
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styleUrl: 'forms.scss',
})
export class StatementFacts {
  /**
   * Values go through the `cleanHTML` binding, whereas labels and lines are shown as plain text.
   */
  readonly facts = input.required<readonly Fact[]>();
}
