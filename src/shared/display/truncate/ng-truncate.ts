import {
  booleanAttribute,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import DOMPurify from 'dompurify';
import { events } from '../../core/events';
import { breakWords, type BreakWords, cutWords, removeAfter, takeMarker, wordLimit } from './cut';

/** For texts by our editors. Drawings and data for search engines are allowed; scripts, forms and styles aren't. */
const settings = {
  USE_PROFILES: { html: true, svg: true, svgFilters: true },
  ALLOW_UNKNOWN_PROTOCOLS: true,
  KEEP_CONTENT: true,
  ADD_TAGS: ['meta', 'noscript'],
  ADD_ATTR: ['content', 'itemprop', 'itemtype', 'itemscope', 'id', 'name', 'target'],
  FORBID_TAGS: ['form', 'style'],
  FORBID_ATTR: ['style'],
  RETURN_DOM_FRAGMENT: true as const,
};

/**
 * Shortens a long text from the service so that it fits the screen, with "show more" and "show less".
 *
 *     <div [ng-truncate]="introduction" [breakwords-static]="54" (onExpand)="opened = $event"></div>
 */
@Directive({
  selector: '[ng-truncate]',
  exportAs: 'ngTruncate',
  host: {
    '(click)': 'Expand($event)',
    '(keydown.enter)': 'Expand($event)',
    '(keydown.space)': 'Expand($event)',
    '(window:resize)': '_width.set(_WindowWidth())',
  },
})
export class ngTruncate {
  readonly content = input<string | null | undefined>('', { alias: 'ng-truncate' });
  /** Editors can mark where to cut: "[chop]" for windows of at least this width, "[mobilechop]" for narrower ones. */
  readonly breakpoint = input(768);
  readonly breakwords = input<BreakWords>(breakWords);
  readonly breakwords_static = input<number>(undefined, { alias: 'breakwords-static' });
  /** If false, the text is only cut at a marker. */
  readonly auto_trim = input(true, { alias: 'auto-trim', transform: booleanAttribute });
  /** Lets the page expand and collapse the text. */
  readonly expand_content = input<boolean>(undefined, { alias: 'expand-content' });
  /** The text of the button; if it is empty, there is no button. */
  readonly expand_text = input('show more', { alias: 'expand-button' });
  readonly collapse_text = input('show less', { alias: 'collapse-button' });

  readonly onExpand = output<boolean>();
  /** Whether part of the text is hidden. */
  readonly hasExpandButton = output<boolean>();
  /** Emits "expanded", "truncated" or "whole". */
  readonly onContent = output<string>();

  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _destroyed = inject(DestroyRef);
  private readonly _expanded = signal(false);
  protected readonly _width = signal(this._WindowWidth());

  constructor() {
    effect(() => {
      const open = this.expand_content();
      if (open !== undefined) untracked(() => this._Open(open));
    });
    effect(() => this._Draw());
  }

  Expand(event: Event): void {
    const { target } = event;
    if (!(target instanceof Element) || !target.classList.contains('js-trunc-char')) return;
    event.preventDefault();
    event.stopPropagation();
    this._Open(!this._expanded());
    // The button that had the focus was replaced, so focus the new one.
    requestAnimationFrame(() =>
      this._element.querySelector<HTMLElement>('.js-trunc-char')?.focus({ preventScroll: true }),
    );
  }

  private _Open(open: boolean): void {
    if (open === this._expanded() || !this.content()) return;
    this._expanded.set(open);
    this.onExpand.emit(open);
    events.emit('$shortcodes:set');
  }

  private _Draw(): void {
    const fragment = DOMPurify.sanitize(this.content() ?? '', settings) ?? new DocumentFragment();
    const marks = { wide: takeMarker(fragment, '[chop]'), narrow: takeMarker(fragment, '[mobilechop]') };
    if (this._expanded()) {
      if (this.collapse_text())
        fragment.append(this._Break(), this._Button(this.collapse_text(), 'js-trunc-char-less'));
      this._element.replaceChildren(fragment);
      requestAnimationFrame(() => this._destroyed.destroyed || this.onContent.emit('expanded'));
      return;
    }

    const limit = this.breakwords_static() ?? wordLimit(this.breakwords(), this._width());
    const marked = this._width() >= this.breakpoint() ? marks.wide : (marks.narrow ?? marks.wide);
    const whole = fragment.textContent.trim().length;
    const end = marked ?? (this.auto_trim() ? cutWords(fragment, limit) : null);
    if (end) removeAfter(end, fragment);
    const is_cut = fragment.textContent.trim().length < whole;
    if (end && is_cut) this._AddMore(end);
    this._element.replaceChildren(fragment);
    untracked(() => {
      this.hasExpandButton.emit(is_cut);
      this.onContent.emit(is_cut ? 'truncated' : 'whole');
    });
  }

  private _AddMore(end: Text): void {
    // After a sentence, two more dots are enough, because it ends with one.
    const dots = end.data.includes('.') ? '..' : '...';
    const text = this.expand_text();
    // A button may not be inside a link, so place it after the link.
    const place = end.parentElement?.closest('a, button') ?? end;
    place.after(text ? this._Button(`${dots} ${text}`, '', 'Show more of this text') : dots);
  }

  private _Break(): HTMLElement {
    const line = document.createElement('br');
    line.className = 'js-trunc-br';
    return line;
  }

  private _Button(text: string, name: string, label?: string): HTMLElement {
    const button = document.createElement('span');
    button.className = `js-trunc-char cursor-pointer ${name}`.trim();
    button.role = 'button';
    button.tabIndex = 0;
    if (label) button.ariaLabel = label;
    button.textContent = text;
    return button;
  }

  protected _WindowWidth(): number {
    return window.innerWidth;
  }
}
