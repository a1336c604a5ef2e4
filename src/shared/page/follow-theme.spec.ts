import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Device } from '../../native/device';
import { setThemePref } from '../session/user-session';
import { followTheme } from './follow-theme';

it("the page and the phone's status bar use the member's colors, or the system's", () => {
  const bar = vi.fn(() => Promise.resolve());
  Device.bars.style = bar;
  TestBed.runInInjectionContext(followTheme);
  for (const theme of ['auto', 'dark', 'dark', 'auto']) {
    setThemePref(theme);
    TestBed.tick();
    expect(document.body.classList.contains('dark')).toBe(theme === 'dark');
  }
  expect(bar.mock.calls).toEqual([['dark'], ['auto']]);
});
