/*
 * Lets the member reorder a list of rows in a dialog. Dragging and the arrow buttons both end in
 * Move, which shows the new order at once and then passes the complete list of ids to SaveOrder.
 * If that resolves with false, the order shown here is given up for the one the page has.
 */
import { type CdkDragDrop, DragDropModule, moveItemInArray } from '@angular/cdk/drag-drop';
import { Component, type Signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/arrow-down.svg';
import up from '@phosphor-icons/core/regular/arrow-up.svg';
import handle from '@phosphor-icons/core/regular/dots-six-vertical.svg';
import { formValue } from '../../../shared/forms/form-value';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface BudgetOrderData {
  /** The rows in the order that the page has. */
  rows: Signal<{ id: number; name: string }[]>;
  /** Called with each new order. Resolves with false if it wasn't saved, once the page has its present data. */
  SaveOrder: (order: number[]) => Promise<boolean>;
}

/** Changes the order of categories or subcategories, by dragging or with arrow buttons. */
@Component({
  selector: 'budget-order-ov',
  imports: [DragDropModule, pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Change order</h2>
      <ul cdkDropList (cdkDropListDropped)="dropMainItems($event)">
        @for (row of rows(); track row.id) {
          <li cdkDrag cdkDragLockAxis="y">
            <qf-icon cdkDragHandle [src]="handle" />
            <span class="qf-name">{{ row.name }}</span>
            <button
              class="qf-icon-btn"
              type="button"
              [attr.aria-label]="'Move ' + row.name + ' up'"
              [attr.aria-disabled]="$first"
              (click)="Move($index, $index - 1)"
            >
              <qf-icon [src]="up" />
            </button>
            <button
              class="qf-icon-btn"
              type="button"
              [attr.aria-label]="'Move ' + row.name + ' down'"
              [attr.aria-disabled]="$last"
              (click)="Move($index, $index + 1)"
            >
              <qf-icon [src]="down" />
            </button>
          </li>
        }
      </ul>
    </div>
  `,
  styleUrl: 'budget-order-ov.scss',
})
export class BudgetOrderOv extends OverlayContent<BudgetOrderData, void> {
  /**
   * Starts from the page's rows but can be set locally, so a move is visible before it is saved.
   */
  protected readonly rows = formValue(() => this.data().rows());
  protected readonly handle = handle;
  protected readonly up = up;
  protected readonly down = down;

  protected dropMainItems({ previousIndex, currentIndex }: CdkDragDrop<unknown>): void {
    void this.Move(previousIndex, currentIndex);
  }

  protected async Move(from: number, to: number): Promise<void> {
    // The arrow buttons are only marked with aria-disabled and still react to clicks. "Up" on the
    // first row asks for index -1 and "down" on the last for the list's length; neither has a row.
    // A row dropped where it started gives equal indexes.
    if (from === to || !this.rows()[to]) return;
    // moveItemInArray changes the array it is given, so it works on a copy and the signal receives
    // a new array.
    const rows = [...this.rows()];
    moveItemInArray(rows, from, to);
    this.rows.set(rows);
    // The ids are sent in their new order, not as a single move: moving the last of 4, 7, 9 to the
    // top sends 9, 4, 7.
    if (!(await this.data().SaveOrder(rows.map(({ id }) => id)))) this.rows.reset();
  }
}
