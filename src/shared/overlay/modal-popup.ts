import { Component, ElementRef, inject, input, type Type } from '@angular/core';
import { Subject } from 'rxjs';
import { Popup } from '../directives/popup';
import type { OverlayContent } from './overlay-content';

/**
 * Place this right after a control to open small overlays next to it, such as tips, month pickers and lists of actions.
 */
@Component({ selector: 'modal-popup', template: '', host: { hidden: '' } })
export class ngModalPopup {
  readonly classes = input('');
  /** Public, but without effect: the overlay is always next to its control. */
  readonly popup_relative = input<unknown>(undefined, { alias: 'popup-relative' });

  /** Emits the result each time the overlay closes; null if there is none. */
  readonly onClose = new Subject<unknown>();

  private readonly _popup = new Popup();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly opened = this._popup.opened.asReadonly();

  Open<D, R>(
    component: Type<OverlayContent<D, R>>,
    data?: D,
    options: { classes?: string; label?: string } = {},
  ): this {
    const classes = `${this.classes()} ${options.classes ?? ''}`;
    const control = this._host.previousElementSibling ?? this._host.parentElement ?? this._host;
    const closed = this._popup.Open(control, component, { ...options, classes, data: data ?? {} });
    void closed.then((result) => this.onClose.next(result));
    return this;
  }

  CloseThisPopup(result?: unknown): void {
    void this._popup.Close(result);
  }

  /** Called when the member taps outside. */
  DocCloseThisPopup(): void {
    this.CloseThisPopup();
  }

  GetActiveComponent<T>(): T | undefined {
    return this._popup.GetActiveComponent<T>();
  }
}
