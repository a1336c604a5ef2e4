import { computed, Directive, signal, untracked } from '@angular/core';
import type { PrivateInfo } from '../../../contract/settings.ts';
import { API } from '../api/api';
import type { Once } from '../change/change';
import { Cookies } from '../core/cookies';
import { navigateTo } from '../core/navigate';
import { formValue } from '../forms/form-value';
import { VelmoraPage } from '../page/route-page';
import { isFullUser } from '../session/user-session';

/**
 * The base of the settings pages. It turns the data of the guard into a record that the member can edit, and saves it.
 * New data replaces it only if the member has no unsaved changes.
 */
@Directive()
export abstract class SettingsPage<Data, Settings extends object = Partial<PrivateInfo>> extends VelmoraPage<Data> {
  /** Returns the form's initial values. */
  protected abstract ParseInitialData(data: Data): Settings;

  protected readonly settings = formValue(() => {
    const data = this.data();
    // The values follow only the data, whatever else they are worked out from.
    return untracked(() => this.ParseInitialData(data));
  });
  /** The errors by field. Each is a word for the rule that failed. */
  protected readonly errors = signal<Partial<Record<keyof Settings, string>>>({});
  protected readonly is_full_user = computed(isFullUser);

  protected ValueChanged<K extends keyof Settings>(key: K, value: Settings[K]): void {
    this.settings.update((settings) => ({ ...settings, [key]: value }));
    this.ResetError(key);
  }

  /** Clears the error of one field, or all errors. */
  protected ResetError(field?: keyof Settings): void {
    this.errors.update((errors) => (field ? { ...errors, [field]: undefined } : {}));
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
