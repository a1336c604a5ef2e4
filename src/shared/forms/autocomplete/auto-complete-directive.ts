import {
  afterNextRender,
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  numberAttribute,
  output,
} from '@angular/core';
import { autoComplete } from './auto-complete';
import type { Suggestion } from './suggestion';

export type SuggestionSource = (term: string) => readonly Suggestion[] | Promise<readonly Suggestion[]>;

/** Shows suggestions for the text in this input. Members can also type something else. */
@Directive({ selector: 'input[ngAcSrc]', host: { '(keydown.enter)': '_Enter($event)' } })
export class AutoComplete {
  readonly ngAcSrc = input.required<SuggestionSource>();
  /** Enter accepts the typed text if no suggestion is highlighted. */
  readonly ngAcSelectOrEnter = input(false, { transform: booleanAttribute });
  readonly minchars = input(2, { alias: 'ngAcMinChars', transform: numberAttribute });
  readonly classes = input('autocomplete-list', { alias: 'ngAcClass' });
  /** The element that contains the list: the input's parent, or the closest ancestor that matches this selector. */
  readonly parent = input('use-parent', { alias: 'ngAcParent' });
  readonly offset = input({ top: 0, left: 0 }, { alias: 'ngAcOffset' });
  readonly ngAcSelect = output<Suggestion>();
  readonly ngAcExpanded = output<boolean>();

  private readonly _input = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private _list?: autoComplete;

  constructor() {
    afterNextRender(() => {
      this._list = new autoComplete(this._input, {
        minChars: this.minchars(),
        classes: this.classes(),
        offset: this.offset(),
        root: this.parent() === 'use-parent' ? null : this._input.closest<HTMLElement>(this.parent()),
        // A cancelled or failed search isn't cached, so the next key searches again.
        source: (term, suggest) =>
          void Promise.resolve(this.ngAcSrc()(term)).then(
            suggest,
            () => this._input.value === term && this._list?.close(),
          ),
        onSelect: (_event, _value, _element, _index, item) => this.ngAcSelect.emit(item),
        onExpanded: (open) => this.ngAcExpanded.emit(open),
      });
    });
    inject(DestroyRef).onDestroy(() => this._list?.destroy());
  }

  protected _Enter(event: Event): void {
    if (!this.ngAcSelectOrEnter() || event.defaultPrevented) return;
    event.preventDefault();
    this._list?.close();
    this.ngAcSelect.emit(this._input.value);
  }
}
