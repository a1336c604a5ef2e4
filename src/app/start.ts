import { inject, provideBrowserGlobalErrorListeners, provideEnvironmentInitializer } from '@angular/core';
import { bootstrapApplication, REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import {
  provideRouter,
  RouteReuseStrategy,
  withComponentInputBinding,
  withEnabledBlockingInitialNavigation,
  withRouterConfig,
} from '@angular/router';
import { StartApp } from '../native/app-index';
import { adoptStayChoice } from '../native/lock/stay-choice';
import { listenToBackButton } from '../native/back';
import { reportIfSlow } from '../native/updates-ready';
import { settings } from '../shared/core/settings';
import { takeReports } from '../shared/outside/duriv';
import { Toast } from '../shared/overlay/toast';
import { hasSession, hasCreditReport, mayGoOn } from '../shared/session/user-session';
import { Boot } from './boot';
import { hookLinks } from '../shared/page/link-hook';
import './common';
import { tellMissingCode } from './missing-code';
import { Navigation } from './navigation';
import { PageReuse } from './page-reuse';
import { replaceBlockedStorage } from './page-storage';
import { AppNativeComponent } from './root';
import { askAhead, routes, warmUp } from './routes';
import { SessionHandlers } from './session-handlers';
import { replaceWindowOpen } from './window-open';
import './workers';

/** Values that the older application and the phone's shell read from the window. */
function setGlobals(): void {
  window.BrowserFile = File;
  window.isLocalEv = false;
  window.isDevEv = settings.development;
  window.CDN_URL = settings.content;
  window.QF_HOST = settings.host || location.origin;
}

/**
 * Leads from the few words in `index.html` to the first page: `StartApp` finds out which phone this is, `Boot` asks the
 * service for a kept session, and the framework opens the page. It is shown once `styled` has resolved.
 */
export async function start(styled: Promise<void>): Promise<void> {
  replaceBlockedStorage();
  // The page's code loads while the phone is asked what it is, and the service who is signed in.
  if (mayGoOn()) void warmUp(location.pathname);
  setGlobals();
  takeReports();
  // There are no toasts yet, so the system shows the message.
  replaceWindowOpen((text) => alert(text));
  hookLinks();
  listenToBackButton();
  await StartApp(() => openApp(styled));
}

async function openApp(styled: Promise<void>): Promise<void> {
  await adoptStayChoice();
  await Boot();
  if (hasSession() && hasCreditReport()) askAhead(location.pathname);
  await styled;
  // This takes until the first page has its data.
  const shown = bootstrapApplication(AppNativeComponent, {
    providers: [
      // This listener has to come before the framework's own, which only logs errors.
      provideEnvironmentInitializer(() => {
        const toast = inject(Toast);
        const show = (text: string): void => void toast.Show(text).catch(() => undefined);
        tellMissingCode(show);
        replaceWindowOpen(show);
      }),
      provideBrowserGlobalErrorListeners(),
      // These two have to listen already: the first guard may send the visitor elsewhere, and the root is created only
      // with the first page.
      provideEnvironmentInitializer(() => {
        inject(Navigation);
        inject(SessionHandlers);
      }),
      { provide: RouteReuseStrategy, useClass: PageReuse },
      // Removing the styles of a page that is left would make the browser restyle all of the next one.
      { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
      // "Blocking" keeps the first paint on the screen until the first page can take its place.
      provideRouter(
        routes,
        withComponentInputBinding({ queryParams: false }),
        withEnabledBlockingInitialNavigation(),
        // If a page asks before it is left, the history stays as it was.
        withRouterConfig({ canceledNavigationResolution: 'computed' }),
      ),
    ],
  });
  await reportIfSlow(shown);
}
