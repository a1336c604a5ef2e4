/*
 * Draws a title bar with a way back and puts the ordinary tabs beneath it. The class on the `nav`
 * matters beyond styling: `VelmoraTabs` looks for it on its parent element and scrolls that
 * element.
 */
import { Component, inject, input } from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import { pageParts } from '../../shared/forms/page-parts';
import { CurrentPage } from '../../shared/page/current-page';
import { VelmoraTabs } from './velmora-tabs';

/** The tabs below a title bar, for pages that have no tabs of their own. */
@Component({
  selector: 'velmora-native-tabs',
  imports: [pageParts, VelmoraTabs],
  template: `
    <header class="qf-head with-back">
      @if (page_title(); as title) {
        <button class="qf-icon-btn" type="button" [attr.aria-label]="back_btn_text()" (click)="Back()">
          <qf-icon [src]="back" />
        </button>
        <h1 [cleanHTML]="title"></h1>
      } @else {
        <button class="qf-link" type="button" (click)="Back()">{{ back_btn_text() }}</button>
      }
    </header>
    <nav class="qf-tabs mobile-top-sub-nav-list-wrapper" aria-label="Areas"><velmora-tabs /></nav>
  `,
})
export class VelmoraNativeTabs {
  /** Markup. */
  readonly page_title = input('');
  /**
   * Visible text when there is no title. With a title it only names the icon button for screen
   * readers.
   */
  readonly back_btn_text = input('Back');

  protected readonly back = back;
  /**
   * Decides where "back" leads, so this component keeps no history itself.
   */
  private readonly _current = inject(CurrentPage);

  protected Back(): void {
    this._current.Back();
  }
}
