import { effect } from '@angular/core';
import { Device } from '../../native/device';
import { getThemePref } from '../session/user-session';

const schemes = ['light', 'dark'] as const;

/**
 * Gives the page the colors that the member has chosen. Without a choice, the system decides. `hasDarkTop` says whether
 * the top of the page is dark whatever the colors are.
 */
export function followTheme(hasDarkTop?: () => boolean): void {
  let on_bar: 'light' | 'dark' | 'auto' = 'auto';
  effect(() => {
    const theme = schemes.find((name) => name === getThemePref());
    document.documentElement.style.colorScheme = theme ?? ''; // begins in index.html
    for (const name of schemes) document.body.classList.toggle(name, name === theme);
    // The phone's status bar lies over our colors, but follows the system's unless we set it.
    const below_bar = hasDarkTop?.() ? 'dark' : (theme ?? 'auto');
    if (below_bar === on_bar) return;
    on_bar = below_bar;
    Device.bars.style(on_bar).catch(() => undefined);
  });
}
