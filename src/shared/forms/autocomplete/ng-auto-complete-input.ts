/*
 * Wraps a text input and the suggestion directive in one component that reports both chosen and
 * typed text. The signal `typed` holds the current text: the bound value, each input event and
 * each chosen suggestion write to it, and leaving the input reads it. Owners get suggestions and
 * typed terms through the same output, and `takenText` turns either into plain text.
 */
import { booleanAttribute, Component, input, linkedSignal, numberAttribute, output } from '@angular/core';
import { AutoComplete, type SuggestionSource } from './auto-complete-directive';
import { type Suggestion, valueOf } from './suggestion';

/** The typed text, if no suggestion was chosen. */
export interface TypedTerm {
  term: string;
  source: Event;
}

/** The text of the chosen suggestion, or the typed text. */
export const takenText = (choice: Suggestion | TypedTerm): string =>
  typeof choice === 'object' && 'term' in choice ? choice.term : valueOf(choice);

/** Suggests all names that contain the term. */
export const containing =
  (names: readonly string[]): SuggestionSource =>
  (term) =>
    names.filter((name) => name.toLowerCase().includes(term.toLowerCase()));

/** An input with suggestions. When members leave it, the typed text counts as their choice. */
@Component({
  selector: 'ng-autocomplete-input',
  imports: [AutoComplete],
  template: `
    <div class="qf-field" [class.bad]="invalid()" [attr.aria-busy]="searching()">
      <input
        type="text"
        [attr.id]="input_id() || null"
        [placeholder]="placeholder()"
        [attr.aria-label]="input_id() ? null : placeholder()"
        [attr.aria-invalid]="invalid() ? true : null"
        [value]="typed()"
        [ngAcSrc]="ngAcSrc()"
        [ngAcMinChars]="minchars()"
        [ngAcClass]="class_name()"
        [ngAcParent]="parent()"
        [ngAcOffset]="offset()"
        [ngAcSelectOrEnter]="selectorenter()"
        (ngAcSelect)="onSelectEvent($event)"
        (keydown.enter)="onEnterEvent($event)"
        (input)="onUserInput($event)"
        (blur)="onBlurEvent($event)"
      />
      @if (searching()) {
        <span class="loadactive"></span>
      }
    </div>
  `,
  styles: `
    :host {
      display: inline-block;
    }
    :host(.full) {
      display: block;
    }
    .loadactive {
      width: 48px;
      height: 24px;
    }
  `,
  host: { '[class.full]': 'full()' },
})
export class ngAutoCompleteInput {
  readonly ngAcSrc = input.required<SuggestionSource>({ alias: 'source' });
  readonly value = input('');
  readonly placeholder = input('');
  /** The id of the input, for a label outside this component. */
  readonly input_id = input('', { alias: 'input-id' });
  /**
   * On unless the owner passes false, since leaving the attribute out keeps the default.
   */
  readonly full = input(true, { transform: booleanAttribute });
  readonly invalid = input(false, { transform: booleanAttribute });
  readonly searching = input(false, { transform: booleanAttribute });
  readonly minchars = input(3, { transform: numberAttribute });
  readonly selectorenter = input(false, { transform: booleanAttribute });
  /**
   * Goes to the list, not to the input. A value from the owner replaces both default classes.
   */
  readonly class_name = input('autocomplete-list offset-parent', { alias: 'class' });
  readonly parent = input('use-parent');
  readonly offset = input({ top: 0, left: 0 });

  /**
   * Can emit twice for one choice: first the suggestion, then its text as a typed term when the
   * input loses focus.
   */
  readonly onSelect = output<Suggestion | TypedTerm>();
  readonly onEnter = output<Event>();
  readonly onBlur = output<Event>();
  readonly onInput = output<TypedTerm>();

  /**
   * Can be changed here, but starts again from `value` when the owner binds a different one. With
   * "Blue" bound, typing "Blue H" stays until the owner's value changes.
   */
  protected readonly typed = linkedSignal(() => this.value());

  /**
   * Writing a chosen text into the input by code fires no input event, so it is stored here.
   * Otherwise, after typing "gre" and choosing "Greenleaf", the blur would report "gre".
   */
  onSelectEvent(event: Suggestion): void {
    this.typed.set(valueOf(event));
    this.onSelect.emit(event);
  }

  onEnterEvent(event: Event): void {
    this.onEnter.emit(event);
  }

  /**
   * Emits the term even if it is empty or was never edited, so owners must expect an empty string.
   */
  onBlurEvent(event: Event): void {
    this.onBlur.emit(event);
    this.onSelect.emit({ term: this.typed(), source: event });
  }

  onUserInput(event: Event): void {
    this.typed.set((event.target as HTMLInputElement).value);
    this.onInput.emit({ term: this.typed(), source: event });
  }
}
