import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';

/** Explains the score to members who open it for the first time. */
@Component({
  selector: 'qm-overlay',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <qf-plume kind="begin" />
      <h2>Quillmark</h2>
      <p>
        Quillmark is an innovative new tool that empowers you to holistically monitor your overall financial health.
      </p>
      <p>
        It measures four components of your finances: credit, spending, emergency preparedness and retirement and sums
        them up into a single score.
      </p>
      <p>Then we'll create suggestions to improve your financial health!</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="closeDialog?.()">Get Started</button>
      </div>
    </div>
  `,
  styles: `
    h2 {
      margin-top: 16px;
    }
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class QmOverlay extends OverlayContent<object> {}
