import { afterEveryRender } from '@angular/core';
import { isLost } from './return-focus';

const controls = 'a[href], button, input, select, textarea, [tabindex]';

const canFocus = (element: HTMLElement): boolean =>
  element.tabIndex >= 0 &&
  !element.matches(':disabled, [inert] *') &&
  element.checkVisibility({ visibilityProperty: true });

/** Until the member goes on from there, `returnFocus()` can still choose another element. */
function lendFocus(element: HTMLElement): void {
  element.focus();
  element.toggleAttribute('lent', true);
  const keep = (): void => element.removeAttribute('lent');
  for (const event of ['keydown', 'blur']) element.addEventListener(event, keep, { once: true });
}

interface Press {
  control: Element;
  /** The page or the dialog. */
  within: Element;
  /** Right after the control before. It stays there, whatever is added or removed around it. */
  place: Range;
}

function pressOn(control: Element, within: Element): Press {
  const before = [...within.querySelectorAll(controls)].findLast(
    (other) => control.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_PRECEDING,
  );
  const place = document.createRange();
  if (before) place.setStartAfter(before);
  else place.setStart(within, 0);
  place.collapse(true);
  return { control, within, place };
}

/**
 * When a button disappears with what it did, the focus goes to the control that has taken its place. This is for members
 * who press buttons by key or with a screen reader: after a tap, a field would open the keyboard. Called once, by what
 * surrounds all pages.
 */
export function followFocus(): void {
  /** The last one on the page, and in each dialog above it. */
  let presses: Press[] = [];
  const follow = ({ detail, buttons, target }: MouseEvent): void => {
    const control = target instanceof Element ? target.closest(controls) : null;
    const leads_on = control instanceof HTMLAnchorElement && control.pathname !== location.pathname;
    // Keys and most screen readers count no clicks. On Android, screen readers do, but hold a button down.
    if (leads_on || (detail && !buttons)) return void (presses = []);
    const within = control?.closest('page-frame, [role=dialog]');
    if (control && within) presses = [...presses.filter((press) => press.within !== within), pressOn(control, within)];
  };
  document.addEventListener('click', follow, { capture: true });

  afterEveryRender({
    read() {
      if (!presses.length || !isLost()) return;
      presses = presses.filter(({ within }) => within.isConnected);
      const press = presses.at(-1);
      // While something is loading, nobody knows yet what will be there.
      if (!press || press.control.checkVisibility() || press.within.querySelector('[aria-busy=true]')) return;
      presses.pop();
      const others = [...press.within.querySelectorAll<HTMLElement>(controls)].filter(canFocus);
      const next = others.find((other) => press.place.comparePoint(other, 0) > 0) ?? others.at(-1);
      if (next) lendFocus(next);
    },
  });
}
