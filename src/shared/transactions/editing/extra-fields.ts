/*
 * Shows a transaction's priority, labels and note and reports edits to them, without keeping a
 * copy of its own. Values come in as inputs, and an edit leaves through `changed`. The parent must
 * apply it and pass the result back in, because the next label edit is worked out from the current
 * inputs.
 */
import { Component, inject, input, output } from '@angular/core';
import type { Priority, TransactionRecord } from '../../../../contract/transactions.ts';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { uniqid } from '../../util/uniqid';
import { noteFor, withLabel } from '../notes/hashtags';
import { NoteHashtagEditorComponent } from '../notes/note-hashtag-editor';
import { priorities } from './edit-changes';
import { LabelField } from './label-field';

/** What members add to a transaction, whether it is new or not: its priority, labels and note. */
@Component({
  selector: 'extra-fields',
  imports: [LabelField, NoteHashtagEditorComponent, pageParts],
  template: `
    @if (priority() !== null) {
      <radio-group
        headed
        question="Priority"
        [answers]="priorities"
        [value]="priority()"
        (valueChange)="changed.emit({ priority: $event })"
      />
    }
    <label-field [labels]="labels()" (labelsChange)="SetLabel($event)" />
    <div>
      <label class="qf-label" [for]="note_id">{{ note_label() }}</label>
      <note-hashtag-editor
        [input_id]="note_id"
        [value]="note()"
        (valueChange)="changed.emit({ note: $event })"
        (labelCommitted)="AddLabel($event)"
      />
    </div>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ExtraFields {
  /** Null for what has none, such as income. */
  readonly priority = input.required<Priority | null | undefined>();
  readonly labels = input.required<string[]>();
  readonly note = input.required<string>();
  readonly note_label = input('Note');
  /**
   * Carries only the fields that an edit touched, so it has to be merged into the record, not put
   * in its place.
   */
  readonly changed = output<Partial<Pick<TransactionRecord, 'priority' | 'labels' | 'note'>>>();

  protected readonly priorities = priorities;
  protected readonly note_id = uniqid('note-');
  private readonly _service = inject(TransactionsService);

  /** Removing a label also removes its hashtag from the note. */
  protected SetLabel(labels: string[]): void {
    // `labels` is the new list while `this.labels()` is still the old one. Both fields leave in
    // one event, so the parent never holds the new labels with the old note.
    this.changed.emit({ labels, note: noteFor(labels, this.labels(), this.note(), this._service.GetLabelNames()) });
  }

  protected AddLabel(typed: string): void {
    // The note is left out because the editor reports its text through its own event.
    this.changed.emit({ labels: withLabel(this.labels(), typed, this._service.GetLabelNames()) });
  }
}
