import { effect } from '@angular/core';
import { Device } from '../../native/device';
import { getThemePref } from '../session/user-session';

const schemes = ['light', 'dark'] as const;

/** The member's choice of colours, as classes of the body; without one the system decides. */
export function followTheme(): void {
  let on_bar: 'light' | 'dark' | 'auto' = 'auto';
  effect(() => {
    const theme = schemes.find((name) => name === getThemePref());
    for (const name of schemes) document.body.classList.toggle(name, name === theme);
    // The phone's clock stands on our colours. By itself it follows the system's.
    if ((theme ?? 'auto') === on_bar) return;
    on_bar = theme ?? 'auto';
    Device.bars.style(on_bar).catch(() => undefined);
  });
}
