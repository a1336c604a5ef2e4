import { Component, computed, linkedSignal, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import adviser from '@phosphor-icons/core/regular/handshake.svg';
import family from '@phosphor-icons/core/regular/house-line.svg';
import children from '@phosphor-icons/core/regular/piggy-bank.svg';
import parents from '@phosphor-icons/core/regular/shield-check.svg';
import type { Profile } from '../../../../contract/profile.ts';
import type { ShareRecord } from '../../../../contract/settings.ts';
import type { Answer } from '../../../../contract/calls.ts';
import { HttpFailure } from '../../../shared/api/api';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { ownPlanKey } from '../../../shared/plans/plan-names';
import { priceText, type ShownPlan } from '../../../shared/plans/plan-prices';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Avatar } from '../../../shared/display/avatar';
import { Icon } from '../../../shared/display/icon';
import { DeleteConfirmOv, ngModalDialog } from '../../../shared/overlay';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { getSignOn } from '../../../shared/session/user-session';
import { plain } from '../../../shared/settings/plain';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { ClearShares, GetShares, shareCalls, type Shares } from '../shares';
import type { SharedSide } from './edit-access-ov';

interface UsersData extends Shares {
  profile: Profile;
  /** null if the plan couldn't be loaded. */
  premium: ShownPlan | null;
}

const most = 5;

class SettAuthorizedUsersGuard extends RouteGuard<UsersData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<UsersData> {
    ClearShares();
    const [shares, profile, prices] = await Promise.all([
      GetShares(),
      ProfileFetch(),
      GetUpgradePrices().catch(() => null),
    ]);
    return { ...shares, profile, premium: prices?.upgradePlans.QUILLFIN_PREMIUM ?? null };
  }
}

/** The people who can use the member's account, and the accounts that the member can use. */
@Component({
  selector: 'settings-authorized-users',
  imports: [AdPixelViewDirective, Avatar, Icon, MatButton, ngModalDialog, SettingsHead],
  templateUrl: 'authorized-users.html',
  styleUrl: 'authorized-users.scss',
})
export class SettingsAuthorizedUsers extends VelmoraPage<UsersData> {
  protected readonly heading = 'Authorized Users';
  protected readonly uses = [
    { icon: family, text: 'Managing family finances jointly' },
    { icon: children, text: 'Helping children build financial literacy' },
    { icon: parents, text: 'Helping aging parents budget and avoid scams' },
    { icon: adviser, text: 'Getting hands-on help from a financial expert' },
  ];
  protected readonly sharedByMe = linkedSignal(() => this.data().sharedByMe);
  protected readonly sharedWithMe = linkedSignal(() => this.data().sharedWithMe);
  /** The shares with a running request. */
  protected readonly saving = signal<readonly string[]>([]);
  protected readonly plan = computed(() => ownPlanKey(getSignOn()));
  protected readonly nickname = computed(() => ({ nickname: this.data().premium?.nickname ?? null }));

  private readonly _modal = viewChild.required(ngModalDialog);

  protected async AddAuthorizedUser(ad: AdPixelViewDirective): Promise<void> {
    const at_limit = this.sharedByMe().length >= most;
    const allowed = this.plan() !== 'basic';
    if (allowed && !at_limit && !(await this._HasPhone())) return;
    const { AddAuthorizedUserOv } = await import('./add-authorized-user-ov');
    const price = priceText(this.data().premium?.price.effectivePrice);
    const result = await this._modal().Ask(AddAuthorizedUserOv, { at_limit, allowed, price });
    if (result?.action === 'upgrade') {
      await openUpsell(this._modal(), 'Account Sharing', { selected_plan: 'premium', ad });
      await this.DataRetry();
    } else if (result) {
      // After a lost answer, the list may have the new user already.
      const { share } = result;
      this.sharedByMe.update((all) => [...all.filter(({ shareToken }) => shareToken !== share.shareToken), share]);
      await this._Tell('Success!', result.message);
    }
  }

