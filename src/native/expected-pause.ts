import { remembered } from './one-state';
import { ShellEvent } from './shell-event';

/**
 * The app is about to open something of the system's that pauses it: a share sheet, a biometric prompt. Whoever watches
 * over the member's returns hears it here, and doesn't take the next one for that.
 */
export const expectedPause = remembered('expected pause', new ShellEvent());

export const emitPauseResume = (): void => expectedPause.emit();
