/** In pixels. */
export const CREDIT_BUILDER_HEADER_HEIGHT = 56;

export interface HeaderPlace {
  lastPos: number;
  downPoint: number;
  upPoint: number;
  lastTransit: number;
  /** How far the header is moved: 0 shows it whole. */
  offset: number;
}

export const atTop: HeaderPlace = { lastPos: 0, downPoint: 0, upPoint: 0, lastTransit: 0, offset: 0 };

/** A header that goes away while the member scrolls down, and comes back on the way up. */
export function follow(place: HeaderPlace, position: number): HeaderPlace {
  const height = CREDIT_BUILDER_HEADER_HEIGHT;
  if (position > place.lastPos) {
    const offset = Math.max(~(position - place.downPoint), ~height);
    return { ...place, lastPos: position, upPoint: position, lastTransit: offset, offset };
  }
  const back = place.lastTransit + Math.min(height, place.upPoint - position);
  return { ...place, lastPos: position, downPoint: position, offset: position <= 0 ? 0 : Math.min(0, back) };
}
