import { Component, computed, ElementRef, effect, input, linkedSignal, output, viewChild } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import { longestLabel } from '../../../../contract/labels.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { Icon } from '../../../shared/display/icon';
import { FieldMessage } from '../../../shared/forms/field-message';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { returnFocus } from '../../../shared/page/return-focus';

export type LabelFormEvent = 'saved' | 'deleted' | 'cancelled';

/** A label: either its name, or the form for changing it. The id -1 stands for a new label. */
@Component({
  selector: 'label-edit',
  imports: [Busy, FieldMessage, Icon, ngModalDialog],
  templateUrl: 'label-edit.html',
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
  protected readonly longest = longestLabel;
  protected readonly is_new = computed(() => this.id() === -1);
  protected readonly is_form = computed(() => this.is_new() || this.is_edit());
  protected readonly name = linkedSignal(() => (this.is_form() ? this.label() : ''));
  private readonly _mistake = linkedSignal({ source: this.is_form, computation: () => '' });
  protected readonly saving = change({
    send: (labelText: string, once) =>
      this.is_new()
        ? API.fetchV3({ method: 'POST', action: 'budgeting/labels', data: { labelText }, ...once })
        : API.fetchV3({
            method: 'POST',
            action: 'budgeting/labels/:id',
            params: { id: String(this.id()) },
            data: { labelText },
            ...once,
          }),
    says: (name) => [`the label “${name}”`, 'was saved'],
  });
  protected readonly deletion = change({
    send: (id: number, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/labels/:id', params: { id: String(id) }, ...once }),
    says: () => [`the label “${this.label()}”`, 'was deleted'],
  });
  protected readonly error = (): string =>
    [this._mistake(), this.saving.problem(), this.deletion.problem()].find(Boolean) ?? '';

  private readonly _field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly _row = viewChild<ElementRef<HTMLButtonElement>>('row');
  private readonly _overlay = viewChild(ngModalDialog);

  constructor() {
    let was_form = false;
    effect(() => {
      const is_form = this.is_form();
      if (is_form) this._field()?.nativeElement.focus();
      else if (was_form) returnFocus(this._row()?.nativeElement);
      was_form = is_form;
    });
  }

  protected SetName(name: string): void {
    this.name.set(name);
    this._mistake.set('');
    this.saving.clear();
  }

  protected async Save(): Promise<void> {
    const labelText = this.name().trim();
    if (!labelText) return this._Wrong('Enter a name.');
    if (labelText.length > longestLabel) return this._Wrong(`Enter a name of at most ${longestLabel} characters.`);
    if (labelText === this.label()) return this.OnLabelFormEvent.emit('cancelled');
    if (await this.saving.run(labelText)) this.OnLabelFormEvent.emit('saved');
    else returnFocus(this._field()?.nativeElement);
  }

  protected async Delete(): Promise<void> {
    const sure = await this._overlay()?.Ask(DeleteConfirmOv, {
      title: 'Delete this label?',
      content: 'It is removed from all transactions and rules that have it. The transactions stay.',
    });
    if (sure && (await this.deletion.run(this.id()))) this.OnLabelFormEvent.emit('deleted');
  }

  private _Wrong(text: string): void {
    this._mistake.set(text);
    this._field()?.nativeElement.focus();
  }
}
