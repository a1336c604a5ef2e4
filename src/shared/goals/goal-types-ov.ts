import { Component, output } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { Icon } from '../display/icon';
import { OverlayContent } from '../overlay/overlay-content';
import { type GoalChoice, goalTypes } from './goal-types';

/** What a member can set a goal for, as a list that stands in a page or in `GoalTypesOv`. */
@Component({
  selector: 'goal-types',
  imports: [Icon],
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

  protected readonly types = goalTypes;
  protected readonly next = next;
}

/** The first step towards a new goal: it closes with the chosen type. */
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
