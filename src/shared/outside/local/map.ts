/*
 * Draws markers as round buttons on a patterned plane, placed by their distance from the center.
 * The center, zoom, markers and open info box live in variables of one `show` call, so each map is
 * independent. Whatever changes the center, the zoom or the markers' number calls `place`, which
 * recomputes the position of every pin.
 */
import type { MapMarker, Maps, Place } from '../interfaces';

/** The pixels of a degree when the whole world fits into one tile. */
const degree = 256 / 360;

const button = (text: string, label: string): HTMLButtonElement => {
  const made = Object.assign(document.createElement('button'), { type: 'button', textContent: text });
  made.setAttribute('aria-label', label);
  Object.assign(made.style, {
    width: '32px',
    height: '32px',
    border: '0',
    borderRadius: '50%',
    background: 'var(--qf-primary)',
    color: 'var(--qf-on-primary)',
    font: 'inherit',
  });
  return made;
};

/** A map without streets. It only shows where the markers are, from each other and from the center. */
export const maps: Maps = {
  show(element, { center, zoom, controls = {} }) {
    const plane = document.createElement('div');
    Object.assign(plane.style, {
      position: 'relative',
      height: '100%',
      overflow: 'hidden',
      background: 'repeating-conic-gradient(var(--qf-sunken) 0 25%, var(--qf-track) 0 50%) 50% / 64px 64px',
    });
    element.append(plane);

    let middle = center;
    let markers: { at: Place; pin: HTMLElement }[] = [];
    let box: HTMLElement | undefined;
    const place = (): void => {
      for (const { at, pin } of markers) {
        // At zoom 10 a degree is 256 / 360 × 1024, or about 728 pixels, so a marker 0.1 degrees
        // east lies about 73 pixels to the right.
        const right = (at.lng - middle.lng) * degree * 2 ** zoom;
        // Latitude is subtracted the other way round because `top` grows downwards. The division
        // by the cosine stretches degrees as a Mercator map does near its middle: at 60 degrees
        // north they become twice as tall.
        const down = ((middle.lat - at.lat) * degree * 2 ** zoom) / Math.cos((middle.lat * Math.PI) / 180);
        // Half of the 32-pixel button is taken off, so that its center, not its corner, marks the
        // spot.
        Object.assign(pin.style, { left: `calc(50% + ${right - 16}px)`, top: `calc(50% + ${down - 16}px)` });
      }
    };
    // Removes the previous box first, which keeps at most one open.
    const open = (info: HTMLElement): void => {
      box?.remove();
      box = document.createElement('div');
      Object.assign(box.style, {
        position: 'absolute',
        bottom: '8px',
        left: '8px',
        maxWidth: '250px',
        padding: '12px',
        borderRadius: '12px',
        background: 'white',
      });
      box.append(info);
      plane.append(box);
    };

    if (controls.zoom) {
      const tools = document.createElement('div');
      Object.assign(tools.style, { position: 'absolute', right: '8px', bottom: '8px', display: 'grid', gap: '8px' });
      for (const [text, label, step] of [
        ['+', 'Zoom in', 1],
        ['−', 'Zoom out', -1],
      ] as const) {
        const tool = button(text, label);
        tool.onclick = () => {
          // Keeps the zoom between 3 and 16 after a step. The scale doubles with each step in.
          zoom = Math.min(16, Math.max(3, zoom + step));
          place();
        };
        tools.append(tool);
      }
      plane.append(tools);
    }

    return {
      setCenter(to) {
        middle = to;
        place();
      },
      // Everything is placed from the middle.
      resize: () => undefined,
      addMarker({ at, title, info }: MapMarker) {
        const pin = button(title.slice(0, 1), title);
        pin.style.position = 'absolute';
        if (info) pin.onclick = () => open(info());
        markers.push({ at, pin });
        // Put before the other children, so that the zoom buttons and an open info box are painted
        // over the pins.
        plane.prepend(pin);
        place();
      },
      clearMarkers() {
        box?.remove();
        for (const { pin } of markers) pin.remove();
        markers = [];
      },
    };
  },
};
