/*
 * Creates, renames or deletes one label and reports the outcome through a single output, closed.
 * The draft holds the name and does the checking and saving, while deletion is a separate change
 * with its own busy state and problem. Both act on the id input, and the label input is the
 * starting text as well as the value that Save compares with. The form doesn't hide itself; the
 * parent has to react to the event.
 */
import { afterNextRender, Component, input, output } from '@angular/core';
import { longestLabel } from '../../../../contract/labels.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';

export type LabelFormEvent = 'saved' | 'deleted' | 'cancelled';

/**
 * Gives the message for a name, or an empty string if it can be used. It expects a trimmed name:
 * untrimmed, a name of spaces would pass as filled in.
 */
function problemOf(name: string): string {
  if (!name) return 'Enter a name.';
  return name.length > longestLabel ? `Enter a name of at most ${longestLabel} characters.` : '';
}

/** The form for a label. The id -1 stands for a new one. */
@Component({
  selector: 'label-form',
  imports: [pageParts],
  template: `
    <form [formRoot]="input.fields" (submit)="Save()" (keydown.escape)="closed.emit('cancelled')">
      <div>
        <qf-text-field [label]="id() === -1 ? 'New label' : 'Label name'" [formField]="input.fields.name" />
        <div class="count qf-caption" [class]="input().name.length > longest ? 'color-red' : 'qf-muted'">
          {{ input().name.length }} / {{ longest }}
        </div>
      </div>
      <div class="qf-dialog-actions">
        @if (input.problem() || deletion.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        @if (id() !== -1) {
          <button class="qf-button red" type="button" [busy]="deletion.busy()" (click)="Delete()">Delete</button>
        }
        <button class="qf-button grey-dark" type="button" (click)="closed.emit('cancelled')">Cancel</button>
        <button class="qf-button" [busy]="input.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    form {
      padding: 14px 20px 18px;
    }
    .count {
      margin-top: 4px;
      text-align: right;
    }
    /* Keeps the three buttons on one line, if there is room. */
    .qf-dialog-actions {
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 5.5rem), 1fr));
    }
  `,
})
export class LabelForm {
  readonly id = input.required<number>();
  readonly label = input('');
  readonly closed = output<LabelFormEvent>();

  protected readonly longest = longestLabel;
  private readonly _dialog = dialogHost();
  protected readonly input = draft({
    start: () => ({ name: this.label() }),
    check: ({ name }) => ({ name: problemOf(name.trim()) }),
    send: ({ name }, once): Promise<object> => {
      // Creating and renaming send the same body and differ only in the address. The const
      // assertion keeps the method as the literal type 'POST'; without it the type would widen to
      // string.
      const options = { method: 'POST', data: { labelText: name.trim() }, ...once } as const;
      return this.id() === -1
        ? API.fetchV3({ ...options, action: 'budgeting/labels' })
        : API.fetchV3({ ...options, action: 'budgeting/labels/:id', params: { id: String(this.id()) } });
    },
    says: ({ name }) => [`the label “${name.trim()}”`, 'was saved'],
    // Puts the message of a refused request at the name field.
    refused: ({ message }) => ({ name: message }),
  });
  /**
   * Takes the id as an argument of run(), unlike the draft, which reads the input when it sends.
   */
  protected readonly deletion = change({
    send: (id: number, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/labels/:id', params: { id: String(id) }, ...once }),
    says: () => [`the label “${this.label()}”`, 'was deleted'],
  });

  constructor() {
    // The text field doesn't exist until the first render, so the focus can't be set in the
    // constructor itself.
    afterNextRender(() => this.input.fields.name().focusBoundControl());
  }

  protected async Save(): Promise<void> {
    // An unchanged name closes the form without a request: with the label 'Food', the input ' Food
    // ' is trimmed to 'Food' and counts as cancelled. The test for an empty name comes first
    // because a new label starts as '' and would otherwise equal its own start and close, instead
    // of going on to send().
    const name = this.input().name.trim();
    if (name && name === this.label()) this.closed.emit('cancelled');
    else if (await this.input.send()) this.closed.emit('saved');
  }

  protected async Delete(): Promise<void> {
    // Nothing is sent until the member confirms. The event follows only if run() gives a truthy
    // result; otherwise the form stays open and can show the problem.
    const sure = await this._dialog.Ask(DeleteConfirmOv, {
      title: 'Delete this label?',
      content: 'It is removed from all transactions and rules that have it. The transactions stay.',
    });
    if (sure && (await this.deletion.run(this.id()))) this.closed.emit('deleted');
  }
}
