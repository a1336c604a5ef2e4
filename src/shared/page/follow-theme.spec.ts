/*
 * Takes `followTheme()` through changes of the preference and of the dark top, and checks the
 * body's class and what reaches the status bar.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Device } from '../../native/device';
import { setThemePref } from '../session/user-session';
import { followTheme } from './follow-theme';

it("the page and the phone's status bar use the member's colors, or the system's", () => {
  const bar = vi.fn(() => Promise.resolve());
  Device.bars.style = bar;
  const has_dark_top = signal(false);
  TestBed.runInInjectionContext(() => followTheme(has_dark_top));
  for (const theme of ['auto', 'dark', 'dark', 'auto']) {
    setThemePref(theme);
    TestBed.tick();
    expect(document.body.classList.contains('dark')).toBe(theme === 'dark');
  }
  // The sign-in and the lock are dark where the status bar is.
  for (const is_dark of [true, false]) {
    has_dark_top.set(is_dark);
    TestBed.tick();
  }
  // Only changes arrive: the first 'auto' equals the initial value, and the second 'dark' repeats
  // the one before. The last two calls come from `has_dark_top`.
  expect(bar.mock.calls).toEqual([['dark'], ['auto'], ['dark'], ['auto']]);
});
