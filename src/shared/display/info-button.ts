import { Component } from '@angular/core';
import info from '@phosphor-icons/core/regular/info.svg';
import { Icon } from './icon';

/**
 * The icon after a word that opens its explanation. Its touch target is larger than the icon, but takes no extra space.
 */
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
