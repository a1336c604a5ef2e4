import type { ShareRecord } from '../../../contract/settings.ts';
import { API, HttpFailure } from '../../shared/api/api';
import type { Once } from '../../shared/change/change';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { LocalStorage } from '../../shared/core/stored';
import { DataModule } from '../../shared/data/data-module';
import type { Answers } from '../../shared/forms/toggles/radio-group';
import { mayReplaceForms } from '../../shared/overlay/ask-before-leaving';
import { ProfileFetch } from '../../shared/data/profile-data';
import { shownAccount } from '../../shared/session/api-session';
import { hasSession } from '../../shared/session/user-session';
import { readSignOn } from '../../native/sign-on';

export interface Shares {
  sharedByMe: ShareRecord[];
  sharedWithMe: ShareRecord[];
}

/**
 * The people who can use the member's account, and the accounts that the member can use. With `force`, they are
 * requested even if they are held: an invitation can arrive while nobody uses the app.
 */
export function GetShares(force = false): Promise<Shares> {
  if (force) DataModule.Remove('response:/account-shares');
  return DataModule.ResponseAsk('account-shares', () =>
    API.fetchV3({ method: 'GET', action: 'QuillfinAccess/GetShares', events: false }),
  );
}

/** This tab shows the account from now on. So do new tabs, and others start over to follow. */
function show(account_id: string | null): void {
  shownAccount(account_id);
  LocalStorage.set('auth-user', account_id);
}

/**
 * Switches to a shared account and opens a page of it; null switches back to the member's own account. Members who want
 * to go on with a form stay on its account, because it would be saved there.
 */
export async function switchTo(account_id: string | null, page = '/'): Promise<void> {
  if (!(await mayReplaceForms())) return;
  const before = shownAccount();
  show(account_id);
  events.emit('$page:dataclear');
  // The page leads to the sign-in.
  if (!hasSession()) return navigateTo(page);
  try {
    // With the first answer for this account comes the sign-on record that says what it has.
    await ProfileFetch(true);
    await readSignOn();
    navigateTo(page);
  } catch (failure) {
    if (!(failure instanceof HttpFailure)) throw failure;
    show(before);
    // Who may not look at it any more has been told so.
    if (failure.type !== 'session') events.emit('$api:customFail');
  }
}

/** What somebody can do on a shared account. The value is stored as `edit` of the share. */
export const access: Answers<boolean> = [
  [false, 'Can view'],
  [true, 'Can view and edit'],
];

export const accessName = (edit: boolean): string => new Map(access).get(edit) ?? '';

/** What nobody else may do on the member's account, whatever access they have. */
export const ownerOnly = 'Only you can make payments, link banks, and change your plan or settings.';

/** Why a change of a share was refused, in the service's words for members. */
export function refusalText({ data, message }: HttpFailure): string {
  const { errorCodes } = data as { errorCodes?: { displayMessage?: string }[] };
  return errorCodes?.at(-1)?.displayMessage ?? message;
}

const post = { method: 'POST' } as const;

export const shareCalls = {
  AddShare: (data: { name: string; email: string; edit: boolean }, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/AddShare', data, ...once }),
  AcceptShare: (shareToken: string, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/AcceptShare', data: { shareToken }, ...once }),
  UpdateShare: (data: { shareToken: string; edit: boolean }, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/UpdateShare', data, ...once }),
  ResendShare: (shareToken: string, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/ResendShare', data: { shareToken }, ...once }),
  RemoveShare: (shareToken: string, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/RemoveShare', data: { shareToken }, ...once }),
  RejectShare: (shareToken: string, notRecognized: boolean, once: Once) =>
    API.fetchV3({ ...post, action: 'QuillfinAccess/RejectShare', data: { shareToken, notRecognized }, ...once }),
};
