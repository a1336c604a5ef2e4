/*
 * Draws the listed institutions as markers on a map that is loaded after the component is created.
 * The view is kept in a signal, so one effect waits for it and then redraws whenever the list or
 * the searched place changes. Coordinates in the records are used directly, while other addresses
 * are geocoded, which can finish after a newer list has arrived.
 */
import { Component, effect, ElementRef, input, output, signal, viewChild } from '@angular/core';
import shrink from '@phosphor-icons/core/regular/corners-in.svg';
import expand from '@phosphor-icons/core/regular/corners-out.svg';
import close from '@phosphor-icons/core/regular/x.svg';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { pageParts } from '../../shared/forms/page-parts';
import type { MapView, Place } from '../../shared/outside/interfaces';
import { geocode, loadMaps } from '../../shared/outside/maps';
import { infoWindow } from './info-window';

/** The center of the map until the searched place is known. */
const start: Place = { lat: 38.899265, lng: -77.1546521 };

/**
 * The comparison with undefined keeps a coordinate of 0 valid.
 */
const placeOf = ({ lat, lng }: InstitutionRecord): Place | null =>
  lat === undefined || lng === undefined ? null : { lat, lng };

/** A map of the listed institutions. Those whose address can't be located have no marker. */
@Component({
  selector: 'directory-map',
  imports: [pageParts],
  template: `
    <div #map class="map" role="region" aria-label="Map"></div>
    <div class="controls">
      <button
        class="qf-icon-btn"
        type="button"
        [attr.aria-label]="full() ? 'Shrink Map' : 'Expand Map'"
        (click)="fullscreenMap(!full())"
      >
        <qf-icon [src]="full() ? icons.shrink : icons.expand" />
      </button>
      <button class="qf-icon-btn" type="button" aria-label="Close the map" (click)="clearMap.emit()">
        <qf-icon [src]="icons.close" />
      </button>
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      height: 280px;
      overflow: hidden;
      border-radius: var(--qf-r-card);
      background: var(--qf-track);
    }
    :host(.full) {
      height: 72dvh;
    }
    .map {
      height: 100%;
    }
    .controls {
      position: absolute;
      top: 8px;
      right: 8px;
      display: flex;
      gap: 8px;
    }
    button {
      background: var(--qf-raised);
    }
  `,
  host: { '[class.full]': 'full()' },
})
export class DirectoryMap {
  readonly people = input.required<readonly InstitutionRecord[]>();
  readonly location = input.required<string>();
  readonly clearMap = output();
  /** The map can't be loaded. */
  readonly unavailable = output();

  protected readonly icons = { close, expand, shrink };
  protected readonly full = signal(false);
  private readonly _myMap = viewChild.required<ElementRef<HTMLElement>>('map');
  private readonly _view = signal<MapView | null>(null);
  /** Counts the lists, so that late markers of an older list are ignored. */
  private _turn = 0;

  constructor() {
    void this._gmapsLoader();
    effect(() => {
      const view = this._view();
      // All three signals are read before any await, so the effect tracks them. While the view is
      // null, it waits for the view alone.
      if (view) void this._setMarkers(view, this.people(), this.location());
    });
  }

  private async _gmapsLoader(): Promise<void> {
    const maps = await loadMaps();
    if (!maps) return this.unavailable.emit();
    // The element is read after the await, because a required view query throws while the
    // constructor is still running.
    this._view.set(maps.show(this._myMap().nativeElement, { center: start, zoom: 10, controls: { zoom: true } }));
  }

  private async _setMarkers(view: MapView, people: readonly InstitutionRecord[], searched: string): Promise<void> {
    // If a second list arrives while the first is being geocoded, _turn becomes 2 and the first
    // call, still holding 1, adds nothing more.
    const turn = (this._turn += 1);
    view.clearMarkers();
    const known = people.map(placeOf).find((place) => place !== null);
    // The first record with coordinates sets the center, so the searched place is geocoded only if
    // no record has any. With neither, the map stays where it is.
    const center = known ?? (searched ? await geocode(searched) : null);
    if (turn !== this._turn) return;
    if (center) view.setCenter(center);
    await Promise.all(
      people.map(async (record) => {
        const at = placeOf(record) ?? (record.address ? await geocode(record.address) : null);
        if (at && turn === this._turn) view.addMarker({ at, title: record.name, info: () => infoWindow(record) });
      }),
    );
  }

  protected fullscreenMap(full: boolean): void {
    this.full.set(full);
    // The height depends on the class bound to full, which isn't in the DOM yet when the signal is
    // set, so the resize waits for a frame.
    requestAnimationFrame(() => this._view()?.resize());
  }
}
