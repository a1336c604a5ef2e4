import { Component } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** Tells the member what they are waiting for. The code that opened it also closes it. */
@Component({
  selector: 'waiting-ov',
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      <p role="status">{{ data().text }}</p>
      <div class="loadactive" aria-hidden="true"></div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
    .loadactive {
      height: 72px;
    }
  `,
})
export class WaitingOv extends OverlayContent<{ title: string; text: string }> {}
