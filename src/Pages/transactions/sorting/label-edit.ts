import { Component, computed, ElementRef, effect, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import pencil from '@phosphor-icons/core/regular/pencil-simple.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { Icon } from '../../../shared/display/icon';
import { FieldMessage } from '../../../shared/forms/field-message';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';

export type LabelFormEvent = 'saved' | 'deleted' | 'cancelled';

const longest = 40;

/** A label: either its name, or the form for changing it. The id -1 stands for a new label. */
@Component({
  selector: 'label-edit',
  imports: [FieldMessage, Icon, ngModalDialog],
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
  protected readonly longest = longest;
  protected readonly is_new = computed(() => this.id() === -1);
  protected readonly is_form = computed(() => this.is_new() || this.is_edit());
  protected readonly name = linkedSignal(() => (this.is_form() ? this.label() : ''));
  protected readonly error = linkedSignal({ source: this.is_form, computation: () => '' });
  protected readonly busy = signal<'save' | 'delete' | null>(null);

  private readonly _field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly _row = viewChild<ElementRef<HTMLButtonElement>>('row');
  private readonly _overlay = viewChild(ngModalDialog);
  private _request = { name: '', id: '' };

  constructor() {
    let was_form = false;
    effect(() => {
      const is_form = this.is_form();
      if (is_form) this._field()?.nativeElement.focus();
      // Returns the focus to the label, unless another form was opened in the meantime.
      else if (was_form && (!document.activeElement || document.activeElement === document.body))
        this._row()?.nativeElement.focus();
      was_form = is_form;
    });
  }

  protected async Save(): Promise<void> {
    const labelText = this.name().trim();
    if (!labelText) return this._Wrong('Enter a name.');
    if (labelText.length > longest) return this._Wrong(`Enter a name of at most ${longest} characters.`);
    if (labelText === this.label()) return this.OnLabelFormEvent.emit('cancelled');
    if (labelText !== this._request.name) this._request = { name: labelText, id: crypto.randomUUID() };
    const options = { method: 'POST', retry: 1, events: false } as const;
    await this._Send('save', async () =>
      accepted(
        this.is_new()
          ? await API.fetchV3({
              ...options,
              action: 'budgeting/labels',
              data: { requestId: this._request.id, labelText },
            })
          : await API.fetchV3({
              ...options,
              action: 'budgeting/labels/:id',
              params: { id: String(this.id()) },
              data: { labelText },
            }),
      ),
    );
  }

  protected async Delete(): Promise<void> {
    if (this.busy()) return;
    const sure = await this._overlay()?.Ask(DeleteConfirmOv, {
      title: 'Delete this label?',
      content: 'It is removed from all transactions and rules that have it. The transactions stay.',
    });
    if (!sure) return;
    await this._Send('delete', async () =>
      accepted(
        await API.fetchV3({
          method: 'DELETE',
          action: 'budgeting/labels/:id',
          params: { id: String(this.id()) },
          events: false,
        }),
      ),
    );
  }

  private async _Send(what: 'save' | 'delete', send: () => Promise<object>): Promise<void> {
    if (this.busy()) return;
    this.busy.set(what);
    this.error.set('');
    try {
      await send();
      this.OnLabelFormEvent.emit(what === 'save' ? 'saved' : 'deleted');
    } catch (failure) {
      this._Wrong(failure instanceof HttpFailure ? failure.message : `This couldn't be ${what}d.`);
    } finally {
      this.busy.set(null);
    }
  }

  private _Wrong(text: string): void {
    this.error.set(text);
    this._field()?.nativeElement.focus();
  }
}
