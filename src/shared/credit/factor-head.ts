import { Component, input } from '@angular/core';
import type { Rating } from './analysis';

const looks: Record<Rating, string> = { Excellent: 'good', Good: 'good', Fair: 'warn', Poor: 'bad' };

/** The title and rating of a factor, with its most important figure. The content explains the figure. */
@Component({
  selector: 'factor-head',
  template: `
    <div class="qf-card-head">
      <h2 [id]="name()">{{ title() }}</h2>
      @if (rating(); as rating) {
        <span [class]="'qf-tag ' + looks[rating]">{{ rating }}</span>
      }
    </div>
    <p>
      <span class="qf-figure-md">{{ figure() }}</span> <span class="qf-muted"><ng-content /></span>
    </p>
  `,
  styles: `
    :host {
      display: block;
    }
    .qf-card-head {
      margin-bottom: 4px;
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 8px;
      margin: 0;
    }
  `,
})
export class FactorHead {
  /** The id of the title element, which names the section for screen readers. */
  readonly name = input.required<string>();
  readonly title = input.required<string>();
  readonly rating = input<Rating>();
  readonly figure = input.required<string | number>();

  protected readonly looks = looks;
}
