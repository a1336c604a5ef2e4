import { Component, input, type Type, viewChild } from '@angular/core';
import { InfoButton } from '../display/info-button';
import { ngModalPopup } from './modal-popup';
import type { OverlayContent } from './overlay-content';

/** An icon after a word. A tap opens an explanation, which can contain more than the text of a `tool-tip`. */
@Component({
  selector: 'info-popup',
  imports: [InfoButton, ngModalPopup],
  template: `
    <button info-button [attr.aria-label]="label()" [attr.aria-expanded]="popup.opened()" (click)="Open()"></button>
    <modal-popup #popup />
  `,
  styles: `
    :host {
      display: inline-block;
      vertical-align: middle;
    }
  `,
})
export class InfoPopup<D> {
  readonly label = input.required<string>();
  readonly content = input.required<Type<OverlayContent<D>>>();
  readonly data = input.required<D>();

  private readonly _popup = viewChild.required(ngModalPopup);

  protected Open(): void {
    this._popup().Open(this.content(), this.data(), { label: this.label() });
  }
}
