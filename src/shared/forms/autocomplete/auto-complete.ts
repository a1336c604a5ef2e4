import { sanitizedNodes } from '../../util/sanitize';
import { uniqid } from '../../util/uniqid';
import { nextLogo } from '../../util/logos';
import { renderItem, type Suggestion } from './suggestion';

export interface AutoCompleteOptions {
  /** Loads suggestions and passes them to `suggest`. */
  source(term: string, suggest: (list: readonly Suggestion[]) => void): void;
  /** `item` is the suggestion, unchanged. */
  onSelect(event: Event, value: string, element: HTMLElement, index: number, item: Suggestion): void;
  minChars?: number;
  /** Milliseconds between the last key and the search. */
  delay?: number;
  /** Remembers the suggestions for each search. */
  cache?: boolean;
  renderItem?(item: Suggestion, search: string, index: number): string;
  onExpanded?(open: boolean): void;
  /** The element that contains the list, at its lower edge. The default is the input's parent. */
  root?: HTMLElement | null;
  /** Moves the list by this many pixels. */
  offset?: { top: number; left: number };
  classes?: string;
}

/** The list of suggestions below an input. The focus stays in the input. */
export class autoComplete {
  private readonly _options: AutoCompleteOptions &
    Required<Pick<AutoCompleteOptions, 'minChars' | 'delay' | 'cache' | 'renderItem'>>;
  private readonly _container = document.createElement('div');
  private readonly _id = uniqid('suggestions-');
  private readonly _ends = new AbortController();
  private readonly _had_autocomplete: string | null;

  private readonly _cache = new Map<string, readonly Suggestion[]>();
  private _last_val = '';
  private _timer?: ReturnType<typeof setTimeout>;
  /** Counts the searches, so that the answer to an older one isn't shown. */
  private _search = 0;
  private _shown: readonly Suggestion[] = [];
  private _active = -1;

  constructor(
    private readonly _input: HTMLInputElement,
    options: AutoCompleteOptions,
  ) {
    this._options = { minChars: 2, delay: 150, cache: true, renderItem, ...options };
    this._had_autocomplete = _input.getAttribute('autocomplete');
    _input.autocomplete = 'off';
    _input.role = 'combobox';
    _input.ariaAutoComplete = 'list';
    _input.ariaExpanded = 'false';
    _input.setAttribute('aria-controls', this._id);
    this._container.id = this._id;
    this._container.role = 'listbox';
    this._container.ariaLabel = 'Suggestions';
    this._container.className = options.classes ?? 'autocomplete-list';
    this._container.hidden = true;
    if (options.offset) this._container.style.translate = `${options.offset.left}px ${options.offset.top}px`;
    (options.root ?? _input.parentElement)?.append(this._container);

    const { signal } = this._ends;
    _input.addEventListener('input', () => this._Typed(), { signal });
    // Runs before all other handlers: if the list uses Enter or Escape, the page must not react to it.
    _input.addEventListener('keydown', (event) => this._Key(event), { signal, capture: true });
    _input.addEventListener('blur', () => this.close(), { signal });
    this._container.addEventListener('mousedown', (event) => this._Press(event), { signal });
    // "error" events don't bubble, so capture them.
    this._container.addEventListener('error', (event) => mendLogo(event.target), { signal, capture: true });
  }

  close(): void {
    clearTimeout(this._timer);
    this._search += 1;
    this._container.hidden = true;
    this._input.classList.remove('ac-opened');
    this._input.ariaExpanded = 'false';
    this._Highlight(-1);
    this._options.onExpanded?.(false);
  }

  destroy(): void {
    clearTimeout(this._timer);
    this._ends.abort();
    if (this._had_autocomplete === null) this._input.removeAttribute('autocomplete');
    else this._input.setAttribute('autocomplete', this._had_autocomplete);
    this._container.remove();
  }

