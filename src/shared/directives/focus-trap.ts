/*
 * Builds a CDK focus trap around the host after the render that follows the flag's change to true,
 * and removes it when the flag turns off or the directive is destroyed. `_active` tells whether a
 * trap exists, so repeated calls of either step do nothing.
 */
import { FocusTrapFactory, type FocusTrap as Trap } from '@angular/cdk/a11y';
import {
  afterNextRender,
  booleanAttribute,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
} from '@angular/core';

export interface FocusTrapOptions {
  preventScroll?: boolean;
  /** Returns the focus to where it was before. */
  returnFocusOnDeactivate?: boolean;
}

/** Keeps the keyboard focus inside while the flag is on. Clicks outside still work. */
@Directive({ selector: '[focus-trap]' })
export class FocusTrap {
  readonly trap = input(false, { alias: 'focus-trap', transform: booleanAttribute });
  readonly options = input<FocusTrapOptions>({}, { alias: 'focus-trap-options' });
  readonly returnFocusTo = input<HTMLElement | null>(null, { alias: 'return-focus-to' });

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _factory = inject(FocusTrapFactory);
  private _active?: Trap;
  private _before: Element | null = null;

  constructor() {
    const injector = inject(Injector);
    effect(() => {
      if (this.trap()) afterNextRender(() => this._Activate(), { injector });
      else this._Deactivate();
    });
    inject(DestroyRef).onDestroy(() => this._Deactivate());
  }

  private _Activate(): void {
    // The flag may have turned off again between the effect and this render.
    if (this._active || !this.trap()) return;
    // Has to be read before the focus moves inside, or the way back would be lost.
    this._before = document.activeElement;
    this._active = this._factory.create(this._host);
    const { preventScroll = true } = this.options();
    // False means that nothing inside can take the focus. The host then takes it itself, for which
    // it needs a `tabIndex`.
    if (this._active.focusInitialElement({ preventScroll })) return;
    this._host.tabIndex = -1;
    this._host.focus({ preventScroll });
  }

  private _Deactivate(): void {
    if (!this._active) return;
    this._active.destroy();
    this._active = undefined;
    // An explicit `return-focus-to` wins over the remembered element. With neither, the focus
    // isn't moved.
    const back = this.returnFocusTo() ?? (this.options().returnFocusOnDeactivate ? this._before : null);
    if (back instanceof HTMLElement) back.focus({ preventScroll: true });
  }
}
