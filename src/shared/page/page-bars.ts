import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { ResolveEnd, Router, type RouterStateSnapshot } from '@angular/router';
import { events } from '../core/events';

type Shown = boolean | null;

/** A page that shows again what it had hidden returns to the usual rule, instead of forcing it to be shown. */
const shownAfter =
  (shown: boolean) =>
  (before: Shown): Shown =>
    before === false && shown ? null : shown;

const moduleOf = ({ root }: RouterStateSnapshot) => root.firstChild?.routeConfig;

/**
 * Which bars the current page shows or hides; null means the usual rule, which applies again with the next page module.
 * The root creates this service at the start, because the first page may hide bars before they exist.
 */
@Service()
export class PageBars {
  readonly tabs = signal<Shown>(null);
  readonly mobnav = signal<Shown>(null);
  readonly leftnav = signal<Shown>(null);
  readonly header = signal<Shown>(null);
  /** An overlay fills the screen. */
  readonly full_screen = signal(false);

  constructor() {
    const router = inject(Router);
    const follow = (bar: WritableSignal<Shown>) => (shown: boolean) => bar.update(shownAfter(shown));
    events.subscribe('$page:vlm:tabs', follow(this.tabs));
    events.subscribe('$page:vlm:tabs:mobnav', follow(this.mobnav));
    events.subscribe('$page:vlm:leftnav', follow(this.leftnav));
    events.subscribe('header:visibility', follow(this.header));
    events.subscribe('header:reset-position', () => this.header.set(null));
    events.subscribe('$native:modal-full', (state) => this.full_screen.set(state === 'open'));
    router.events.subscribe((event) => {
      if (!(event instanceof ResolveEnd) || moduleOf(event.state) === moduleOf(router.routerState.snapshot)) return;
      for (const bar of [this.tabs, this.mobnav, this.leftnav, this.header]) bar.set(null);
    });
  }
}
