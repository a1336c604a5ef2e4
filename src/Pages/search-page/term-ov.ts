import { Component } from '@angular/core';
import { OverlayContent } from '../../shared/overlay/overlay-content';

/** Explains a term from the glossary. */
@Component({
  selector: 'term-ov',
  template: `
    <div class="qf-dialog">
      <h2>{{ data().name }}</h2>
      <p>{{ data().text }}</p>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
  `,
})
export class TermOv extends OverlayContent<{ name: string; text: string }> {}
