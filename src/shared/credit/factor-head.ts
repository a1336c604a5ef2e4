import { Component, input } from '@angular/core';
import type { Rating } from './analysis';

const looks: Record<Rating, string> = { Excellent: 'good', Good: 'good', Fair: 'warn', Poor: 'bad' };

/** Title and rating of a factor, and the one figure that says how it stands. What stands inside explains the figure. */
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
  /** The id of its title, by which the section is named. */
  readonly name = input.required<string>();
  readonly title = input.required<string>();
  readonly rating = input<Rating>();
  readonly figure = input.required<string | number>();

  protected readonly looks = looks;
}
