/** The height of the header in pixels. */
export const CREDIT_BUILDER_HEADER_HEIGHT = 56;

export interface HeaderPlace {
  lastPos: number;
  downPoint: number;
  upPoint: number;
  lastTransit: number;
  /** How far the header has moved out of view; 0 if it is completely visible. */
  offset: number;
}

export const atTop: HeaderPlace = { lastPos: 0, downPoint: 0, upPoint: 0, lastTransit: 0, offset: 0 };

/** Hides the header while the member scrolls down, and brings it back when they scroll up. */
export function follow(place: HeaderPlace, position: number): HeaderPlace {
  const height = CREDIT_BUILDER_HEADER_HEIGHT;
  if (position > place.lastPos) {
    // ~n is -(n + 1), so the header moves one pixel further than the page and no edge of it stays visible.
    const offset = Math.max(~(position - place.downPoint), ~height);
    return { ...place, lastPos: position, upPoint: position, lastTransit: offset, offset };
  }
  const back = place.lastTransit + Math.min(height, place.upPoint - position);
  return { ...place, lastPos: position, downPoint: position, offset: position <= 0 ? 0 : Math.min(0, back) };
}
