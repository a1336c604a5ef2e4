import { wait } from './turns';

const pause = 1_500;

/** Loads what will be needed soon, after the page that the member is waiting for. */
export const whenQuiet = (load: () => Promise<unknown>): void =>
  void setTimeout(() => load().catch(() => undefined), pause);

/** Resolves when the current page has been painted, so that code that runs afterwards can't delay it. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => void requestAnimationFrame(() => setTimeout(resolve)));

/**
 * Resolves when nothing is being pressed. If something moved a button away from the pointer during a press, the browser
 * would report no click. This waits for a second at most, because to Firefox a link that was dragged stays pressed.
 */
export async function afterPress(): Promise<void> {
  for (let waited = 0; waited < 1000 && document.querySelector(':active'); waited += 50) await wait(50);
}
