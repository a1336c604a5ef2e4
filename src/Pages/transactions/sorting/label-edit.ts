/*
 * Switches one label between a button that shows its name and the form that changes it. The
 * component doesn't open the form itself: a click emits the id, and the parent answers by setting
 * is_edit. What the form reports is passed on unchanged, so closing it is up to the parent too.
 */
import { Component, computed, effect, ElementRef, input, output, viewChild } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import { pageParts } from '../../../shared/forms/page-parts';
import { returnFocus } from '../../../shared/page/return-focus';
import { LabelForm, type LabelFormEvent } from './label-form';

/** A label: either its name, or the form for changing it. The id -1 stands for a new label. */
@Component({
  selector: 'label-edit',
  imports: [LabelForm, pageParts],
  template: `
    @if (is_form()) {
      <label-form [id]="id()" [label]="label()" (closed)="OnLabelFormEvent.emit($event)" />
    } @else {
      <button #row class="qf-row" type="button" [attr.aria-label]="'Edit ' + label()" (click)="onEdit.emit(id())">
        <span class="qf-tile"><qf-icon [src]="icons.tag" /></span>
        <span class="qf-row-main"
          ><span class="qf-name">{{ label() }}</span></span
        >
        <qf-icon class="pencil" [src]="icons.pencil" />
      </button>
    }
  `,
  styleUrl: 'label-edit.scss',
})
export class TransactionLabelEditComponent {
  readonly id = input.required<number>();
  readonly label = input('');
  readonly is_edit = input(false);
  /** The form was saved, deleted or cancelled. */
  readonly OnLabelFormEvent = output<LabelFormEvent>();
  /** The member wants to change this label. */
  readonly onEdit = output<number>();

  protected readonly icons = { pencil, tag };
  /**
   * With the id -1 the form shows whatever is_edit says, because a new label has no row to go back
   * to.
   */
  protected readonly is_form = computed(() => this.id() === -1 || this.is_edit());
  private readonly _row = viewChild<ElementRef<HTMLButtonElement>>('row');

  constructor() {
    // Remembers the previous run of the effect. It starts as false, so a label that first appears
    // as a row doesn't take the focus; only a change from form to row does.
    let was_form = false;
    effect(() => {
      if (was_form && !this.is_form()) returnFocus(this._row()?.nativeElement);
      was_form = this.is_form();
    });
  }
}
