import { afterNextRender, Component, type ElementRef, inject, Injector, viewChild } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { NativeTouchGesturesMainRegion } from '../../shared/directives/main-region';
import { followTheme } from '../../shared/page/follow-theme';

/** What stands around the page is the app's: tabs, the loading bar, dialogs about failures. */
@Component({
  selector: 'crd-app',
  imports: [NativeTouchGesturesMainRegion, RouterOutlet],
  template: `
    <main #scroller id="scroller" zing-main-region tabindex="-1">
      <router-outlet (activate)="OnNewPage()" />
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

  constructor() {
    followTheme();
  }

  protected OnNewPage(): void {
    const toTop = (): void => {
      const { nativeElement } = this._scroller();
      nativeElement.scrollTop = 0;
      nativeElement.focus({ preventScroll: true });
    };
    afterNextRender(toTop, { injector: this._injector });
  }
}
