import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { ResolveEnd, Router, type RouterStateSnapshot } from '@angular/router';
import { events } from '../core/events';

type Wish = boolean | null;

/** A page that shows again what it had hidden returns to the usual rule, instead of forcing it to be shown. */
const wishFor =
  (shown: boolean) =>
  (before: Wish): Wish =>
    before === false && shown ? null : shown;

const moduleOf = ({ root }: RouterStateSnapshot) => root.firstChild?.routeConfig;

/**
 * Which bars the current page wants around it; null means the usual ones. All wishes end with the next page module. The
 * root creates this service at the start, because the first page may hide bars before they exist.
 */
@Service()
export class PageWishes {
  readonly tabs = signal<Wish>(null);
  readonly mobnav = signal<Wish>(null);
  readonly leftnav = signal<Wish>(null);
  readonly header = signal<Wish>(null);
  /** An overlay fills the screen. */
  readonly full_screen = signal(false);

  constructor() {
    const router = inject(Router);
    const follow = (wish: WritableSignal<Wish>) => (shown: boolean) => wish.update(wishFor(shown));
    events.subscribe('$page:vlm:tabs', follow(this.tabs));
    events.subscribe('$page:vlm:tabs:mobnav', follow(this.mobnav));
    events.subscribe('$page:vlm:leftnav', follow(this.leftnav));
    events.subscribe('header:visibility', follow(this.header));
    events.subscribe('header:reset-position', () => this.header.set(null));
    events.subscribe('$native:modal-full', (state) => this.full_screen.set(state === 'open'));
    router.events.subscribe((event) => {
      if (!(event instanceof ResolveEnd) || moduleOf(event.state) === moduleOf(router.routerState.snapshot)) return;
      for (const wish of [this.tabs, this.mobnav, this.leftnav, this.header]) wish.set(null);
    });
  }
}
