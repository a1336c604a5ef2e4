/*
 * Holds the state of the menu page: the current account and those shared with the member, the
 * links in groups, and some functions for the native app. The menu rows come from the guard, while
 * the component itself loads the shared accounts and the IDs, which are filled in when they
 * arrive. Signing out is only announced as an event, and switching accounts first makes sure that
 * no other tab loses changes unasked.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import leave from '@phosphor-icons/core/regular/sign-out.svg';
import type { ShareRecord } from '../../../../contract/settings.ts';
import { events } from '../../../shared/core/events';
import { inGroup, type MenuGroup, type MenuRow, menuRows } from '../../../shared/core/menu';
import { Avatar } from '../../../shared/display/avatar';
import { MenuRows } from '../../../shared/display/menu-rows';
import { pageParts } from '../../../shared/forms/page-parts';
import { copyText } from '../../../shared/share/copy-text';
import { DeleteConfirmOv, discardQuestion } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { otherTabsHoldChanges } from '../../../shared/page/other-tabs';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, hasSession } from '../../../shared/session/user-session';
import { isNativeApp } from '../../../shared/util/platform';
import { GetShares, switchTo } from '../shares';

/**
 * Sets the order of the groups on the page. A group without rows is left out later, so it can stay
 * here.
 */
const groups: { key: MenuGroup; title: string }[] = [
  { key: 'top', title: '' },
  { key: 'dashboards', title: 'Dashboards' },
  { key: 'offers', title: 'Offers' },
  { key: 'wallet', title: 'Wallet' },
  { key: 'investments', title: 'Investments' },
  { key: 'credit', title: 'Credit' },
  { key: 'identity', title: 'Identity' },
  { key: 'professionals', title: 'Professionals' },
];

class MoreGuard extends RouteGuard<MenuRow[]> {
  /**
   * Visitors can open the page too, so the component has to work without a session.
   */
  override readonly access = 'any';
  onEnter = menuRows;
}

const otherTabQuestion = { ...discardQuestion, content: 'What you typed or chose in another tab will be lost.' };

interface Account {
  /** null for the member's own account. */
  id: string | null;
  name: string;
  avatar: string;
}

/** The menu: the current account, and links to all pages. Visitors only see pages that are open to them. */
@Component({
  selector: 'settings-more-page',
  imports: [Avatar, MenuRows, pageParts],
  templateUrl: 'settings-more-page.html',
  styleUrl: 'settings-more-page.scss',
})
export class SettingsMorePage extends VelmoraPage<MenuRow[]> {
  protected override readonly _needs_session = false;

  protected readonly leave = leave;
  protected readonly is_native = isNativeApp();
  protected readonly heading = computed(() => (getSignOn()?.has_holiday_budget ? 'Holiday & More' : 'More'));
  /**
   * Undefined without a session, which the code below takes as "no member". `||` also replaces an
   * empty name, which `??` would keep.
   */
  protected readonly userLoggedInData = computed(() => {
    const signon = hasSession() ? getSignOn() : undefined;
    // The quick signup doesn't ask for a name.
    return signon && { name: signon.ufn || 'You', avatar: signon.pp, authUser: signon.authUser };
  });
  protected readonly groups = computed(() => {
    // `map` makes a new array, so the `push` below doesn't add to the constant `groups` each time
    // this is computed.
    const shown = groups.map(({ key, title }) => ({ title, options: inGroup(this.data(), key) }));
    // Members find these links in their settings.
    if (!hasSession()) shown.push({ title: 'Help', options: inGroup(this.data(), 'settings') });
    return shown.filter(({ options }) => options.length);
  });

  protected readonly shared_accounts = signal<Account[]>([]);
  protected readonly limit_visible_shared_accounts = 3;
  protected readonly show_all_shared_accounts = signal(false);
  /**
   * The member's own account is always in the list, so that they can switch back even if the shared account isn't
   * available any more.
   */
  protected readonly accounts = computed<Account[]>(() => {
    const member = this.userLoggedInData();
    const shared = this.shared_accounts();
    // With no shared accounts there is nothing to switch to, so the list stays empty. The
    // exception is a member who acts for another account right now, because they need their own
    // one to get back.
    if (!member || (!shared.length && !member.authUser)) return [];
    const visible = this.show_all_shared_accounts() ? shared : shared.slice(0, this.limit_visible_shared_accounts);
    // The limit counts only the shared accounts: with five of them the list has four entries at
    // first, and six after the member asks for all.
    return [{ id: null, name: member.name, avatar: member.avatar }, ...visible];
  });
  /**
   * Undefined on the member's own account, but also while the shared accounts are loading or if
   * the current one isn't among them.
   */
  protected readonly acting_for = computed(
    () => this.shared_accounts().find(({ id }) => id === this.userLoggedInData()?.authUser)?.name,
  );

