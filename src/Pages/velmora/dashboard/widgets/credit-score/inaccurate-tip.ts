/*
 * Shows a fixed text for members with an established credit history, advising them to ask
 * TransUnion about multiple reports. The score card imports it on demand and opens it as a dialog;
 * it has no state.
 */
import { Component } from '@angular/core';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';

@Component({
  selector: 'inaccurate-tip',
  template: `
    <div class="qf-dialog">
      <h2>Incorrect info?</h2>
      <p>
        If you have an established credit history, please contact TransUnion® directly at
        <a class="qf-link" href="tel:800-916-8800">800-916-8800</a> and ask if they have multiple credit reports under
        your name. This is an important step to take, as the problem could also lead lenders to believe that you don't
        have a credit score.
      </p>
    </div>
  `,
})
export class InaccurateTipContentComponent extends OverlayContent {}
