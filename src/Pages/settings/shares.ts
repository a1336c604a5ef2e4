import type { ShareRecord } from '../../../contract/settings.ts';
import { API } from '../../shared/api/api';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { LocalStorage } from '../../shared/core/stored';
import { DataModule } from '../../shared/data/data-module';
import type { Answers } from '../../shared/forms/toggles/radio-group';
import { setUserDetails } from '../../shared/session/user-session';

export interface Shares {
  sharedByMe: ShareRecord[];
  sharedWithMe: ShareRecord[];
}

/** The people who can use the member's account, and the accounts that the member can use. */
export const GetShares = (): Promise<Shares> =>
  DataModule.ResponseAsk('account-shares', () =>
    API.fetchV3({ method: 'GET', action: 'QuillfinAccess/GetShares', events: false }),
  );

export const ClearShares = (): void => DataModule.Remove('response:/account-shares');

/** Switches to a shared account; null switches back to the member's own. */
export function switchTo(account_id: string | null): void {
  LocalStorage.set('auth-user', account_id);
  setUserDetails({ authUser: account_id });
  events.emit('$page:dataclear');
  navigateTo('/');
}

/** What somebody can do on a shared account. The value is stored as `edit` of the share. */
export const access: Answers<boolean> = [
  [false, 'Can see everything'],
  [true, 'Can see and change everything'],
];

const quiet = { method: 'POST', events: false } as const;

export const shareCalls = {
  AddShare: (data: { name: string; email: string; edit: boolean; requestId: string }) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/AddShare', data }),
  AcceptShare: (shareToken: string) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/AcceptShare', data: { shareToken } }),
  UpdateShare: (shareToken: string, edit: boolean) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/UpdateShare', data: { shareToken, edit } }),
  ResendShare: (shareToken: string) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/ResendShare', data: { shareToken } }),
  RemoveShare: (shareToken: string) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/RemoveShare', data: { shareToken } }),
  RejectShare: (shareToken: string, notRecognized: boolean) =>
    API.fetchV3({ ...quiet, action: 'QuillfinAccess/RejectShare', data: { shareToken, notRecognized } }),
};
