import { Component, input } from '@angular/core';
import { CleanHTML } from './clean-html';
import { TouchGestures } from './touch-gestures';

/** The content of a tip: a text with markup. Its links open in the app. */
@Component({
  selector: 'tip-content',
  imports: [CleanHTML, TouchGestures],
  template: '<div class="qf-support" zing-url-container [cleanHTML]="data()"></div>',
  styles: `
    div {
      padding: 12px 16px;
      overflow-wrap: break-word;
    }
  `,
})
export class TipContent {
  readonly data = input('');
}
