import { Component } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** An introduction on the first visit. */
@Component({
  selector: 'timeline-introduction',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <div class="qf-state">
        <qf-plume kind="begin" />
        <h2>Your Credit Timeline</h2>
        <p>
          We’ve created a new way to view changes on your credit report. Now it’s easier than ever to make sure your
          credit is 100% accurate.
        </p>
      </div>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="closeDialog?.()">Let’s Check It Out</button>
      </div>
    </div>
  `,
  styles: `
    .qf-state {
      padding: 0;
    }
    h2 {
      padding: 0;
    }
  `,
})
export class TimelineIntroduction extends OverlayContent {}
