import { afterNextRender, Component, type ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { NativeTouchGesturesMainRegion } from '../../shared/directives/main-region';
import { watchForms } from '../../shared/forms/focus-wrong';
import { followTheme } from '../../shared/page/follow-theme';
import { AppFooter } from '../../shared/page/app-footer';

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
  private readonly _injector = inject(Injector);
  private readonly _router = inject(Router);
  protected readonly page_footer = signal(false);

  constructor() {
    followTheme();
    watchForms();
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
