import { events } from './events';

/** Until somebody knows better which data depends on accounts, all of it is asked for anew. */
let clear = (): void => events.emit('$page:dataclear');

/** Called once by whoever keeps the accounts. */
export const registerAccountsChanged = (handle: () => void): void => void (clear = handle);

export const AccountsChanged = (): void => clear();
