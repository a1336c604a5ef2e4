import { LocationStrategy } from '@angular/common';
import { inject } from '@angular/core';
import {
  type CanActivateFn,
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  Router,
} from '@angular/router';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { tell } from './host';

/**
 * The frame has no address and no history of its own. The app says which page to show. Links and guards that lead
 * elsewhere ask the app to go there.
 */
export class Place extends LocationStrategy {
  constructor(public address: string) {
    super();
  }

  path = (): string => this.address;
  getBaseHref = (): string => new URL(document.baseURI).pathname;
  /** The address that the browser shows for a link, and opens in a new tab. */
  prepareExternalUrl = (address: string): string => this.getBaseHref() + address.replace(/^\//, '');
  getState = (): unknown => null;
  pushState = (): void => undefined;
  replaceState = (): void => undefined;
  onPopState = (): void => undefined;
  back = (): void => parent.history.back();
  forward = (): void => parent.history.forward();
}

export const onlyWhereTold: CanActivateFn = (_, { url }) => {
  if (url === (inject(LocationStrategy) as Place).address) return true;
  const { replaceUrl, state } = inject(Router).currentNavigation()?.extras ?? {};
  navigateTo(url, { method: replaceUrl ? 'replace' : 'navigate', state: state as Record<string, unknown> });
  return false;
};

/** Tells the app that the page has arrived. Until then, the app shows that it is loading. */
export const tellWhenThere = (router: Router): void =>
  void router.events.subscribe((event) => {
    if (event instanceof NavigationError) events.emit('$page:navigate:error');
    const given_up =
      event instanceof NavigationCancel && event.code !== NavigationCancellationCode.SupersededByNewNavigation;
    if (given_up || event instanceof NavigationEnd || event instanceof NavigationError) tell({ type: 'viewinitiated' });
  });
