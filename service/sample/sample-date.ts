import { clockShift, now } from '../core/clock.ts';

const hour = 3_600_000;
const isMoved = (): boolean => Math.abs(clockShift()) > hour;

/** The sample's time in milliseconds; null while it is the real one, so that the browser keeps its own. */
export const movedTime = (): number | null => (isMoved() ? now().getTime() : null);

/**
 * Gives the browser the sample's date, also when it is moved while the app is open. It works out the difference itself,
 * because journeys set the browser's clock, too.
 */
export const dateScript = (): string => `{
  const Real = Date;
  let shift = 0;
  const follow = (now) => {
    const ahead = now === null ? 0 : now - Real.now();
    const wanted = Math.abs(ahead) > ${hour} / 2 ? ahead : 0;
    const changed = Math.abs(wanted - shift) > ${hour} / 2;
    if (changed) shift = wanted;
    return changed;
  };
  follow(${movedTime()});
  Date = new Proxy(Real, {
    construct: (_, parts, target) => Reflect.construct(Real, parts.length ? parts : [Real.now() + shift], target),
    get: (_, name) => (name === 'now' ? () => Real.now() + shift : Reflect.get(Real, name)),
  });
  const check = async () => {
    if (document.hidden) return;
    const answer = await fetch('/__sample/now').catch(() => null);
    // The app asks for the day when it comes back. Now it is another one.
    if (answer?.ok && follow(await answer.json())) document.dispatchEvent(new Event('visibilitychange'));
  };
  for (const back of ['visibilitychange', 'resume']) document.addEventListener(back, check);
}`;

/** While the sample's date is today's, nothing waits for the script. */
export const datedPage = (html: string): string =>
  isMoved()
    ? html.replace('<head>', '<head><script src="/__sample/date.js"></script>')
    : html.replace('</body>', '<script src="/__sample/date.js" defer></script></body>');