  /**
   * Empty until `_LoadIds` has finished, and still empty afterwards if the ID couldn't be read.
   */
  protected readonly supportID = signal('');
  protected readonly pushID = signal('');
  protected readonly checking = signal(false);
  protected readonly appUpdatesStatus = signal('');

  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    effect(() => {
      // Emptied before anything is loaded, so that accounts from an earlier run aren't shown while
      // the new ones load or when there is no session.
      this.shared_accounts.set([]);
      if (hasSession()) void this._LoadShares();
    });
    if (this.is_native) void this._LoadIds();
  }

  protected async SwitchAccount({ id }: Account): Promise<void> {
    // The member's own account has a null id, so a missing `authUser` is turned into null before
    // the comparison. Choosing the account that is already in use does nothing and asks nothing.
    if (id === (this.userLoggedInData()?.authUser ?? null)) return;
    // They start over to follow.
    if ((await otherTabsHoldChanges()) && !(await this._dialog.Ask(DeleteConfirmOv, otherTabQuestion))) return;
    // Reached only if no other tab holds changes or the member agreed to lose them.
    await switchTo(id);
  }

  protected ShowAllSharedAccounts(): void {
    this.show_all_shared_accounts.update((all) => !all);
  }

  protected copyDeviceID(): Promise<void> {
    return this._Copy(this.supportID());
  }

  protected copyPushID(): Promise<void> {
    return this._Copy(this.pushID());
  }

  /** Checks for updates. An installed update restarts the app by itself. */
  protected async updatesCheck(): Promise<void> {
    // Ignores further clicks during a check. The `finally` below allows the next one, whether this
    // one worked or not.
    if (this.checking()) return;
    this.checking.set(true);
    try {
      // Imported inside the `try`, so a module that can't be loaded is reported like any other
      // failed check.
      const { UpdatesCheckFull } = await import('../../../native/app-updater');
      await UpdatesCheckFull(250, true);
      const storage = await import('../../../native/app-storage');
      const waits = await storage.get('cy_is_up_to_date.boolean').catch(() => null);
      this.appUpdatesStatus.set(waits ? 'Updates available' : 'Up to date');
    } catch {
      this.appUpdatesStatus.set("We couldn't check. Try again.");
    } finally {
      this.checking.set(false);
    }
  }

  protected LogOut(): void {
    events.emit('$app:logout');
  }

  private async _LoadShares(): Promise<void> {
    // A failed request counts as having no shared accounts, so the rest of the menu stays usable.
    const shares = await GetShares().catch(() => null);
    // Shares without an account id are left out, because there would be nothing to switch to. The
    // type guard tells the compiler that `accountId` is a string from here on.
    const accepted = (shares?.sharedWithMe ?? []).filter((share): share is ShareRecord & { accountId: string } =>
      Boolean(share.accountId),
    );
    this.shared_accounts.set(accepted.map(({ accountId: id, name, avatar = '' }) => ({ id, name, avatar })));
  }

  private async _LoadIds(): Promise<void> {
    const [{ GetSupportID }, storage] = await Promise.all([
      import('../../../native/support-id'),
      import('../../../native/app-storage'),
    ]);
    // Each read has its own `catch`, so if this one fails, the push ID below is still loaded.
    this.supportID.set(await GetSupportID().catch(() => ''));
    this.pushID.set((await storage.get<string>('push_id').catch(() => null)) ?? '');
  }

  private async _Copy(text: string): Promise<void> {
    if (await copyText(text, this._toast)) void this._toast.Show('Copied');
  }
}

export const RoutePageModule = pageRoutes(SettingsMorePage, MoreGuard);
