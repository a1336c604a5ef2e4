import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { API, HttpFailure } from '../../../shared/api/api';
import { redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { hasSession } from '../../../shared/session/user-session';
import { type JoinState, openedWith } from '../join-page';

export interface IdentityStart {
  /** null if the check can't be started. */
  inquiryId: string | null;
  /** Returns to the camera for another attempt. */
  retry: boolean;
}

/** Members who can't sign in have no session. */
export const inRecovery = ({ recoveryFlowData }: JoinState): boolean => Boolean(recoveryFlowData) || !hasSession();

export class VerifyIdentityGuard extends RouteGuard<IdentityStart> {
  override readonly access = 'any';

  async onEnter(): Promise<IdentityStart> {
    const state = openedWith(inject(Router), inject(Location));
    const recovery = inRecovery(state);
    const retry = state['retry'] === true;
    try {
      const reply = await API.fetch({
        data: { action: 'get-identity-inquiry' },
        needs_session: !recovery,
        events: false,
      });
      if (!reply.error) return { inquiryId: reply.inquiryId, retry };
    } catch (failure) {
      if (!(failure instanceof HttpFailure) || failure.type === 'session') throw failure;
      return { inquiryId: null, retry };
    }
    // The member hasn't verified anything during this visit, or it was too long ago.
    if (recovery) redirectTo('/join/lostpass');
    return { inquiryId: null, retry };
  }
}