  /** Members who give others access need a verified phone number. */
  private async _HasPhone(): Promise<boolean> {
    const { phoneNumber, phoneNumberVerified } = this.data().profile;
    if (phoneNumber && phoneNumberVerified) return true;
    const { TwoStepsVerification } = await import('../../../shared/settings/two-steps-verification');
    const phone = { number: plain(phoneNumber), code: '' };
    const result = await this._modal().Ask(TwoStepsVerification, { phone, noremove: true, type: 'authorized-users' });
    if (result) await this.DataRetry();
    return Boolean(result);
  }

  protected async EditAccess(index: number, shared: SharedSide = 'by'): Promise<void> {
    const list = shared === 'by' ? this.sharedByMe : this.sharedWithMe;
    const share = list()[index];
    if (!share) return;
    const { EditAccessOv } = await import('./edit-access-ov');
    const result = await this._modal().Ask(EditAccessOv, { ...share, shared });
    if (result?.action === 'remove') await this._RemoveAccess(share, shared);
    else if (result?.action === 'resend') await this._ResendInvite(share);
    else if (result) list.update((all) => all.map((before, i) => (i === index ? result.share : before)));
  }

  protected async RespondInvite(index: number): Promise<void> {
    const share = this.sharedWithMe()[index];
    if (!share) return;
    const { InviteOv } = await import('./invite-ov');
    const result = await this._modal().Ask(InviteOv, share);
    if (result?.action === 'accept') await this._AcceptInvite(share);
    else if (result) await this._DeclineInvite(share, result.action === 'unknown');
  }

  private _AcceptInvite({ shareToken }: ShareRecord): Promise<void> {
    return this._Ask(
      shareToken,
      () => shareCalls.AcceptShare(shareToken),
      ({ share }) =>
        this.sharedWithMe.update((all) => all.map((before) => (before.shareToken === shareToken ? share : before))),
    );
  }

  /** Declines an invitation. If its status has changed in the meantime, it stays in the list. */
  private _DeclineInvite({ shareToken }: ShareRecord, notRecognized = false): Promise<void> {
    return this._Ask(
      shareToken,
      () => shareCalls.RejectShare(shareToken, notRecognized),
      () =>
        this.sharedWithMe.update((all) =>
          all.filter((share) => share.shareToken !== shareToken || share.status !== 'PENDING'),
        ),
    );
  }

  private _RemoveAccess({ shareToken }: ShareRecord, shared: SharedSide): Promise<void> {
    const list = shared === 'by' ? this.sharedByMe : this.sharedWithMe;
    return this._Ask(
      shareToken,
      () => shareCalls.RemoveShare(shareToken),
      () => list.update((all) => all.filter((share) => share.shareToken !== shareToken)),
    );
  }

  private _ResendInvite({ shareToken }: ShareRecord): Promise<void> {
    return this._Ask(shareToken, () => shareCalls.ResendShare(shareToken));
  }

  /** Makes a request about a share and shows the service's message about the result. */
  private async _Ask<T extends { message: string }>(
    token: string,
    ask: () => Promise<Answer<T>>,
    done?: (answer: T) => void,
  ): Promise<void> {
    this.saving.update((all) => [...all, token]);
    const answer = await ask()
      .catch((failure: unknown) => {
        if (!(failure instanceof HttpFailure)) throw failure;
        return { error: true as const, errorCodes: [{ displayMessage: failure.message }] };
      })
      .finally(() => this.saving.update((all) => all.filter((saved) => saved !== token)));
    if (answer.error) return this._Tell('Error', lastMessage(answer));
    ClearShares();
    done?.(answer);
    await this._Tell('Success!', answer.message);
  }

  private async _Tell(title: string, content: string): Promise<void> {
    await this._modal().Ask(DeleteConfirmOv, { title, content, keepBtnText: 'Got it', hideDeleteBtn: true });
  }
}

function lastMessage(refusal: object): string {
  const { errorCodes } = refusal as { errorCodes?: { displayMessage?: string }[] };
  return errorCodes?.at(-1)?.displayMessage ?? 'Unknown error';
}

export const RoutePageModule = pageRoutes(SettingsAuthorizedUsers, SettAuthorizedUsersGuard);
