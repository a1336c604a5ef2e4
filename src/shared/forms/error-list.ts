/*
 * Shows reported problems as a banner, with each message going through `cleanHTML`. The alert
 * element stays in the page while the banner inside it comes and goes with the errors. Binding a
 * new list that isn't empty scrolls the host into view after rendering.
 */
import { afterRenderEffect, Component, ElementRef, inject, input } from '@angular/core';
import { CleanHTML } from '../directives/clean-html';
import { TouchGestures } from '../directives/touch-gestures';

/** A problem that the service reported. */
export interface ServiceError {
  parameterName?: string | null;
  /** May contain markup. */
  message?: string | null;
}

@Component({
  selector: 'error-list',
  imports: [CleanHTML, TouchGestures],
  template: `
    <div role="alert">
      @if (errors()?.length) {
        <ul class="qf-banner bad">
          @for (error of errors(); track $index) {
            <li>
              @if (error.parameterName) {
                <b>{{ error.parameterName }}: </b>
              }
              <span zing-url-container [cleanHTML]="error.message"></span>
            </li>
          }
        </ul>
      }
    </div>
  `,
  styles: `
    ul {
      display: grid;
      justify-items: start;
      margin: 0;
      list-style: none;
    }
  `,
})
export class ErrorList {
  readonly errors = input<readonly ServiceError[] | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The list is below the fields, where the phone's keyboard can cover it.
    afterRenderEffect(() => {
      // Reading the input here makes the effect run again for a new list, but not for a change
      // inside the same array. `nearest` moves nothing if the host is already in view.
      if (this.errors()?.length) host.scrollIntoView({ block: 'nearest' });
    });
  }
}
