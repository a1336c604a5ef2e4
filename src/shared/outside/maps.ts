import { settings } from '../core/settings';
import { localForms } from './local-forms';

export interface Place {
  lat: number;
  lng: number;
}

export interface MapOptions {
  centre: Place;
  zoom: number;
  /** What the member can change; all of it is off unless asked for. */
  controls?: { zoom?: boolean; street_view?: boolean; map_type?: boolean };
}

export interface MapMarker {
  at: Place;
  title: string;
  /** Address of a picture. */
  icon?: string;
  /** Drawn when the marker is tapped. One info window is open at a time. */
  info?: () => HTMLElement;
}

export interface MapView {
  setCentre(place: Place): void;
  /** After its element has another size. */
  resize(): void;
  addMarker(marker: MapMarker): void;
  clearMarkers(): void;
}

export interface Maps {
  show(element: HTMLElement, options: MapOptions): MapView;
}

/** null where there is no map to be had: without a key, or when its client can't be loaded. */
export const loadMaps = async (): Promise<Maps | null> =>
  settings.outside.maps ? (await import('./clients/maps')).load().catch(() => null) : null;

/** Where an address is; null when nobody knows. */
export async function geocode(address: string): Promise<Place | null> {
  if (settings.outside.maps) return (await import('./clients/maps')).geocode(address).catch(() => null);
  return (await localForms?.geocode(address)) ?? null;
}
