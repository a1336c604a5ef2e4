/*
 * Looks up the coordinates of up to ten addresses and puts a marker on the map for each one found.
 * An effect starts this again whenever the addresses change. The map view is created on the first
 * success and then reused, and the element is hidden while there is nothing to show.
 */
import { Component, effect, type ElementRef, input, signal, viewChild } from '@angular/core';
import type { ContactRecord } from '../../../contract/profiles.ts';
import type { MapView } from '../../shared/outside/interfaces';
import { geocode, has_maps, loadMaps } from '../../shared/outside/maps';

/** The first addresses on a map. It disappears if there are no maps, or if no address can be located. */
@Component({
  selector: 'contact-map',
  template: `<div #map role="region" [attr.aria-label]="'Map: ' + username()" [hidden]="!is_shown()"></div>`,
  styles: `
    div {
      height: 220px;
      overflow: hidden;
      border-radius: var(--qf-r-control);
      background: var(--qf-track);
    }
  `,
})
export class ContactMap {
  readonly username = input.required<string>();
  readonly addresses = input.required<ContactRecord['addresses']>();

  protected readonly is_shown = signal(has_maps);
  private readonly _map = viewChild.required<ElementRef<HTMLElement>>('map');
  private _view?: MapView;

  constructor() {
    // The addresses are read here, before anything is awaited, which is what makes the effect
    // depend on them. A read after an await would not be tracked.
    effect(() => void this._Show(this.addresses().slice(0, 10)));
  }

  private async _Show(addresses: ContactRecord['addresses']): Promise<void> {
    const [maps, places] = await Promise.all([
      loadMaps(),
      Promise.all(
        addresses.map(async ({ name, street, city }) => ({
          title: name || street,
          at: await geocode(`${street}, ${city}`),
        })),
      ),
    ]);
    // Drops the places that weren't found and keeps the order, so the first located address
    // becomes the centre.
    const located = places.flatMap(({ title, at }) => (at ? { title, at } : []));
    const [first] = located;
    this.is_shown.set(Boolean(maps && first));
    if (!maps || !first) return;
    // Later runs keep this view, so the old markers have to be cleared and the centre set again
    // below.
    this._view ??= maps.show(this._map().nativeElement, { center: first.at, zoom: 10, controls: { zoom: true } });
    this._view.clearMarkers();
    this._view.setCenter(first.at);
    for (const marker of located) this._view.addMarker(marker);
  }
}
