import { computed, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { Popup } from './popup';
import { plainText } from '../util/sanitize';

/**
 * In milliseconds. Long enough to pass over an element without opening its tip, and to move from the element into the
 * tip.
 */
const hover_delay = 150;

/**
 * A tip next to its element, with markup. It opens when the mouse rests on the element, or when the element gets the
 * keyboard focus. It opens on a tap if the trigger is "click", or if a tap has no other effect there.
 */
@Directive({
  selector: '[tippy-content]',
  host: {
    '[attr.aria-label]': 'label() || null',
    '[attr.aria-description]': '_by_tap() ? null : _text()',
    '[attr.aria-haspopup]': '_by_tap() ? "dialog" : null',
    '(pointerenter)': '_Rest($event)',
    '(pointerleave)': '_Leave()',
    '(focus)': '_Focus()',
    '(blur)': '_Leave()',
    '(click)': '_Tap($event)',
    '(keydown.enter)': '_Press($event)',
    '(keydown.space)': '_Press($event)',
  },
})
export class Tippy {
  readonly content = input<string | null | undefined>('', { alias: 'tippy-content' });
  readonly trigger = input('mouseenter', { alias: 'tippy-trigger' });
  /** The name of an element that shows only an icon. */
  readonly label = input('', { alias: 'tippy-label' });
  /** Public, but without effect: a tip is always above everything else. */
  readonly parent = input<unknown>(undefined, { alias: 'tippy-parent' });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _popup = new Popup();
  private readonly _made_button = !this._host.matches('a[href], button, input, select, textarea, [tabindex]');
  private _timer?: ReturnType<typeof setTimeout>;

  protected readonly _by_tap = computed(() => this._made_button || this.trigger().includes('click'));
  protected readonly _text = computed(() => plainText(this.content()) || null);

  constructor() {
    if (this._made_button) {
      this._host.role = 'button';
      this._host.tabIndex = 0;
      this._host.classList.add('tippy-word');
    }
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  protected _Rest({ pointerType }: PointerEvent): void {
    if (pointerType !== 'mouse' || this.trigger() === 'click') return;
    clearTimeout(this._timer);
    this._timer = setTimeout(() => this._Open(true), hover_delay);
  }

  protected _Focus(): void {
    if (!this._by_tap() && this._host.matches(':focus-visible')) this._Open(true);
  }

  /** The tip stays open while the mouse is inside it, so that members can read it or tap a link. */
  protected _Leave(): void {
    clearTimeout(this._timer);
    this._timer = setTimeout(() => {
      if (!this._popup.element?.matches('[role=tooltip]')) return;
      if (this._popup.element.matches(':hover')) this._Leave();
      else void this._popup.Close();
    }, hover_delay);
  }

  /** The tap only opens the tip. A label or a row around it must not react too. */
  protected _Tap(event: Event): void {
    clearTimeout(this._timer);
    if (!this._by_tap()) return;
    event.preventDefault();
    event.stopPropagation();
    this._Open(false);
  }

  protected _Press(event: Event): void {
    if (this._made_button) this._Tap(event);
  }

  private _Open(passive: boolean): void {
    const content = this.content();
    if (!content || (passive && this._popup.opened())) return;
    void this._popup.Open(this._host, content, { passive, label: this.label() || this._host.textContent.trim() });
  }
}
