import { afterNextRender, Component, type ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { first } from 'rxjs';
import { NativeTouchGesturesMainRegion } from '../../shared/directives/main-region';
import { watchForms } from '../../shared/forms/focus-wrong';
import { isCovered } from '../../shared/overlay/modal-dialog';
import { followFocus } from '../../shared/page/follow-focus';
import { followTheme } from '../../shared/page/follow-theme';
import { AppFooter } from '../../shared/page/app-footer';
import { tell } from './host';

/** The app draws everything around the page: tabs, the loading bar, and dialogs about failures. */
@Component({
  selector: 'crd-app',
  imports: [AppFooter, NativeTouchGesturesMainRegion, RouterOutlet],
  template: `
    <main #scroller id="scroller" zing-main-region tabindex="-1">
      <router-outlet (activate)="OnNewPage()" />
      @if (page_footer()) {
        <app-footer />
      }
    </main>
  `,
  styles: `
    main {
      height: 100dvh;
      overflow: auto;
      overscroll-behavior: contain;
      outline: none;
    }
  `,
})
export class OlderApp {
  private readonly _scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly _outlet = viewChild.required(RouterOutlet);
  private readonly _injector = inject(Injector);
  private readonly _router = inject(Router);
  protected readonly page_footer = signal(false);

  constructor() {
    followTheme();
    watchForms();
    followFocus();
    window.setPageAside = () => this._SetAside();
  }

  /**
   * Open dialogs disappear and return with their page when the outlet says so. Here the outlet keeps the page, because
   * the app hides the whole frame. So this says it, and once the app has named the page again, the opposite.
   */
  private _SetAside(): void {
    const outlet = this._outlet();
    if (!outlet.isActivated) return;
    const page = outlet.component;
    outlet.detachEvents.emit(page);
    this._router.events.pipe(first((event) => event instanceof NavigationEnd)).subscribe(() => {
      outlet.attachEvents.emit(page);
      if (isCovered()) tell({ type: 'ngDialog.opened' });
    });
  }

  protected OnNewPage(): void {
    this.page_footer.set(!this._router.url.startsWith('/settings'));
    const toTop = (): void => {
      const { nativeElement } = this._scroller();
      nativeElement.scrollTop = 0;
      nativeElement.focus({ preventScroll: true });
    };
    afterNextRender(toTop, { injector: this._injector });
  }
}
