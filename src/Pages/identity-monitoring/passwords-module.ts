/*
 * Lists the monitored passwords and lets the member add one, remove one or change its onMainPage
 * flag. The page works on _data, a writable copy of the loaded data from which the list is
 * computed. Each change sends the complete list of entries through submitData, and the answer then
 * replaces _data. Existing passwords are sent by their id; only a new one is sent as a value.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import type { MonitorData, MonitoredEntry, MonitoredRecord } from '../../../contract/monitoring.ts';
import { change, type Once } from '../../shared/change/change';
import { GetMonitorData } from '../../shared/data/account-data';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { Toast } from '../../shared/overlay/toast';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import { DateToText } from '../../shared/util/dates';
import { followSearch, submitData } from './dark-web/monitoring-calls';

export class PasswordsPageResolver extends RouteGuard<MonitorData> {
  override readonly access = 'enhanced';
  onEnter = GetMonitorData;
}

/** The passwords that we look for on the dark web. The passwords themselves are never shown. */
@Component({
  selector: 'passwords-page',
  imports: [pageParts],
  templateUrl: 'passwords-page.html',
  styleUrl: 'passwords-page.scss',
})
export class PasswordsPage extends VelmoraPage<MonitorData> {
  protected readonly may_edit = mayEdit();
  protected readonly is_own = isOnOwnAccount();
  /**
   * Holds the latest answer or local change until the page gets new data, then starts again from
   * that.
   */
  private readonly _data = linkedSignal(() => this.data());
  protected readonly password_monitors = computed(() => this._data().items.filter(({ type }) => type === 'password'));
  protected readonly is_open = computed(() => this._data().openTypes.includes('password'));

  /**
   * Serves remove and Display. Adding goes through the draft in the dialog instead, which has its
   * own message.
   */
  protected readonly saving = change({
    send: (entries: MonitoredEntry[], once) => submitData('password', this._data(), entries, {}, once),
    says: () => ['your monitored passwords', 'were saved'],
  });

  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  /** What the last search has found. While passwords aren't monitored, that was on an earlier day. */
  protected found({ exposedCount, searched }: MonitoredRecord): string {
    // Checked first, so a password with an exposedCount of 2 counts as found whatever `searched`
    // says.
    if (exposedCount) return 'found on the dark web';
    if (!searched) return 'not searched yet';
    // While passwords are monitored, day is false and the text has no date. Otherwise the date is
    // added, unless its text is empty.
    const day = !this.is_open() && DateToText(this._data().alertsProcessedTimestamp, { shortM: true });
    return day ? `not found as of ${day}` : 'not found';
  }

  protected async addToMonitoring(): Promise<void> {
    const { NewPassOv } = await import('./new-pass-ov');
    // Collects the entries when the form is sent, not when the dialog opens, so another attempt
    // starts from the current list. The new entry has no id yet.
    const send = (value: string, once: Once) =>
      submitData('password', this._data(), [...this._Entries(), { value }], {}, once);
    const answer = await this._dialog.Ask(NewPassOv, { send });
    if (!answer) return;
    // Has to come before followSearch, which gets the signal itself and should find the new
    // password in it. The toast isn't awaited, so it doesn't hold up the search.
    this._data.set(answer);
    void this._toast.Show('We are monitoring this password now.');
    await followSearch(this._data);
  }

  protected async remove({ id }: MonitoredRecord): Promise<void> {
    const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
    const sure = await this._dialog.Ask(DeleteConfirmOv, {
      title: 'Stop monitoring this password?',
      content: 'We will no longer tell you when it is found on the dark web.',
      deleteBtnText: 'Remove',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    // Removing means saving the list without this entry. The check for 'id' satisfies the type,
    // which also allows new entries without one; those from _Entries all have an id.
    if (sure) await this._Save(this._Entries().filter((entry) => !('id' in entry) || entry.id !== id));
  }

  protected async Display({ id }: MonitoredRecord, onMainPage: boolean): Promise<void> {
    const before = this._data();
    const items = before.items.map((item) => (item.id === id ? { ...item, onMainPage } : item));
    // Set before saving, because _Entries reads the flags from _data. In the other order, the old
    // flag would be sent.
    this._data.set({ ...before, items });
    // The loaded data doesn't change when _data is set. Another reference after saving therefore
    // means that the page has loaded again, and going back to `before` would bring back an
    // outdated list.
    const data = this.data();
    // If nobody knows whether it was saved, the page has new data by now.
    if (!(await this._Save(this._Entries())) && data === this.data()) this._data.set(before);
  }

  /**
   * Reduces the records to what the server needs to keep them. An entry missing from this list is
   * no longer monitored, so a caller must start from all of them.
   */
  private _Entries(): MonitoredEntry[] {
    return this.password_monitors().map(({ id, onMainPage }) => ({ id, onMainPage }));
  }

  /**
   * After a failure _data stays untouched and the result is false, so undoing is up to the caller.
   * Display has to undo its early change; remove has changed nothing by then.
   */
  private async _Save(entries: MonitoredEntry[]): Promise<boolean> {
    const answer = await this.saving.run(entries);
    if (answer) this._data.set(answer);
    return !!answer;
  }
}

export const RoutePageModule = pageRoutes(PasswordsPage, PasswordsPageResolver);
