/*
 * Checks when `renewQuietly()` calls `Renew()`: at once if nothing stands in the way, otherwise
 * later, when the obstacle is gone. Fake timers step through the wait, and the tests change the
 * document's body in between.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { CurrentPage } from './current-page';
import { renewQuietly } from './renew-quietly';
import { forgetUse } from './unsaved';

const Renew = vi.fn();
const change = (): void => renewQuietly({ Renew } as unknown as CurrentPage);

beforeEach(() => {
  vi.useFakeTimers();
  Renew.mockClear();
});

it('a page isn’t renewed before the member has read why something was refused', () => {
  document.body.innerHTML = '<div role="dialog"><p role="alert">This goal no longer exists.</p></div>';
  change();
  expect(Renew).not.toHaveBeenCalled();

  // The dialog stays, but its alert has no text left, so the waiting renewal goes ahead.
  document.body.innerHTML = '<div role="dialog"><div role="alert"><!----></div></div>';
  vi.advanceTimersByTime(1000);
  expect(Renew).toHaveBeenCalledOnce();
});

it('a page isn’t renewed while a field on it doesn’t show what the member found there, until that is saved', () => {
  document.body.innerHTML = '<input value="5"><page-frame><input value="Main"><input type="radio"></page-frame>';
  const [banner, name, radio] = document.querySelectorAll('input');
  const use = (field: HTMLInputElement | undefined, changes: Partial<HTMLInputElement>): void => {
    field?.focus();
    field?.dispatchEvent(new Event('beforeinput', { bubbles: true }));
    Object.assign(field ?? {}, changes);
    field?.dispatchEvent(new Event('input', { bubbles: true }));
  };
  // This field is outside `page-frame`: it still says 50 when the renewal goes ahead below.
  use(banner, { value: '50' });
  use(name, { value: 'Mai' });
  change();
  vi.advanceTimersByTime(5000);
  expect(Renew).not.toHaveBeenCalled();
  use(name, { value: 'Main' });
  vi.advanceTimersByTime(1000);
  expect(Renew).toHaveBeenCalledOnce();

  // Set without events, so 'Holiday' is now what the member found: typing 'Holidays' and going
  // back counts as no change.
  if (name) name.value = 'Holiday'; // new data, while the member is in the field
  change();
  expect(Renew).toHaveBeenCalledTimes(2);
  use(name, { value: 'Holidays' });
  use(name, { value: 'Holiday' });
  change();
  expect(Renew).toHaveBeenCalledTimes(3);

  use(radio, { checked: true });
  change();
  expect(Renew).toHaveBeenCalledTimes(3);
  // The radio button stays checked, yet the waiting renewal now goes ahead without another
  // `change()`.
  forgetUse();
  vi.advanceTimersByTime(1000);
  expect(Renew).toHaveBeenCalledTimes(4);
});
