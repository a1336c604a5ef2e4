import { Component, computed, inject, linkedSignal, type OnInit, signal, viewChild } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import activity from '@phosphor-icons/core/regular/devices.svg';
import quill from '@phosphor-icons/core/regular/feather.svg';
import key from '@phosphor-icons/core/regular/password.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import type { Profile } from '../../../../contract/profile.ts';
import type { EmailRecord, NotificationSettings } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { savedAtOnce } from '../../../shared/change/saved-at-once';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { ngFocus } from '../../../shared/directives/focus';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { BlockedNotice } from '../../../shared/settings/blocked-notice';
import { notSaved } from '../../../shared/settings/not-saved';
import { PasswordForm } from '../../../shared/settings/password-form';
import { decrypted } from '../../../shared/settings/decrypted';
import { keepAddress } from '../../../shared/settings/quick-login';
import { TwoStepSwitch } from '../../../shared/settings/two-step-switch';
import { isNativeApp } from '../../../shared/util/platform';
import { SettingsHead } from '../../../shared/settings/settings-head';
import type { EmailSetupData } from '../../../shared/settings/email-setup';
import { PinForm } from './pin-form';
import { QuickLogin } from './quick-login';

interface LoginSettings {
  profile: Profile;
  snapshot: { status?: boolean; error?: true };
  notifications: NotificationSettings;
  /** What the member came for: "password", "2factor", "email" to add an address, or "emails" to look at all of them. */
  change?: string;
}

class SettLoginGuard extends RouteGuard<LoginSettings> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<LoginSettings> {
    const [profile, snapshot, notifications] = await Promise.all([
      ProfileFetch(),
      API.fetch({ data: { action: 'get_snapshot_flag', method: 'get' } }),
      API.fetch({ data: { action: 'get-user-notifications' } }).then(accepted),
    ]);
    return { profile, snapshot, notifications, change: query['change'] as string | undefined };
  }
}

type View = 'main' | 'edit_password' | 'edit_passcode' | 'password_updated' | 'passcode_updated';

/** How a member signs in: email addresses, password, two-step verification, and quick login on the phone. */
@Component({
  selector: 'settings-login',
  imports: [BlockedNotice, ngFocus, pageParts, PasswordForm, PinForm, QuickLogin, SettingsHead, TwoStepSwitch],
  templateUrl: 'login.html',
  styleUrl: 'login.scss',
})
export class SettingsLogin extends VelmoraPage<LoginSettings> implements OnInit {
  protected readonly icons = { activity, key, next, quill, shield };
  protected readonly is_native = isNativeApp();
  protected readonly view = signal<View>('main');
  protected readonly ip_block = signal(false);
  protected readonly emails = linkedSignal(() => this.data().profile.emails);
  protected readonly primary = computed(() => this.emails().find(({ primary }) => primary)?.value ?? '');
  /** The email address that is being made the primary one. */
  protected readonly primary_email_changing = signal('');
  private readonly _primary = change({
    send: (Email: string, once) =>
      API.fetch({
        data: { action: 'make-primary-user-email', Request: { Email } },
        encryptprops: ['Email'],
        ...once,
      }).then(keepAddress),
    says: () => ['your primary email address', 'was changed'],
    reason: () => notSaved,
  });
  protected readonly phone = computed(() => decrypted(this.data().profile.phoneNumber));
  protected readonly stepTwo = linkedSignal(() => this.data().notifications.twoFactorAuthentication);
  protected readonly switches = savedAtOnce(() => ({ qfsnapshot: this.data().snapshot.status ?? false }), {
    send: async ({ qfsnapshot: flag = false }, once) =>
      void (await API.fetch({ data: { action: 'update_snapshot', flag }, ...once })),
    says: ['your Quillstride Snapshot', 'was changed'],
    reason: () => notSaved,
  });

  private readonly _two_step = viewChild(TwoStepSwitch);
  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  override ngOnInit(): void {
    super.ngOnInit();
    const { change } = this.data();
    if (change === 'password') this.view.set('edit_password');
    // Both open a dialog on this page, which has to be rendered first.
    if (change === 'email') setTimeout(() => void this.AddEmail());
    if (change === '2factor' && !this.stepTwo()) setTimeout(() => void this._two_step()?.Switch(true));
  }

  /** The form had the focus and is gone, so the page gets it. */
  protected BackToMain(): void {
    this.view.set('main');
    document.querySelector('main')?.focus();
  }

  protected async TurnSnaphot(qfsnapshot: boolean): Promise<void> {
    if (await this.switches.save({ qfsnapshot })) void this._toast.Show('Saved');
  }

  protected async MakePrimary({ value: Email }: EmailRecord): Promise<void> {
    if (this._primary.busy()) return;
    this.primary_email_changing.set(Email);
    if (await this._primary.run(Email)) await this._RefreshEmails();
    this.primary_email_changing.set('');
  }

  protected AddEmail(): Promise<void> {
    return this._SetUpEmail({ type: 'add', userEmails: this.emails() });
  }

  protected EditEmail(emailObject: EmailRecord, verify = false): Promise<void> {
    return this._SetUpEmail({ type: 'edit', email: emailObject.value, emailObject, userEmails: this.emails(), verify });
  }

  private async _SetUpEmail(data: EmailSetupData): Promise<void> {
    const { EmailSetup } = await import('../../../shared/settings/email-setup');
    await this._dialog.Ask(EmailSetup, data);
    await this._RefreshEmails();
  }

  private async _RefreshEmails(): Promise<void> {
    // An address may also have been confirmed by its link, or removed on another device.
    const profile = await ProfileFetch(true).catch(() => null);
    if (profile) this.emails.set(profile.emails);
  }
}

export const RoutePageModule = pageRoutes(SettingsLogin, SettLoginGuard);
