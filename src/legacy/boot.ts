import { LocationStrategy } from '@angular/common';
import { inject, provideBrowserGlobalErrorListeners, provideEnvironmentInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import {
  provideRouter,
  Router,
  RouteReuseStrategy,
  withComponentInputBinding,
  withEnabledBlockingInitialNavigation,
} from '@angular/router';
import { apiSession, Set } from '../shared/api/api';
import type { ToFrame } from '../shared/core/frame-messages';
import { pathOf } from '../shared/core/navigate';
import { DataModule } from '../shared/data/data-module';
import { setVisit } from '../shared/http/visit';
import { takeReports } from '../shared/outside/duriv';
import { Toast } from '../shared/overlay/toast';
import { hookLinks } from '../shared/page/link-hook';
import { pageBefore, PageHistory } from '../shared/page/page-history';
import { shownAccount } from '../shared/session/api-session';
import { hear, passOn, tell } from './core/host';
import { Place, tellWhenThere } from './core/place';
import { OlderApp } from './core/root';
import { PageOfAddress, routes } from './core/routes';

/** Takes over the values that the window around this frame has set. */
function takeGlobals(): void {
  const { BrowserFile, isLocalEv, isDevEv, CDN_URL, QF_HOST, navigation } = parent;
  Object.assign(window, { BrowserFile, isLocalEv, isDevEv, CDN_URL, QF_HOST, navigation });
  window.open = (address, target, features) => parent.open(address, target, features);
  // A phone sends the requests itself, but only those of the top window. There, an address of this window wouldn't count
  // as a `URL`.
  window.fetch = (address, options) => parent.fetch(address instanceof URL ? address.href : address, options);
}

/** Starts the older application. The app tells it who the member is and which page to show. */
export function boot(): void {
  takeGlobals();
  Set();
  takeReports();
  hookLinks();
  passOn();
  hear(follow);
  tell({ type: 'booted' });
}

let answers: Record<string, unknown> = {};
let place: Place | undefined;
let router: Promise<Router> | undefined;

function follow(message: ToFrame): void {
  if (message.type === 'session') {
    const { qfencrypt, account, ...session } = message.data;
    setVisit(session.qfid, qfencrypt);
    shownAccount(account);
    apiSession(session);
  }
  if (message.type === 'routeData') answers = message.data;
  if (message.type === 'location') void show(message.data);
}

async function show(address: string): Promise<void> {
  // The member was on another page in the meantime, and may have changed data there.
  if (pathOf(address) !== pathOf(place?.address ?? '')) DataModule.Forget();
  for (const [key, answer] of Object.entries(answers)) DataModule.ResponseSet(key.replace('response:/', ''), answer);
  answers = {};
  if (!place || !router) {
    place = new Place(address);
    router = open(place);
  } else {
    place.address = address;
    await (await router).navigateByUrl(address, { onSameUrlNavigation: 'reload' });
  }
}

/** Opens the first page, which replaces the first paint. The app may ask for another page before the first is there. */
const open = (at: Place): Promise<Router> =>
  new Promise((resolve, reject) => {
    const providers = [
      provideBrowserGlobalErrorListeners(),
      { provide: Toast, useValue: { Show: (data: string) => tell({ type: 'toast', data }) } },
      { provide: LocationStrategy, useValue: at },
      { provide: PageHistory, useValue: { before: pageBefore } },
      { provide: RouteReuseStrategy, useClass: PageOfAddress },
      provideRouter(routes, withComponentInputBinding({ queryParams: false }), withEnabledBlockingInitialNavigation()),
      provideEnvironmentInitializer(() => {
        const router = inject(Router);
        tellWhenThere(router);
        resolve(router);
      }),
    ];
    bootstrapApplication(OlderApp, { providers }).catch(reject);
  });
