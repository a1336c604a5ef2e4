/*
 * Shows two lists of shares, those the member gave and those the member received, and lets the
 * member add, edit, answer or remove them. The guard loads both lists with the profile and the
 * Premium price. Each action opens a dialog that returns a choice. Adding and editing put the
 * returned share straight into a list, while accepting, declining, removing and resending go
 * through `_Change`, which sends the request, reloads the data and shows the answer.
 */
import { Component, computed, linkedSignal, signal } from '@angular/core';
import adviser from '@phosphor-icons/core/regular/handshake.svg';
import family from '@phosphor-icons/core/regular/house-line.svg';
import children from '@phosphor-icons/core/regular/piggy-bank.svg';
import parents from '@phosphor-icons/core/regular/shield-check.svg';
import type { Profile } from '../../../../contract/profile.ts';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { change, type Once } from '../../../shared/change/change';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { ownPlanKey } from '../../../shared/plans/plan-names';
import { priceText, type ShownPlan } from '../../../shared/plans/plan-prices';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Avatar } from '../../../shared/display/avatar';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { getSignOn, isVelmoraUser } from '../../../shared/session/user-session';
import { decrypted } from '../../../shared/settings/decrypted';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { accessName, GetShares, refusalText, shareCalls, type Shares } from '../shares';
import type { SharedSide } from './edit-access-ov';

interface UsersData extends Shares {
  profile: Profile;
  /** null if the plan couldn't be loaded. */
  premium: ShownPlan | null;
}

/**
 * One request for `_change`. Accepting, declining, removing and resending differ only in the call
 * and the wording, so they can share one busy state and one way to show refusals.
 */
interface ShareChange {
  shareToken: string;
  send: (shareToken: string, once: Once) => Promise<{ message: string }>;
  says: readonly [what: string, happens: `was ${string}`];
}

/**
 * With four shares another one can be added; from five on, `at_limit` is true.
 */
const most = 5;

class SettAuthorizedUsersGuard extends RouteGuard<UsersData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<UsersData> {
    if (getSignOn()?.invited && !isVelmoraUser()) redirectTo('/join');
    // The shares and the profile are needed for the page, so a failure of either rejects the load.
    // The prices are optional: a failure becomes null here.
    const [shares, profile, prices] = await Promise.all([
      GetShares(true),
      ProfileFetch(),
      GetUpgradePrices().catch(() => null),
    ]);
    return { ...shares, profile, premium: prices?.upgradePlans.QUILLFIN_PREMIUM ?? null };
  }
}

/** The people who can use the member's account, and the accounts that the member can use. */
@Component({
  selector: 'settings-authorized-users',
  imports: [AdPixelViewDirective, Avatar, pageParts, SettingsHead],
  templateUrl: 'authorized-users.html',
  styleUrl: 'authorized-users.scss',
})
export class SettingsAuthorizedUsers extends VelmoraPage<UsersData> {
  protected readonly heading = 'Authorized Users';
  protected readonly accessName = accessName;
  protected readonly uses = [
    { icon: family, text: 'Managing family finances jointly' },
    { icon: children, text: 'Helping children build financial literacy' },
    { icon: parents, text: 'Helping aging parents budget and avoid scams' },
    { icon: adviser, text: 'Getting hands-on help from a financial expert' },
  ];
  /**
   * Writable copies of the loaded lists: a dialog's result can be shown without a reload, and new
   * data from `DataRetry` replaces such local edits.
   */
  protected readonly sharedByMe = linkedSignal(() => this.data().sharedByMe);
  protected readonly sharedWithMe = linkedSignal(() => this.data().sharedWithMe);
  protected readonly unconfirmed = computed(() => this.data().profile.emails.filter(({ confirmed }) => !confirmed));
  /** The share that is being changed. */
  protected readonly saving = signal('');
  private readonly _change = change({
    send: async ({ shareToken, send }: ShareChange, once) => {
      // Marks the share as busy. `EditAccess` and `RespondInvite` do nothing while this is set.
      this.saving.set(shareToken);
      // `finally` clears the mark after a failure too; otherwise the lists would stay locked.
      return send(shareToken, once).finally(() => this.saving.set(''));
    },
    says: ({ says }) => says,
    reason: refusalText,
    refused: (refusal) => {
      // Not awaited, so the refusal is dealt with while the message is still open.
      void this._Tell('Error', refusalText(refusal));
      return true;
    },
  });
  protected readonly plan = computed(() => ownPlanKey(getSignOn()));
  protected readonly nickname = computed(() => ({ nickname: this.data().premium?.nickname ?? null }));

  private readonly _dialog = dialogHost();

