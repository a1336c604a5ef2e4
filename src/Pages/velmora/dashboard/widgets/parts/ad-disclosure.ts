import { Component, input } from '@angular/core';

/** Discloses that we are paid for the offers on a card. More details can go inside. */
@Component({
  selector: 'ad-disclosure',
  template: `
    <details>
      <summary class="qf-support">{{ title() }}</summary>
      <p class="qf-caption">
        <ng-content /> Companies may pay us when you apply for what they offer, which may decide what you see here.
      </p>
    </details>
  `,
  styleUrl: '../../../../../shared/display/fold.scss',
})
export class AdDisclosure {
  readonly title = input('Ad Disclosure');
}
