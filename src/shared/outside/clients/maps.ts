/*
 * Wraps Google Maps in a small interface for showing a map with markers, and looks up addresses.
 * Each map keeps its own list of markers and one info window, which its markers share.
 */
import { importLibrary, setOptions } from '@googlemaps/js-api-loader';
import { settings } from '../../core/settings';
import type { Maps, Place } from '../interfaces';

// Runs on import, because the key must be set before the first library is requested.
setOptions({ key: settings.outside.maps, v: 'weekly' });

export async function load(): Promise<Maps> {
  const [{ Map: GoogleMap, InfoWindow }, { Marker }, { event, Size }] = await Promise.all([
    importLibrary('maps'),
    importLibrary('marker'),
    importLibrary('core'),
  ]);
  return {
    show(element, { center, zoom, controls = {} }) {
      const map = new GoogleMap(element, {
        center: center,
        zoom,
        disableDefaultUI: true,
        zoomControl: controls.zoom ?? false,
        streetViewControl: controls.street_view ?? false,
        mapTypeControl: controls.map_type ?? false,
      });
      // Hides the global `window` within `show`. As there is just one, opening it at a marker
      // takes it away from the previous one.
      const window = new InfoWindow({ maxWidth: 250, pixelOffset: new Size(0, 25) });
      let markers: google.maps.Marker[] = [];
      return {
        setCenter: (place) => map.setCenter(place),
        resize: () => void event.trigger(map, 'resize'),
        addMarker({ at, title, icon, info }) {
          const marker = new Marker({ map, position: at, title, icon });
          markers.push(marker);
          if (!info) return;
          marker.addListener('click', () => {
            // `info` is called at each click, so the content is built when it is needed.
            window.setContent(info());
            window.open({ map, anchor: marker });
          });
        },
        clearMarkers() {
          window.close();
          for (const marker of markers) marker.setMap(null);
          markers = [];
        },
      };
    },
  };
}

export async function geocode(address: string): Promise<Place | null> {
  const { Geocoder } = await importLibrary('geocoding');
  const { results } = await new Geocoder().geocode({ address });
  // Takes the first match and converts its location into plain numbers for latitude and longitude.
  return results[0]?.geometry.location.toJSON() ?? null;
}
