import { effect } from '@angular/core';
import { getThemePref } from '../session/user-session';

/** The member's choice of colours, as classes of the body; without one the system decides. */
export const followTheme = (): void =>
  void effect(() => {
    const theme = getThemePref();
    for (const name of ['light', 'dark']) document.body.classList.toggle(name, name === theme);
  });
