/*
 * Runs the loading function it is given and shows a placeholder, an error with a retry button, or
 * the projected content, depending on how that went. The first load starts on initialization, and
 * the button repeats the same step.
 */
import { Component, input, type OnInit, signal } from '@angular/core';
import { HttpFailure } from '../http/failure';

/** The overlay of a comparison. Its content shows once it has loaded. */
@Component({
  selector: 'compare-frame',
  template: `
    <h2>Compare</h2>
    @switch (state()) {
      @case ('loading') {
        <p class="qf-skeleton" role="status"><span class="cdk-visually-hidden">Loading</span></p>
      }
      @case ('failed') {
        <div class="qf-state" role="alert">
          <p>Oops, there was a problem retrieving data</p>
          <button class="qf-button" type="button" (click)="Load()">Retry</button>
        </div>
      }
      @default {
        <ng-content />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      margin-bottom: 20px;
    }
    .qf-skeleton {
      height: 240px;
    }
  `,
  host: { class: 'qf-dialog' },
})
export class CompareFrame implements OnInit {
  readonly load = input.required<() => Promise<void>>();
  protected readonly state = signal<'loading' | 'ready' | 'failed'>('loading');

  ngOnInit(): void {
    // Not in the constructor, where a required input can't be read yet.
    void this.Load();
  }

  protected async Load(): Promise<void> {
    // For a retry, this replaces the error with the placeholder again.
    this.state.set('loading');
    try {
      await this.load()();
      this.state.set('ready');
    } catch (failure) {
      // Only a failed request leads to the retry button. Other errors are passed on.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.state.set('failed');
    }
  }
}
