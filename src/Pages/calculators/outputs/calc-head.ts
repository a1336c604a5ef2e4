/*
 * Shows the headline, the tooltip and the line below it, each only if the block has it. With none
 * of them the host has no child elements, and its style hides it, so no empty head takes up space.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { plainText } from '../../../shared/util/sanitize';

/** The heading of a block of results, with an optional explanation. */
@Component({
  selector: 'calc-head',
  imports: [pageParts],
  template: `
    @if (block().headline; as headline) {
      <h2 [cleanHTML]="headline"></h2>
    }
    @if (block().tooltipContent; as tip) {
      <tool-tip [popupcontent]="tip" [label]="'About: ' + plainText(block().headline)" />
    }
    @if (block().subHeadline; as text) {
      <p class="qf-support qf-muted">{{ text }}</p>
    }
  `,
  styles: `
    :host:not(:has(*)) {
      display: none;
    }
    p {
      width: 100%;
      margin: 0;
    }
  `,
  host: { class: 'qf-card-head' },
})
export class CalcHead {
  readonly block = input.required<{ headline: string; subHeadline?: string; tooltipContent?: string }>();

  /**
   * Templates reach only members of the class, so the imported function needs this field.
   */
  protected readonly plainText = plainText;
}
