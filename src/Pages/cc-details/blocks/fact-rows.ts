/*
 * Renders facts as a description list and puts an info button beside each title whose fact has a
 * tooltip key.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import type { Fact } from '../card-facts';
import { ngFieldTip } from './field-tip';

/** Terms line by line, with an explanation where the glossary has one. */
@Component({
  selector: 'fact-rows',
  imports: [ngFieldTip, pageParts],
  template: `
    <dl class="qf-facts">
      @for (fact of facts(); track fact.title) {
        <div>
          <dt>
            {{ fact.title }}
            @if (fact.tooltip) {
              <field-infotip [data]="fact" />
            }
          </dt>
          <dd [cleanHTML]="fact.value"></dd>
        </div>
      }
    </dl>
  `,
})
export class FactRows {
  /**
   * Titles must differ within one list, because the loop tracks rows by title. Values are rendered
   * as HTML.
   */
  readonly facts = input.required<readonly Fact[]>();
}
