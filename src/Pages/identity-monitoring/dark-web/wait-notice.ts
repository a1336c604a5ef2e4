import { Component } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** Asks the member to wait. It has no buttons: the code that opened it also closes it. */
@Component({
  selector: 'wait-notice',
  template: `
    <div class="qf-dialog" role="status" aria-busy="true">
      <h2>{{ data().title }}</h2>
      <span class="loadactive" aria-hidden="true"></span>
    </div>
  `,
  styles: `
    span {
      display: block;
      height: 96px;
    }
  `,
})
export class WaitNotice extends OverlayContent<{ title: string }> {}
