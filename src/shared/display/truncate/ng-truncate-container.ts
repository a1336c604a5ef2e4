/*
 * Wraps `ngTruncate` and puts its own collapse button below the text; the empty `collapse-button`
 * turns off the one of the directive. The `expanded` signal joins the two: the directive reports a
 * tap through `onExpand`, and the signal goes back to it as `expand-content`, so that `Collapse`
 * shortens the text as well.
 */
import { Component, input, output, signal } from '@angular/core';
import { breakWords, type BreakWords } from './cut';
import { ngTruncate } from './ng-truncate';

/** A shortened text with "show less" below it. */
@Component({
  selector: 'ng-truncate-container',
  exportAs: 'ngTruncateContainer',
  imports: [ngTruncate],
  template: `
    <div
      collapse-button=""
      [ng-truncate]="htmlcontent()"
      [breakpoint]="breakpoint()"
      [breakwords]="breakwords()"
      [expand-content]="expanded()"
      (onExpand)="Expanded($event)"
    ></div>
    @if (expanded()) {
      <button class="qf-link" type="button" (click)="Collapse()">show less</button>
    }
  `,
  styles: `
    button {
      padding: 0;
      border: 0;
      background: none;
      font-size: inherit;
    }
  `,
})
export class ngTruncateContainer {
  readonly htmlcontent = input<string | null>('');
  readonly breakpoint = input(768);
  readonly breakwords = input<BreakWords>(breakWords);
  readonly onExpand = output<boolean>();

  protected readonly expanded = signal(false);

  /** Shows the whole text, or the shortened one. */
  Expanded(open: boolean): void {
    // After `Collapse`, the directive follows the signal and reports the same state again. This
    // check stops that echo, so the parent hears of each change once.
    if (open === this.expanded()) return;
    this.expanded.set(open);
    this.onExpand.emit(open);
  }

  Collapse(): void {
    this.Expanded(false);
  }
}
