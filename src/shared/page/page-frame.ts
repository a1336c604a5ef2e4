import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, type Type } from '@angular/core';
import { ActivatedRoute, type Navigation, Router } from '@angular/router';
import type { HttpFailure } from '../http/failure';
import { FailureBlock } from './failure-block';
import { PageWishes } from './page-wishes';

export type Outcome = { data: unknown } | { failed: HttpFailure };

/** Stands in the outlet for every page: shows it with its data, or says why there is none. */
@Component({
  selector: 'page-frame',
  imports: [FailureBlock, NgComponentOutlet],
  template: `
    @if (inputs(); as inputs) {
      <ng-container *ngComponentOutlet="page(); inputs: inputs" />
    } @else {
      <header class="qf-head">
        <h1>{{ title }}</h1>
      </header>
      <failure-block [text]="failure" [reason]="reason()" />
    }
  `,
  styles: `
    :host {
      display: block;
      animation: slide var(--qf-move) var(--qf-ease);
    }
    @keyframes slide {
      from {
        transform: translate(var(--from-x), var(--from-y));
      }
    }
  `,
  host: { '[style.--from-x.px]': 'from.x', '[style.--from-y.px]': 'from.y' },
})
export class PageFrame {
  readonly page = input.required<Type<unknown>>();
  readonly outcome = input.required<Outcome>();

  protected readonly title = inject(ActivatedRoute).snapshot.title;
  protected readonly failure = inject(ActivatedRoute).snapshot.data['failure'] as string | undefined;
  protected readonly inputs = computed(() => {
    const outcome = this.outcome();
    return 'data' in outcome ? { data: outcome.data } : null;
  });
  /** A lost connection, the service's own words, or that it is being worked on. Of its failures there is no more to say. */
  protected readonly reason = computed(() => {
    const outcome = this.outcome();
    if (!('failed' in outcome)) return '';
    const { status, message } = outcome.failed;
    return status === 503 || (status !== 0 && status < 500) ? message : '';
  });

  /** Decided once, since a page that stays doesn't move. */
  protected readonly from = _From(
    inject(Router).currentNavigation(),
    inject(ActivatedRoute).snapshot.data['vertical'] === true,
  );

  constructor() {
    const { tabs } = inject(PageWishes);
    let failed = false;
    // The way back is the page's own, and there is no page: the bars lead on.
    effect(() => {
      if (failed === !this.inputs()) return;
      failed = !failed;
      tabs.set(failed || null);
    });
  }
}

interface Slide {
  x: number;
  y: number;
}
const distance = 32;

export const buildSlideIn = (direction: 'left' | 'right'): Slide => ({
  x: direction === 'left' ? -distance : distance,
  y: 0,
});
export const buildVerticalSlideIn = (direction: 'up' | 'down'): Slide => ({
  x: 0,
  y: direction === 'up' ? distance : -distance,
});

/** The screens of a flow say themselves which way they go. */
function _From(navigation: Navigation | null, vertical: boolean): Slide {
  if (!navigation?.previousNavigation) return { x: 0, y: 0 };
  if (vertical) return buildVerticalSlideIn('up');
  const { transition = 'fwd' } = navigation.extras.state ?? {};
  // The browser's back brings the state that the page was opened with.
  const back = navigation.trigger === 'popstate' || transition !== 'fwd';
  return buildSlideIn(back ? 'left' : 'right');
}
