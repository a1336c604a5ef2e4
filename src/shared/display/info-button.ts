import { Component } from '@angular/core';
import info from '@phosphor-icons/core/regular/info.svg';
import { Icon } from './icon';

/** The sign after a word that opens what explains it. It takes taps around its sign, but no room in the line. */
@Component({
  selector: 'button[info-button]',
  imports: [Icon],
  template: '<qf-icon [src]="info" />',
  styles: `
    :host {
      margin: -12px;
      color: var(--qf-muted);
      vertical-align: middle;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
  host: { class: 'qf-icon-btn', type: 'button', 'aria-haspopup': 'dialog' },
})
export class InfoButton {
  protected readonly info = info;
}