  private _Typed(): void {
    const term = this._input.value;
    const { minChars, delay, cache, source } = this._options;
    if (term.length < minChars) {
      this._last_val = term;
      return this.close();
    }
    if (term === this._last_val) return;
    this._last_val = term;
    clearTimeout(this._timer);
    const search = (this._search += 1);
    const cached = cache ? this._Cached(term) : undefined;
    if (cached) return this._Show(cached);
    this._timer = setTimeout(() => {
      source(term, (list) => {
        if (cache) this._cache.set(term, list);
        if (search === this._search && term === this._input.value) this._Show(list);
      });
    }, delay);
  }

  private _Cached(term: string): readonly Suggestion[] | undefined {
    const answer = this._cache.get(term);
    if (answer) return answer;
    // If a shorter term found nothing, a longer one won't either.
    for (let length = term.length - 1; length > this._options.minChars; length -= 1) {
      const shorter = this._cache.get(term.slice(0, length));
      if (shorter?.length === 0) return shorter;
    }
    return undefined;
  }

  private _Show(list: readonly Suggestion[]): void {
    this._shown = list;
    if (!list.length) return this.close();
    const search = this._input.value;
    const markup = list.map((item, index) => this._options.renderItem(item, search, index));
    this._container.replaceChildren(sanitizedNodes(markup.join('')));
    this._Elements().forEach((element, index) => {
      element.id = `${this._id}-${index}`;
      element.role = 'option';
      element.tabIndex = -1;
    });
    this._container.hidden = false;
    this._input.classList.add('ac-opened');
    this._input.ariaExpanded = 'true';
    this._Highlight(-1);
    this._options.onExpanded?.(true);
    this._container.scrollIntoView({ block: 'nearest' });
  }

  private _Key(event: KeyboardEvent): void {
    const elements = this._Elements();
    if (this._container.hidden) {
      // The page uses what was typed, so suggestions that are still on their way would only be in the way.
      if (event.key === 'Enter') this.close();
      if (event.key === 'ArrowDown' && this._shown.length && this._last_val === this._input.value)
        this._Show(this._shown);
      return;
    }
    if (event.key === 'ArrowDown') this._Highlight((this._active + 1) % elements.length);
    else if (event.key === 'ArrowUp') this._Highlight((this._active < 1 ? elements.length : this._active) - 1);
    else if (event.key === 'Escape') this.close();
    else if (event.key === 'Enter') {
      const index =
        this._active < 0 ? elements.findIndex(({ classList }) => classList.contains('enter-default')) : this._active;
      if (index < 0) return this.close();
      this._Choose(event, index);
    } else return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  private _Press(event: MouseEvent): void {
    // Keeps the focus in the input. Otherwise the tap would close the list.
    event.preventDefault();
    if (event.button !== 0) return;
    const index = this._Elements().findIndex((element) => element.contains(event.target as Node));
    if (index >= 0) this._Choose(event, index);
  }

  private _Choose(event: Event, index: number): void {
    const element = this._Elements()[index];
    const item = this._shown[index];
    if (!element || item === undefined) return;
    const value = element.dataset['val'] ?? '';
    this._input.value = this._last_val = value;
    this._options.onSelect(event, value, element, index, item);
    this.close();
  }

  private _Highlight(index: number): void {
    this._active = index;
    const elements = this._Elements();
    elements.forEach((element, i) => {
      element.classList.toggle('active', i === index);
      element.ariaSelected = String(i === index);
    });
    elements[index]?.scrollIntoView({ block: 'nearest' });
    for (const owner of [this._container, this._input]) {
      if (index < 0) owner.removeAttribute('aria-activedescendant');
      else owner.setAttribute('aria-activedescendant', `${this._id}-${index}`);
    }
  }

  private _Elements(): HTMLElement[] {
    return [...this._container.querySelectorAll<HTMLElement>('.autocomplete-suggestion')];
  }
}

/** Logos of stocks exist in different formats, and some are missing. Tries the next one, or hides the picture. */
function mendLogo(picture: EventTarget | null): void {
  if (!(picture instanceof HTMLImageElement) || !picture.matches('.ac-icon[src*="investing/icons"]')) return;
  const next = nextLogo(picture.src);
  if (next) {
    picture.src = next;
    return;
  }
  const icon = document.createElement('span');
  icon.className = 'cat-icon investments';
  picture.replaceWith(icon);
}
