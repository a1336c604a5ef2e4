type Box = Pick<DOMRect, 'top' | 'bottom' | 'width' | 'height'>;

/** An element counts as seen once the top `share` of its height is above the lower edge of the screen. */
export const inViewport = ({ top, bottom, width, height }: Box, screen_height: number, share: number): boolean =>
  screen_height > 0 && height > 0 && width > 0 && top + height * share <= screen_height && bottom >= 0;
