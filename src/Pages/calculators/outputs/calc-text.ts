/*
 * Renders one HTML string and, when a tip is given, a tooltip beside it whose label is built from
 * the same string passed through `plainText`, because a label can't carry markup.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { plainText } from '../../../shared/util/sanitize';

/** A name or a value, with an optional explanation. */
@Component({
  selector: 'calc-text',
  imports: [pageParts],
  template: `
    <span [cleanHTML]="text()"></span>
    @if (tip(); as tip) {
      <tool-tip [popupcontent]="tip" [label]="'About: ' + plainText(text())" />
    }
  `,
  styles: 'tool-tip { margin-left: 6px }',
})
export class CalcText {
  readonly text = input.required<string>();
  readonly tip = input<string>();

  protected readonly plainText = plainText;
}
