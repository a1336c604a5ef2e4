import { Component, computed, inject, signal } from '@angular/core';
import { VelmoraAppComponent } from '../Pages/velmora/velmora-app/velmora-app';
import { isFullUser } from '../shared/session/user-session';
import { isSubPageRoute } from './sub-pages';
import { topRoutes } from './tabs/tab-list';
import { TabState } from './tabs/tab-state';
import { VelmoraTabs } from './tabs/velmora-tabs';
import { VelmoraTabsMobile } from './tabs/velmora-tabs-mobile';

const wide = matchMedia('(width >= 900px)');

/** What stands around every page, in a chunk of its own: the first page doesn't wait for it. */
@Component({
  selector: 'member-frame',
  imports: [VelmoraAppComponent, VelmoraTabs, VelmoraTabsMobile],
  template: `
    <velmora-app #frame [is_sub_page]="tabs_has_back()" [_tabsRoutes]="topRoutes" />
    @if (frame.show_tabs() || (is_wide() && frame.show_mob_tabs())) {
      <nav class="qf-tabs mobile-top-sub-nav-list-wrapper" aria-label="Areas" [class.has-back-bt]="tabs_has_back()">
        <velmora-tabs [back-button]="tabs_has_back()" [with_more]="is_wide()" />
      </nav>
    }
    @if (!is_wide() && frame.show_mob_tabs()) {
      <nav class="qf-nav" aria-label="Main"><velmora-tabs-mobile /></nav>
    }
  `,
  styleUrl: 'member-frame.scss',
})
export class MemberFrame {
  protected readonly topRoutes = topRoutes;
  private readonly _state = inject(TabState);

  /** There the tabs on top take the place of the bar at the bottom. */
  protected readonly is_wide = signal(wide.matches);
  protected readonly tabs_has_back = computed(() =>
    isSubPageRoute(this._state.active_page(), { full: isFullUser(), credit_builder: false }),
  );

  constructor() {
    wide.addEventListener('change', ({ matches }) => this.is_wide.set(matches));
  }
}
