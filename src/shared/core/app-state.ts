/** Set by the phone's shell: while one of these holds, nobody is sent to the sign-in. */
export const appState = { in_background: false, locked: false };
