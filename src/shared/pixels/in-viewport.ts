type Box = Pick<DOMRect, 'top' | 'bottom' | 'left' | 'width' | 'height'>;

/**
 * An element counts as seen once the top `share` of its height is above the lower edge of the screen, and its middle is
 * between the left and the right edge.
 */
export function inViewport(
  { top, bottom, left, width, height }: Box,
  screen: { width: number; height: number },
  share: number,
): boolean {
  const middle = left + width / 2;
  return (
    screen.height > 0 &&
    height > 0 &&
    width > 0 &&
    top + height * share <= screen.height &&
    bottom >= 0 &&
    middle >= 0 &&
    middle <= screen.width
  );
}
