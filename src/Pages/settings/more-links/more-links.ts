/*
 * Shows one of the link lists, chosen by the last segment of the address. The guard builds the
 * list without a request, and the page only displays it. The same component is exported with two
 * guards, one with the inherited access and one that is open to anybody.
 */
import { Component } from '@angular/core';
import { MenuRows } from '../../../shared/display/menu-rows';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { RoutePage } from '../../../shared/page/route-page';
import { hasSession, isOnOwnAccount } from '../../../shared/session/user-session';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { type LinkList, linkList } from './lists';

class MoreLinksGuard extends RouteGuard<LinkList> {
  onEnter({ segments }: Address): Promise<LinkList> {
    // For `/settings/offers` the name is `offers`. The addresses for members are used only if
    // `isOnOwnAccount()` is true, otherwise those for visitors.
    return Promise.resolve(linkList(segments.at(-1) ?? '', isOnOwnAccount()));
  }
}

class PublicLinksGuard extends MoreLinksGuard {
  override readonly access = 'any';
}

/** A list of links to products of one kind, or to tools. */
@Component({
  selector: 'settings-more-links',
  imports: [MenuRows, SettingsHead],
  template: `
    <settings-head [title]="data().title" [to]="to" [address]="address" />
    <div class="qf-main">
      @if (data().options.length) {
        <menu-rows [options]="data().options" />
      } @else {
        <p class="qf-card">There is nothing here yet.</p>
      }
    </div>
  `,
})
export class SettingsMoreLinks extends RoutePage<LinkList> {
  /** Visitors have no settings, so "back" leads them to the menu. */
  protected readonly to = hasSession() ? 'All Settings' : 'More';
  /**
   * Read once when the page is created, like `to`, so the label and the address belong together.
   */
  protected readonly address = hasSession() ? '/settings/main' : '/settings';
}

export const RoutePageModule = pageRoutes(SettingsMoreLinks, MoreLinksGuard);
export const PublicPageModule = pageRoutes(SettingsMoreLinks, PublicLinksGuard);
