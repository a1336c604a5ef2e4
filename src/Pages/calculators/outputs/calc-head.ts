import { Component, input } from '@angular/core';
import { ToolTipComponent } from '../../../shared/display/tool-tip';

/** The heading of a block of results, with an optional explanation. */
@Component({
  selector: 'calc-head',
  imports: [ToolTipComponent],
  template: `
    <h2>{{ block().headline }}</h2>
    @if (block().tooltipContent; as tip) {
      <tool-tip [popupcontent]="tip" [label]="'About: ' + block().headline" />
    }
    @if (block().subHeadline; as text) {
      <p class="qf-support qf-muted">{{ text }}</p>
    }
  `,
  styles: `
    p {
      width: 100%;
      margin: 0;
    }
  `,
  host: { class: 'qf-card-head' },
})
export class CalcHead {
  readonly block = input.required<{ headline: string; subHeadline?: string; tooltipContent?: string }>();
}
