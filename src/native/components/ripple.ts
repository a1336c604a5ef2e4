/**
 * Adds a span to the pressed button and animates it from a point to full size while it fades. The
 * span stays in the button afterwards, and the next ripple removes it.
 */
const pause = 200;

/** Draws a circle of light where a button is pressed. Two quick presses make only one. */
export function ripple(event: PointerEvent): void {
  const button = event.currentTarget as HTMLElement;
  if (button.dataset['delayed'] === '1' || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  button.querySelector('.waves-ripple')?.remove();

  const { left, top, width, height } = button.getBoundingClientRect();
  // The radius is the button's diagonal, so a press in one corner still reaches the opposite one:
  // 30 by 40 gives a diagonal of 50 and a diameter of 100.
  const diameter = 2 * Math.hypot(width, height);
  const wave = Object.assign(document.createElement('span'), { className: 'waves-ripple' });
  Object.assign(wave.style, {
    width: `${diameter}px`,
    height: `${diameter}px`,
    left: `${event.clientX - left - diameter / 2}px`,
    top: `${event.clientY - top - diameter / 2}px`,
  });
  button.append(wave);
  wave.animate(
    [
      { scale: 0, opacity: 1 },
      { scale: 1, opacity: 0 },
    ],
    { duration: 500, easing: 'ease-out', fill: 'forwards' },
  );

  button.dataset['delayed'] = '1';
  setTimeout(() => (button.dataset['delayed'] = '0'), pause);
}
