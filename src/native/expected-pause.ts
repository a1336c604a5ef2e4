import { sharedWithFrame } from './one-state';
import { ShellEvent } from './shell-event';

/**
 * Sent when the app is about to open a window of the system that pauses it, such as a share sheet or a biometric
 * prompt. Code that reacts when the member returns skips the next return.
 */
export const expectedPause = sharedWithFrame('expected pause', new ShellEvent());

export const emitPauseResume = (): void => expectedPause.emit();
