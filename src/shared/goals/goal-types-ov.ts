import { Component, output } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { hasCreditReport } from '../session/user-session';
import { type GoalChoice, goalTypes } from './goal-types';

/** The list of reasons for a goal, for use on a page or in `GoalTypesOv`. */
@Component({
  selector: 'goal-types',
  imports: [pageParts],
  template: `
    @for (type of types; track type.slug) {
      <button class="qf-row" type="button" (click)="onSelect.emit({ slug: type.slug, title: type.title })">
        <span class="qf-tile" aria-hidden="true"><qf-icon [src]="type.icon" /></span>
        <span class="qf-row-main qf-name">{{ type.title }}</span>
        <qf-icon [src]="next" />
      </button>
    }
  `,
  styleUrl: 'rows.scss',
  host: { class: 'qf-rows' },
})
export class GoalTypes {
  readonly onSelect = output<GoalChoice>();

  /** Members with a light account have no score that they could raise. */
  protected readonly types = goalTypes.filter(({ slug }) => hasCreditReport() || slug !== 'increase-credit');
  protected readonly next = next;
}

/** The first step to a new goal. The result is the chosen reason. */
@Component({
  selector: 'goal-types-ov',
  imports: [GoalTypes],
  template: `
    <div class="qf-dialog">
      <h2>What is your goal?</h2>
      <goal-types (onSelect)="closeDialog?.($event)" />
    </div>
  `,
  styles: `
    goal-types {
      margin: 12px -20px 0;
    }
  `,
})
export class GoalTypesOv extends OverlayContent<object, GoalChoice> {}
