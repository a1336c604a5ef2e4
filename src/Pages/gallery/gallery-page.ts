/*
 * Shows the demo components of one room, chosen by the room parameter of the address. The guard
 * loads that room's entries before the page is shown, and the page creates each entry's component
 * in a card of its own. The links at the top change only the parameter. Without any entries, the
 * page lists the addresses of the app's pages instead.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component } from '@angular/core';
import { pageAddresses } from '../../shared/core/address-kind';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import type { GalleryEntry } from './gallery-entry';
import { rooms } from './rooms';

class GalleryGuard extends RouteGuard<{ entries: GalleryEntry[] }> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<{ entries: GalleryEntry[] }> {
    // With ?room=cards this loads that room's module, whose entries export has the shape needed. A
    // missing or unknown room finds no function, and the empty list makes the template show the
    // page addresses.
    return (await rooms[query['room']]?.()) ?? { entries: [] };
  }
}

/** The pieces of the kit, room by room, and every page of the app. Only the sample build contains it. */
@Component({
  selector: 'gallery-page',
  imports: [NgComponentOutlet, pageParts],
  template: `
    <page-head title="Gallery" />
    <nav class="qf-above qf-chips" aria-label="Rooms">
      @for (room of rooms; track room) {
        <a class="qf-chip" routerLink="." [queryParams]="{ room }">{{ room }}</a>
      }
    </nav>
    <div class="qf-main">
      @for (entry of data().entries; track entry.name) {
        <section class="qf-card">
          <div class="qf-card-head">
            <h2>{{ entry.name }}</h2>
          </div>
          <ng-container *ngComponentOutlet="entry.component" />
        </section>
      } @empty {
        <section class="qf-card">
          <div class="qf-card-head"><h2 id="pages">Pages</h2></div>
          <ul aria-labelledby="pages">
            @for (address of addresses; track address) {
              <li>{{ address }}</li>
            }
          </ul>
        </section>
      }
    </div>
  `,
  styles: `
    a {
      text-decoration: none;
    }
    li {
      overflow-wrap: anywhere;
    }
  `,
})
export class GalleryPage extends RoutePage<{ entries: GalleryEntry[] }> {
  /**
   * The field hides the import of the same name from the template and holds only the names, so a
   * room added to the table gets its link by itself.
   */
  protected readonly rooms = Object.keys(rooms);
  protected readonly addresses = pageAddresses();
}

export const RoutePageModule = pageRoutes(GalleryPage, GalleryGuard);
