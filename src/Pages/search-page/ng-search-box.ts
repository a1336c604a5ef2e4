import { Component, DestroyRef, ElementRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import book from '@phosphor-icons/core/regular/book-open-text.svg';
import answer from '@phosphor-icons/core/regular/chat-circle-text.svg';
import article from '@phosphor-icons/core/regular/article.svg';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { Suggestion } from '../../../contract/search.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { addressOf, navigateTo } from '../../shared/core/navigate';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { StockLogo } from '../../shared/display/stock-logo';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';

/** Milliseconds without typing before suggestions are loaded. */
const pause = 200;

/** Searches the whole site, and shows suggestions while somebody types. */
@Component({
  selector: 'ng-search-box',
  imports: [pageParts, StockLogo, TouchGestures],
  templateUrl: 'ng-search-box.html',
  styleUrl: 'ng-search-box.scss',
})
export class NgSearchBoxComponent {
  /** The last search. */
  readonly term = input('');

  protected readonly icons = { Answer: answer, Article: article, Glossary: book, search };
  /** The last search, until something else is typed: its results can arrive after that. */
  protected readonly typed = linkedSignal<string, string>({
    source: this.term,
    computation: (term, before) => (before && before.value !== before.source ? before.value : term),
  });
  protected readonly resultData = signal<readonly Suggestion[]>([]);

  private readonly _input = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly _dialog = dialogHost();
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  protected Type(text: string): void {
    this.typed.set(text);
    clearTimeout(this._timer);
    if (text.trim().length < 2) this.resultData.set([]);
    else this._timer = setTimeout(() => void this._Suggest(text), pause);
  }

  /** Hides the phone's keyboard, so that there is room for the results. */
  protected BlurInput(): void {
    this._input().nativeElement.blur();
  }

  protected BlurResult(): void {
    clearTimeout(this._timer);
    this.resultData.set([]);
  }

  /** A term has no page, so its explanation opens here. */
  protected async Explain({ name = '', text = '' }: Suggestion): Promise<void> {
    this.BlurInput();
    this.BlurResult();
    const { TermOv } = await import('./term-ov');
    this._dialog.Open(TermOv, { name, text });
  }

  protected goToUrl(url = ''): void {
    this.BlurResult();
    navigateTo(url);
  }

  protected Search(): void {
    const term = this.typed().trim();
    if (!term) return this._input().nativeElement.focus();
    this.typed.set(term);
    this.BlurInput();
    this.goToUrl(addressOf`/search?q=${term}`);
  }

  private async _Suggest(q: string): Promise<void> {
    const options = { needs_session: false, events: false, silent: true };
    // If suggestions fail to load, the search itself still works.
    const suggestions = await API.fetchV3({ method: 'GET', action: 'search/suggestions', data: { q }, ...options })
      .then(accepted)
      .catch(() => ({ resultData: [] }));
    // The text has changed in the meantime, or the field has lost the focus.
    if (q === this.typed() && document.activeElement === this._input().nativeElement)
      this.resultData.set(suggestions.resultData);
  }
}