  /**
   * The phone number is only asked for if a user could really be added. On the basic plan, or at
   * the limit, the dialog opens at once and is told so through `allowed` and `at_limit`.
   */
  protected async AddAuthorizedUser(ad: AdPixelViewDirective): Promise<void> {
    const at_limit = this.sharedByMe().length >= most;
    const allowed = this.plan() !== 'basic';
    if (allowed && !at_limit && !(await this._HasPhone())) return;
    const { AddAuthorizedUserOv } = await import('./add-authorized-user-ov');
    const price = priceText(this.data().premium?.price.effectivePrice);
    const result = await this._dialog.Ask(AddAuthorizedUserOv, { at_limit, allowed, price });
    if (result?.action === 'upgrade') await openUpsell(this._dialog, 'account-sharing', { ad });
    else if (result) {
      // After a lost answer, the list may have the new user already.
      const { share } = result;
      // With shares a and b in the list, a returned b leads to a, b and not to a, b, b.
      this.sharedByMe.update((all) => [...all.filter(({ shareToken }) => shareToken !== share.shareToken), share]);
      await this._Tell('Success!', result.message);
    }
  }

  /** Members who give others access need a verified phone number. */
  private async _HasPhone(): Promise<boolean> {
    const { phoneNumber, phoneNumberVerified } = this.data().profile;
    // Both are needed: a number that was entered but never verified still opens the verification
    // dialog, filled in with that number.
    if (phoneNumber && phoneNumberVerified) return true;
    const { TwoStepsVerification } = await import('../../../shared/settings/two-steps-verification');
    const phone = { number: decrypted(phoneNumber), code: '' };
    const result = await this._dialog.Ask(TwoStepsVerification, { phone, noremove: true, type: 'authorized-users' });
    // The profile in `data` is still the old one. Without the reload, the next attempt to add a
    // user would ask for the phone again.
    if (result) await this.DataRetry();
    return Boolean(result);
  }

  /**
   * `index` counts within the list that `shared` selects: 'by' for shares the member gave, 'with'
   * for those received.
   */
  protected async EditAccess(index: number, shared: SharedSide = 'by'): Promise<void> {
    const list = shared === 'by' ? this.sharedByMe : this.sharedWithMe;
    const share = list()[index];
    // Stops if the list has no such row, or while another change is running.
    if (!share || this.saving()) return;
    const { EditAccessOv } = await import('./edit-access-ov');
    const result = await this._dialog.Ask(EditAccessOv, { ...share, shared });
    if (result?.action === 'remove') await this._RemoveAccess(share);
    else if (result?.action === 'resend') await this._ResendInvite(share);
    else if (result) list.update((all) => all.map((before, i) => (i === index ? result.share : before)));
  }

  protected async RespondInvite(index: number): Promise<void> {
    const share = this.sharedWithMe()[index];
    if (!share || this.saving()) return;
    const { InviteOv } = await import('./invite-ov');
    const result = await this._dialog.Ask(InviteOv, share);
    // Both other answers decline the invitation; 'unknown' also passes true for `notRecognized`.
    // Closing the dialog without a result leaves the invitation as it is.
    if (result?.action === 'accept') await this._AcceptInvite(share);
    else if (result) await this._DeclineInvite(share, result.action === 'unknown');
  }

  private _AcceptInvite(share: ShareRecord): Promise<void> {
    const says = [`the invitation of ${share.name}`, 'was accepted'] as const;
    // The function is passed without its object, so it can't rely on `this`.
    return this._Change(share, { send: shareCalls.AcceptShare, says });
  }

  private _DeclineInvite(share: ShareRecord, notRecognized = false): Promise<void> {
    return this._Change(share, {
      // Wrapped because `RejectShare` takes a further argument between the token and `once`.
      send: (shareToken, once) => shareCalls.RejectShare(shareToken, notRecognized, once),
      says: [`the invitation of ${share.name}`, 'was declined'],
    });
  }

  private _RemoveAccess(share: ShareRecord): Promise<void> {
    const says = [`the access of ${share.name}`, 'was removed'] as const;
    return this._Change(share, { send: shareCalls.RemoveShare, says });
  }

  private _ResendInvite(share: ShareRecord): Promise<void> {
    const says = [`the invitation for ${share.name}`, 'was sent'] as const;
    return this._Change(share, { send: shareCalls.ResendShare, says });
  }

  /** Makes a change and shows the service's message about it. */
  private async _Change({ shareToken }: ShareRecord, request: Omit<ShareChange, 'shareToken'>): Promise<void> {
    const answer = await this._change.run({ shareToken, ...request });
    // There is no answer to show here. The text of a refusal comes from `refused` above.
    if (!answer) return;
    // Reloading comes before the message, so the lists behind it already show the result.
    await this.DataRetry();
    await this._Tell('Success!', answer.message);
  }

  private async _Tell(title: string, content: string): Promise<void> {
    // Borrows the dialog for confirming deletions as a plain message: its delete button is hidden,
    // and the other one reads 'Got it'.
    await this._dialog.Ask(DeleteConfirmOv, { title, content, keepBtnText: 'Got it', hideDeleteBtn: true });
  }
}

export const RoutePageModule = pageRoutes(SettingsAuthorizedUsers, SettAuthorizedUsersGuard);
