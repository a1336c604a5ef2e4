import { computed, Directive } from '@angular/core';
import type { PrivateInfo } from '../../../contract/settings.ts';
import { API } from '../api/api';
import type { Once } from '../change/change';
import type { Draft } from '../change/draft';
import { Cookies } from '../core/cookies';
import { navigateTo } from '../core/navigate';
import { VelmoraPage } from '../page/route-page';
import { isFullUser } from '../session/user-session';

/**
 * The base of the settings pages. They turn the data of the guard into a record that the member can edit and save.
 */
@Directive()
export abstract class SettingsPage<Data, Settings extends object = Partial<PrivateInfo>> extends VelmoraPage<Data> {
  /** Returns the form's initial values. */
  protected abstract ParseInitialData(data: Data): Settings;

  protected abstract readonly settings: Draft<Settings, unknown>;
  protected readonly is_full_user = computed(isFullUser);

  protected ValueChanged<K extends keyof Settings>(key: K, value: Settings[K]): void {
    this.settings.patch({ [key]: value } as unknown as Partial<Settings>);
  }

  /** Hides all errors until the member changes something else. */
  protected ResetError(): void {
    this.settings.fields().reset();
  }

  /** The value to store for a chosen label. */
  protected GetOptionValue<T>(labels: readonly string[], values: readonly T[], label: string): T | undefined {
    return values[labels.indexOf(label)];
  }

  /** Saves the values. What is missing stays as it is. Rejects if the service refuses. */
  protected async UpdatePrivateInfoOptOut(
    data: Partial<PrivateInfo>,
    optout: boolean | undefined,
    once: Once,
  ): Promise<void> {
    await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data, ...once });
    if (optout !== undefined && optout !== (Cookies.get('optout') === '1'))
      await API.fetchV2({ action: 'settings/UpdateOptOut', data: { optOut: optout }, ...once });
  }

  /** Saves the names first, then everything else. */
  protected async UpdateName(values: Partial<PrivateInfo>, optout: boolean | undefined, once: Once): Promise<void> {
    const { firstname: first_name = '', lastname: last_name = '', ...rest } = values;
    if (first_name || last_name) await API.fetch({ data: { action: 'update-name', first_name, last_name }, ...once });
    await this.UpdatePrivateInfoOptOut(rest, optout, once);
  }

  protected GoToSettingsPage(): void {
    navigateTo('/settings/main');
  }
}
