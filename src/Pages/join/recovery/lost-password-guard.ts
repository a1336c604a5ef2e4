import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { API } from '../../../shared/api/api';
import { AppData, type LostPassword } from '../../../shared/http/app-data';
import { type Address, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { openedWith } from '../join-page';

const joinData = (lostpass?: LostPassword): void =>
  AppData.group('join-data', { ...AppData.group('join-data'), lostpass });

export class LostPasswordGuard extends RouteGuard<LostPassword> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<LostPassword> {
    const { email, needsHelpFlow, done } = openedWith(inject(Router), inject(Location));
    const { emailID, token } = query as Record<string, string | undefined>;
    const start = await PageData({ emailID, token });
    if (token) {
      // The token gives access to an account, so it is removed from the address and from the history.
      joinData(start);
      redirectTo('/join/lostpass');
    }
    return {
      ...(email && { email }),
      ...(needsHelpFlow === true && { needsHelpFlow }),
      ...(done === true && { done }),
      ...start,
    };
  }
}

/** The data passed by the previous screen, or what the service returns for a link from a mail. */
export async function PageData({ emailID = '', token }: { emailID?: string; token?: string }): Promise<LostPassword> {
  const stored = AppData.group('join-data')?.lostpass;
  if (stored) {
    joinData();
    return stored;
  }
  if (!token) return {};
  try {
    const { Encryption } = await import('../../../shared/api/encryption');
    const reply = await API.fetch({
      data: { action: 'lostpass-native-reset', emailId: emailID, token },
      needs_session: false,
      events: false,
    });
    if (reply.error) return reply.message === 'REQUEST_LOCKED_BY_FILTER' ? { blocked: true } : { error: true };
    const { twofactor, fullUser, primaryEmail } = reply;
    return {
      token,
      emailId: emailID,
      ...(twofactor && { twofactor }),
      ...(fullUser && { full: true }),
      email: Encryption.decrypt(primaryEmail) || primaryEmail,
    };
  } catch {
    return { error: true };
  }
}
