/*
 * Shows names as removable tags and offers a field for more, either free text or places checked
 * against a search. The parent owns the list: additions and removals emit a new one through
 * `namesChange`, and the tags follow when it comes back through `names`. Free text goes straight
 * to `addTag`. A place gets there only if a search has returned it, either as a picked suggestion
 * or as the single match for the typed text.
 */
import {
  booleanAttribute,
  Component,
  computed,
  type ElementRef,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { isSameName, namesIn } from '../../../../contract/public-info.ts';
import { HttpFailure } from '../../../shared/api/api';
import { getLocation } from '../../../shared/data/location-search';
import { AutoComplete } from '../../../shared/forms/autocomplete/auto-complete-directive';
import { valueOf } from '../../../shared/forms/autocomplete/suggestion';
import { pageParts } from '../../../shared/forms/page-parts';
import { Tag } from '../../../shared/forms/toggles/tag';
import { uniqid } from '../../../shared/util/uniqid';
import { cleanInput } from '../../../shared/util/validators';

/**
 * Used both for the suggestions and in `TakePlace`, so the two agree on when a text is long enough
 * to search for.
 */
const shortestPlace = 3;
const unknown = 'Please choose a place from the list.';

/** A list of names that can be removed, and a field for adding another. For places, only known ones are accepted. */
@Component({
  selector: 'name-list',
  imports: [AutoComplete, pageParts, Tag],
  template: `
    <label class="qf-label" [for]="id">{{ label() }}</label>
    @if (names().length) {
      <div class="names">
        @for (name of names(); track name) {
          <ng-tag tagged [text]="cleanInput(name)" (taggedChange)="Remove(name)" />
        }
      </div>
    }
    <div class="qf-field" [class.bad]="message()" [attr.aria-busy]="acLocationLoading() ? true : null">
      @if (places()) {
        <input
          #field
          type="text"
          ngAcSelectOrEnter
          [id]="id"
          [placeholder]="placeholder()"
          [attr.aria-invalid]="message() ? true : null"
          [attr.aria-describedby]="message() ? id + '-message' : null"
          [ngAcMinChars]="shortestPlace"
          [ngAcSrc]="checkLocation"
          (ngAcSelect)="TakePlace(valueOf($event))"
          (input)="wrong.set('')"
          (blur)="LeavePlace(field.value)"
        />
        @if (acLocationLoading()) {
          <span class="loadactive"></span>
        }
      } @else {
        <input
          #field
          type="text"
          autocomplete="off"
          enterkeyhint="done"
          [id]="id"
          [placeholder]="placeholder()"
          [attr.aria-invalid]="message() ? true : null"
          [attr.aria-describedby]="message() ? id + '-message' : null"
          (keydown.enter)="$event.preventDefault(); addTag(field.value)"
          (blur)="addTag(field.value)"
        />
        <!-- Keeps the focus in the field, so that the member can type the next name. -->
        <button
          class="qf-icon-btn"
          type="button"
          [attr.aria-label]="'Add to ' + label()"
          (mousedown)="$event.preventDefault()"
          (click)="addTag(field.value); field.focus()"
        >
          <qf-icon [src]="plus" />
        </button>
      }
    </div>
    @if (message(); as text) {
      <field-message [id]="id + '-message'" [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .names {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-bottom: 8px;
    }
    ng-tag {
      max-width: 100%;
    }
    .loadactive {
      width: 48px;
      height: 24px;
    }
  `,
})
export class NameList {
  readonly label = input.required<string>();
  readonly names = input.required<readonly string[]>();
  readonly placeholder = input('');
  readonly problem = input('');
  /**
   * `booleanAttribute` lets the bare attribute `places` in a template mean true.
   */
  readonly places = input(false, { transform: booleanAttribute });
  readonly namesChange = output<string[]>();
  /** What is wrong with a typed place that isn't on the list yet. */
  readonly wrong = model('');

  protected readonly id = uniqid('names-');
  protected readonly plus = plus;
  protected readonly cleanInput = cleanInput;
  protected readonly valueOf = valueOf;
  protected readonly shortestPlace = shortestPlace;
  /** The current request for suggestions. */
  protected readonly acLocationLoading = signal<Promise<string[]> | null>(null);
  /**
   * A problem with the text being typed takes precedence over the one passed in by the parent.
   */
  protected readonly message = computed(() => this.wrong() || this.problem());

  /**
   * Both variants of the input in the template are called `field`, so this finds whichever is
   * rendered.
   */
  private readonly _field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  /**
   * Collects the results of all searches so far, so a place from an earlier search is still
   * accepted without another request.
   */
  private readonly _suggested = new Set<string>();

  /**
   * An arrow function, because the template passes it on as a value and `this` must still be the
   * component.
   */
  protected readonly checkLocation = async (term: string): Promise<string[]> => {
    const request = getLocation(term);
    this.acLocationLoading.set(request);
    try {
      const places = await request;
      for (const place of places) this._suggested.add(place);
      return places;
    } finally {
      // Searches can overlap. An older one that finishes late must not end the loading state of a
      // newer one, so only the latest request clears it.
      this.acLocationLoading.update((latest) => (latest === request ? null : latest));
    }
  };

  /** Adds a place: either a suggestion, or the typed text if it matches exactly one place. */
  protected async TakePlace(typed: string): Promise<void> {
    // A known suggestion needs no further search.
    if (this._suggested.has(typed)) return this.addTag(typed);
    if (!typed.trim()) return;
    // The member may go on typing during the search, and an answer for an older text must neither
    // add a tag nor show a problem.
    const isCurrent = (): boolean => this._field().nativeElement.value === typed;
    try {
      // A text of fewer than three characters isn't searched for and ends up as unknown. Taking
      // two results is enough to tell a single match from an ambiguous one.
      const [place, another] = typed.length < shortestPlace ? [] : await this.checkLocation(typed);
      if (!isCurrent()) return;
      if (place && !another) this.addTag(place);
      else this.wrong.set(unknown);
    } catch (failure) {
      // A failed request is shown at the field; any other error is passed on instead of being
      // hidden.
      if (!(failure instanceof HttpFailure)) throw failure;
      if (isCurrent()) this.wrong.set(failure.message);
    }
  }

  /**
   * Leaving the field starts no search. Text that isn't a known place stays for correction, and a
   * more specific problem already shown, such as a failed request, is kept.
   */
  protected LeavePlace(typed: string): void {
    if (this._suggested.has(typed)) this.addTag(typed);
    else if (typed.trim()) this.wrong.update((problem) => problem || unknown);
  }

  /**
   * Clears the field even if nothing is added. That also matters for the blur that follows Enter
   * or the button: it finds an empty field rather than the same text again.
   */
  protected addTag(typed: string): void {
    this._field().nativeElement.value = '';
    this.wrong.set('');
    // One text can hold several names. Those already listed are skipped, so typing just 'Acme'
    // when it is in the list emits nothing.
    const added = namesIn(typed).filter((name) => !this.names().some((known) => isSameName(known, name)));
    if (added.length) this.namesChange.emit([...this.names(), ...added]);
  }

  protected Remove(name: string): void {
    this.namesChange.emit(this.names().filter((entry) => entry !== name));
    // The removed tag takes its button with it, so the focus moves to the field instead of getting
    // lost.
    this._field().nativeElement.focus();
  }
}
