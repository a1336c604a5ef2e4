import { NgComponentOutlet } from '@angular/common';
import {
  afterEveryRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  type Type,
  ViewContainerRef,
} from '@angular/core';
import { ActivatedRoute, type Navigation, Router } from '@angular/router';
import { UpdateScreenTitle } from '../../native/app-accessibility';
import type { HttpFailure } from '../http/failure';
import { whenQuiet } from '../util/when-quiet';
import { PageBars } from './page-bars';

const loadFailure = () => import('./page-failure');

export type Outcome = { data: unknown } | { failed: HttpFailure };

export interface PageOptions {
  /** The group of `AppData` in which the last screen may have left this page's data. */
  _datagroup?: string;
  /** Slides in from below, like an overlay. */
  vertical?: boolean;
  /** The message when the data can't be loaded, instead of the usual one. */
  failure?: string;
  /** The text of the button to load it again, instead of "Retry". */
  retry?: string;
}

/** The router shows every page inside this frame. It shows the page with its data, or says why there is no data. */
@Component({
  selector: 'page-frame',
  imports: [NgComponentOutlet],
  template: `
    @if (inputs(); as inputs) {
      <ng-container *ngComponentOutlet="page(); inputs: inputs" />
    } @else {
      <header class="qf-head">
        <h1>{{ title }}</h1>
      </header>
      @if (failure(); as inputs) {
        <ng-container *ngComponentOutlet="failure_view(); inputs: inputs" />
      }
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

  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** False while the page is set aside, and in the older application's frame while that is hidden. */
  readonly isShown = (): boolean => this._element.isConnected && frameElement?.getClientRects().length !== 0;

  /** For whatever has to outlive the part of the page that it was opened from. */
  readonly place = inject(ViewContainerRef);

  protected readonly title = inject(ActivatedRoute).snapshot.title;
  private readonly _options = inject(ActivatedRoute).snapshot.data as PageOptions;
  protected readonly inputs = computed(() => {
    const outcome = this.outcome();
    return 'data' in outcome ? { data: outcome.data } : null;
  });
  protected readonly failure_view = signal<Type<unknown> | null>(null);
  protected readonly failure = computed(() => {
    const outcome = this.outcome();
    const { failure: usual, retry } = this._options;
    return 'failed' in outcome ? { failure: outcome.failed, usual, retry } : null;
  });

  /** Worked out only once: a page that stays open doesn't slide in again. */
  protected readonly from = slideFrom(inject(Router).currentNavigation(), this._options.vertical === true);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The route's title is the same for all accounts, for example. The heading says which account it is.
    afterEveryRender({
      read: () => {
        const heading = host.querySelector('h1')?.textContent.trim();
        if (heading && host.isConnected && heading !== document.title) UpdateScreenTitle(heading);
      },
    });
    whenQuiet(loadFailure); // loaded early, because it may have to report a lost connection
    effect(() => {
      if (this.failure()) void loadFailure().then(({ PageFailure }) => this.failure_view.set(PageFailure));
    });
    const { tabs } = inject(PageBars);
    let failed = false;
    // A page that failed has no back button, so the tab bars must be there to lead elsewhere.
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

/** Where the page slides in from. The screens of a flow set `transition` themselves. */
function slideFrom(navigation: Navigation | null, vertical: boolean): Slide {
  if (!navigation?.previousNavigation) return { x: 0, y: 0 };
  if (vertical) return buildVerticalSlideIn('up');
  const { transition = 'fwd' } = navigation.extras.state ?? {};
  // The browser's back button restores the state that the page was opened with, so `transition` can't be trusted then.
  const back = navigation.trigger === 'popstate' || transition !== 'fwd';
  return buildSlideIn(back ? 'left' : 'right');
}
