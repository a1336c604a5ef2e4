/*
 * Each input event emits the new text and then looks at the hashtag around the cursor. That query
 * decides whether the list is open and what it offers; the keyboard and the mouse both choose
 * through `Pick`, which rewrites the textarea and emits text and label. The parent owns the note:
 * the coloured marks are computed from `value`, so they follow only when the parent passes the
 * emitted text back.
 */
import { Component, computed, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import { uniqid } from '../../util/uniqid';
import { completed, finishedHashtag, hashtagAt, pieces } from './hashtags';

const most_suggestions = 5;

/** A note. Typing "#" suggests the member's labels, and the word after it becomes a label. */
@Component({
  selector: 'note-hashtag-editor',
  template: `
    <div class="qf-field">
      <div class="marks" aria-hidden="true">
        @for (piece of pieces(); track $index) {
          <span [class.tag]="piece.tag">{{ piece.text }}</span>
        }
      </div>
      <textarea
        #field
        rows="2"
        aria-autocomplete="list"
        [id]="input_id()"
        [value]="value()"
        [attr.aria-controls]="items().length ? list_id : null"
        [attr.aria-activedescendant]="items().length ? list_id + activeIndex() : null"
        (input)="onEditorInput($event)"
        (keydown)="onEditorKeydown($event)"
        (blur)="currentQuery.set(null)"
      ></textarea>
    </div>
    @if (items().length) {
      <ul role="listbox" aria-label="Labels" [id]="list_id">
        @for (item of items(); track item; let i = $index) {
          <li
            role="option"
            [id]="list_id + i"
            [class.active]="i === activeIndex()"
            [attr.aria-selected]="i === activeIndex()"
            (mousedown)="$event.preventDefault(); Pick(item)"
          >
            @let at = item.toLowerCase().indexOf(query().toLowerCase());
            <span
              >#{{ item.slice(0, at) }}<b>{{ item.slice(at, at + query().length) }}</b
              >{{ item.slice(at + query().length) }}</span
            >
          </li>
        }
      </ul>
    }
  `,
  styleUrl: 'note-hashtag-editor.scss',
})
export class NoteHashtagEditorComponent {
  readonly value = input.required<string>();
  readonly input_id = input.required<string>();
  readonly valueChange = output<string>();
  /** The member has chosen a suggestion, or finished typing a hashtag. */
  readonly labelCommitted = output<string>();

  /**
   * Option ids are this id plus their index, which is how the textarea points to the active
   * option.
   */
  protected readonly list_id = uniqid('hashtags-');
  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  /** An invisible character at the end gives an empty last line its height. */
  protected readonly pieces = computed(() => [
    ...pieces(this.value(), this._service.GetLabelNames()),
    { text: '\u200b', tag: false },
  ]);

  /** The text after "#" while a hashtag is being typed; null otherwise. */
  protected readonly currentQuery = signal<string | null>(null);
  protected readonly query = computed(() => this.currentQuery() ?? '');
  /**
   * An index into `items`, which wraps around at both ends.
   */
  protected readonly activeIndex = signal(0);
  protected readonly items = computed(() => {
    // Null closes the list, while an empty query, right after "#", offers the first labels.
    const query = this.currentQuery();
    if (query === null) return [];
    const labels = this._service.GetLabelNames(query);
    // Offers the typed text as a new label.
    return labels.length || !query ? labels.slice(0, most_suggestions) : [query];
  });

  protected onEditorInput(event: Event): void {
    // Read from the textarea, since `value` still holds the text from before this input.
    const { value, selectionStart: caret } = this._field().nativeElement;
    this.valueChange.emit(value);
    // While text is being deleted, don't suggest labels or finish hashtags.
    const deletes = (event as InputEvent).inputType?.startsWith('delete');
    // The new list can be shorter, so an old index could point past its end.
    this.activeIndex.set(0);
    this.currentQuery.set(deletes ? null : (hashtagAt(value, caret)?.query ?? null));
    // After "#trip" a space or comma makes this "trip", while the query above has just become null
    // and closed the list.
    const finished = deletes ? null : finishedHashtag(value, caret);
    if (finished) this.labelCommitted.emit(finished);
  }

  protected onEditorKeydown(event: KeyboardEvent): void {
    const query = this.currentQuery();
    // With the list closed, Enter and the arrow keys keep their usual effect in the textarea.
    if (query === null) return;
    const items = this.items();
    // Undefined if there are no labels and only "#" was typed. Enter then starts a new line as
    // usual.
    const item = items[this.activeIndex()];
    if (event.key === 'Escape') {
      // Only the list should close, not the dialog around it.
      event.stopPropagation();
      // The typed text stays, and the next typed character of the hashtag opens the list again.
      this.currentQuery.set(null);
    } else if (event.key === 'Enter' && (item || query)) {
      // Otherwise Enter would also put a line break into the note.
      event.preventDefault();
      this.Pick(item ?? query);
    } else if (items.length && (event.key === 'ArrowDown' || event.key === 'ArrowUp')) {
      event.preventDefault();
      // Going up is a step of one less than the length, which keeps the remainder from being
      // negative: with 5 items, 0 goes to (0 + 4) % 5 = 4, and 3 goes to 7 % 5 = 2.
      const step = event.key === 'ArrowDown' ? 1 : items.length - 1;
      this.activeIndex.update((at) => (at + step) % items.length);
    }
  }

  /**
   * Needs the textarea's cursor to be still at the hashtag. The options prevent the default of
   * mousedown for this reason: the field keeps the focus, and its blur handler doesn't close the
   * list before the choice is made.
   */
  protected Pick(label: string): void {
    const field = this._field().nativeElement;
    const { text, caret } = completed(field.value, field.selectionStart, label);
    // Setting the value moves the cursor to the end, so the selection must be set afterwards. It
    // also fires no input event, which is why the text and the label are emitted here, and the
    // label isn't reported a second time as finished.
    field.value = text;
    field.setSelectionRange(caret, caret);
    this.currentQuery.set(null);
    // The text goes first, as in `onEditorInput`, so the parent has the hashtag in its note when
    // the label arrives.
    this.valueChange.emit(text);
    this.labelCommitted.emit(label);
  }
}
