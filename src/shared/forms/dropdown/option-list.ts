/*
 * Runs the open list: taps and keys become an index among the rendered options, which is either
 * highlighted or chosen. The highlight lives in the picker's `activeidx`, while focus stays on the
 * list and `aria-activedescendant` points to the entry. `_Options` reads the entries from the
 * page, so their order must match the indexes that `selectItem` expects.
 */
import { afterNextRender, Directive, ElementRef, inject, input, type Signal, type WritableSignal } from '@angular/core';

/** The picker to which the list belongs. */
interface Picker {
  optionid: string;
  /**
   * Negative while nothing is highlighted.
   */
  activeidx: WritableSignal<number>;
  activeId: Signal<string | null>;
  GetLabel(): string;
  selectItem(event: Event, index: number): void;
  clickExternalLink(event: Event): Promise<void>;
}

/** Letters typed within this time form one word, in milliseconds. */
const pause = 700;

/** The open list of a picker with a single choice. It handles taps and keys, and has the focus while it is open. */
@Directive({
  selector: '[option-list]',
  host: {
    class: 'qf-options',
    role: 'listbox',
    tabindex: '0',
    '[id]': 'dropdown().optionid',
    '[attr.aria-label]': 'dropdown().GetLabel()',
    '[attr.aria-activedescendant]': 'dropdown().activeId()',
    '(click)': '_Tap($event)',
    '(keydown)': '_Key($event)',
  },
})
export class OptionList {
  readonly dropdown = input.required<Picker>({ alias: 'option-list' });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _word = '';
  /**
   * Starts one pause in the past, so that even a key at time 0 begins a new word.
   */
  private _last_letter = -pause;

  constructor() {
    // Focus and scrolling need the rendered list and its options.
    afterNextRender(() => {
      this._host.focus({ preventScroll: true });
      this._Highlight(this.dropdown().activeidx());
    });
  }

  protected _Tap(event: Event): void {
    this._Choose(
      event,
      this._Options().findIndex((option) => option.contains(event.target as Node)),
    );
  }

  protected _Key(event: KeyboardEvent): void {
    const { key, timeStamp } = event;
    const at = this.dropdown().activeidx();
    const last = this._Options().length - 1;
    const moves: Record<string, number> = {
      ArrowDown: at + 1,
      ArrowUp: at - 1,
      PageDown: at + 10,
      PageUp: at - 10,
      Home: 0,
      End: last,
    };
    const move = moves[key];
    const types = timeStamp - this._last_letter < pause;
    // Keeps moves inside the list: with four entries and the second highlighted, PageDown gives 11
    // and ends at 3, PageUp gives -9 and ends at 0.
    if (move !== undefined) this._Highlight(Math.max(0, Math.min(move, last)));
    else if (key === 'Enter' || (key === ' ' && !types)) this._Choose(event, at);
    else if (key.length === 1 && !event.ctrlKey && !event.metaKey) {
      this._word = (types ? this._word : '') + key.toLowerCase();
      this._last_letter = timeStamp;
      this._Highlight(this._Find(at));
    } else return;
    event.preventDefault();
  }

  /**
   * Finds the next choice that starts with the typed letters. A first letter starts the search after the highlighted
   * choice.
   */
  private _Find(at: number): number {
    const texts = this._Options().map(({ textContent }) => textContent.trim().toLowerCase());
    // With "Mars", "May" and "Moon" and the first highlighted, "m" searches from 1 and finds
    // "May"; "mo" then searches from 1 again and finds "Moon" at 2. The lower limit matters when
    // nothing is highlighted, because `slice(-1)` would look at the last entry only.
    const from = Math.max(0, this._word.length === 1 ? at + 1 : at);
    const fits = (text: string): boolean => text.startsWith(this._word);
    const next = texts.slice(from).findIndex(fits);
    // Without a match further down, the search starts over at the top. If that fails too, -1
    // leaves the highlight where it is.
    return next < 0 ? texts.findIndex(fits) : from + next;
  }

  private _Highlight(index: number): void {
    if (index < 0) return;
    this.dropdown().activeidx.set(index);
    this._Options()[index]?.scrollIntoView({ block: 'nearest' });
  }

  private _Choose(event: Event, index: number): void {
    if (index < 0) return;
    // The entry that leads to another page is an option too, but its index must not reach
    // `selectItem`.
    if (this._Options()[index]?.hasAttribute('data-external')) void this.dropdown().clickExternalLink(event);
    else this.dropdown().selectItem(event, index);
  }

  private _Options(): HTMLElement[] {
    return [...this._host.querySelectorAll<HTMLElement>('[role=option]')];
  }
}
