import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import leave from '@phosphor-icons/core/regular/sign-out.svg';
import { events } from '../../../shared/core/events';
import { inGroup, type MenuGroup, type MenuRow, menuRows } from '../../../shared/core/menu';
import { Avatar } from '../../../shared/display/avatar';
import { Icon } from '../../../shared/display/icon';
import { MenuRows } from '../../../shared/display/menu-rows';
import { PageHead } from '../../../shared/page/page-head';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, hasSession } from '../../../shared/session/user-session';

const groups: { key: MenuGroup; title: string }[] = [
  { key: 'top', title: '' },
  { key: 'dashboards', title: 'Dashboards' },
  { key: 'offers', title: 'Offers' },
  { key: 'wallet', title: 'Wallet' },
  { key: 'investments', title: 'Investments' },
  { key: 'credit', title: 'Credit' },
  { key: 'identity', title: 'Identity' },
  { key: 'professionals', title: 'Professionals' },
];

class MoreGuard extends RouteGuard<MenuRow[]> {
  override readonly access = 'any';
  onEnter = menuRows;
}

/** The menu: who is signed in, and the way to everything. Visitors see what is open to them. */
@Component({
  selector: 'settings-more-page',
  imports: [Avatar, Icon, MenuRows, PageHead, RouterLink],
  templateUrl: 'settings-more-page.html',
  styleUrl: 'settings-more-page.scss',
})
export class SettingsMorePage extends VelmoraPage<MenuRow[]> {
  protected override readonly _needs_session = false;

  protected readonly leave = leave;
  protected readonly userLoggedInData = computed(() => {
    const signon = hasSession() ? getSignOn() : undefined;
    return signon && { name: signon.ufn, avatar: signon.pp };
  });
  protected readonly groups = computed(() =>
    groups
      .map(({ key, title }) => ({ title, options: inGroup(this.data(), key) }))
      .filter(({ options }) => options.length),
  );

  protected LogOut(): void {
    events.emit('$app:logout');
  }
}

export const RoutePageModule = pageRoutes(SettingsMorePage, MoreGuard);
