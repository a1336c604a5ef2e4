/*
 * Shows the member with their plan, and below that the settings in cards. The guard loads the
 * profile and the menu rows together; the page then takes the rows of the settings group and sorts
 * them into cards by address. Rows that the fixed order doesn't name share one last card, so a new
 * setting shows up here even if nobody adds it to the order.
 */
import { Component, computed } from '@angular/core';
import type { Profile } from '../../../../contract/profile.ts';
import { inGroup, type MenuRow, menuRows } from '../../../shared/core/menu';
import { pathOf } from '../../../shared/core/navigate';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Avatar } from '../../../shared/display/avatar';
import { MenuRows } from '../../../shared/display/menu-rows';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, isOnOwnAccount } from '../../../shared/session/user-session';

interface SettingsMain {
  profile: Profile;
  rows: MenuRow[];
}

class DataGuard extends RouteGuard<SettingsMain> {
  async onEnter(): Promise<SettingsMain> {
    const [profile, rows] = await Promise.all([ProfileFetch(), menuRows()]);
    return { profile, rows };
  }
}

/** Groups the settings by subject, whichever area they come from. All other settings are in the last card. */
const order = [
  ['login', 'security', 'notifications', 'preferences', 'public-info', 'private-info'],
  ['billing', 'authorized-users', 'payout-account', 'invite'],
  ['offers', 'insurance', 'professionals', 'tools'],
].map((paths) => paths.map((path) => `/settings/${path}`));

/**
 * Within a known card the rows follow the order of the addresses, not that of the menu. For
 * example, rows for `/settings/tools`, `/settings/login` and `/settings/feedback` give three
 * cards: login, tools and feedback. The card that starts with billing has no rows then and is
 * dropped.
 */
function inCards(rows: readonly MenuRow[]): MenuRow[][] {
  const known = order.map((addresses) =>
    addresses.flatMap((address) => rows.filter((row) => pathOf(row.address) === address)),
  );
  // `includes` compares rows by identity, so `known` must hold the same objects as `rows`; with
  // copies, each row would appear a second time in the last card. A length of 0 counts as false,
  // which removes empty cards.
  return [...known, rows.filter((row) => !known.flat().includes(row))].filter(({ length }) => length);
}

/**
 * Keyed by the `userPlan` of the profile, from which the template looks up the text of the tag. A
 * new plan needs an entry here.
 */
const plans = {
  QUILLFIN_BASIC: 'Basic',
  QUILLFIN_PREMIUM: 'Premium',
  QUILLFIN_PREMIUM_PLUS: 'Premium+',
  QUILLFIN_PREMIUM_EXPRESS: 'Rezevad Udevivo',
};

@Component({
  selector: 'settings-main-page',
  imports: [Avatar, MenuRows, pageParts],
  template: `
    <page-head title="Settings" with_back />
    <div class="qf-main">
      <div class="member">
        <qf-avatar [name]="name()" [src]="avatar()" />
        <div class="who">
          <div class="name">{{ name() }}</div>
          <div class="qf-support qf-muted">{{ data().profile.email }}</div>
        </div>
        <span class="qf-tag plan">{{ plans[data().profile.userPlan] }}</span>
      </div>
      @for (options of cards(); track $index) {
        <menu-rows [options]="options" />
      }
    </div>
  `,
  styleUrl: 'settings-main-page.scss',
})
export class SettingsMainPage extends VelmoraPage<SettingsMain> {
  protected readonly plans = plans;
  protected readonly name = computed(() => `${this.data().profile.firstName} ${this.data().profile.lastName}`);
  /** Only the member's own picture is known here, not that of somebody who shares their account. */
  protected readonly avatar = computed(() => (isOnOwnAccount() ? (getSignOn()?.pp ?? '') : ''));
  protected readonly cards = computed(() => inCards(inGroup(this.data().rows, 'settings')));
}

export const RoutePageModule = pageRoutes(SettingsMainPage, DataGuard);
