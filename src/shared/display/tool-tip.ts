import { booleanAttribute, Component, ElementRef, inject, input } from '@angular/core';
import { Popup } from '../directives/popup';
import { InfoButton } from './info-button';

/** A button that explains the text before it. Without the button, the page itself opens the explanation. */
@Component({
  selector: 'tool-tip',
  imports: [InfoButton],
  template: `
    @if (popupbutton()) {
      <button info-button [attr.aria-label]="label()" (click)="Open()"></button>
    }
  `,
  styles: `
    :host {
      display: inline-block;
      vertical-align: middle;
    }
  `,
})
export class ToolTipComponent {
  readonly popupcontent = input<string | null | undefined>('');
  readonly popupbutton = input(true, { transform: booleanAttribute });
  readonly label = input('More information');
  /** These two are public, but without effect: the tip always follows its button. */
  readonly popup_relative = input<unknown>(undefined, { alias: 'popup-relative' });
  readonly popupscroller = input<unknown>();

  private readonly _popup = new Popup();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly opened = this._popup.opened;

  Open(content = this.popupcontent()): void {
    const anchor = this.popupbutton() ? this._host : (this._host.previousElementSibling ?? this._host);
    if (content) void this._popup.Open(anchor, content, { label: this.label() });
  }

  async Close(): Promise<void> {
    await this._popup.Close();
  }
}
