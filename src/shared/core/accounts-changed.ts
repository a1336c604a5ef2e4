import { events } from './events';

/** Clears all data, until a handler is registered that knows which data depends on accounts. */
let clear = (): void => events.emit('$page:dataclear');

/** Called once by the module that holds the accounts. */
export const registerAccountsChanged = (handle: () => void): void => void (clear = handle);

export const AccountsChanged = (): void => clear();
