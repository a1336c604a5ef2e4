import { Component, computed, inject, linkedSignal, viewChild } from '@angular/core';
import type { MonitorData, MonitoredRecord } from '../../../contract/monitoring.ts';
import { HttpFailure } from '../../shared/api/api';
import { GetMonitorData } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { Toggle } from '../../shared/forms/toggles/toggle';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { Toast } from '../../shared/overlay/toast';
import { PageHead } from '../../shared/page/page-head';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { submitData } from './dark-web/monitoring-calls';

export class PasswordsPageResolver extends RouteGuard<MonitorData> {
  override readonly access = 'full';
  onEnter = GetMonitorData;
}

type Entry = Parameters<typeof submitData>[1][number];

/** The passwords that we look for on the dark web. The passwords themselves are never shown. */
@Component({
  selector: 'passwords-page',
  imports: [ngModalDialog, PageHead, Toggle],
  templateUrl: 'passwords-page.html',
  styleUrl: 'passwords-page.scss',
})
export class PasswordsPage extends VelmoraPage<MonitorData> {
  private readonly _data = linkedSignal(() => this.data());
  protected readonly password_monitors = computed(() => this._data().items.filter(({ type }) => type === 'password'));
  protected readonly is_open = computed(() => this._data().openTypes.includes('password'));

  private readonly _host = viewChild.required(ngModalDialog);
  private readonly _toast = inject(Toast);

  protected async addToMonitoring(): Promise<void> {
    const { NewPassOv } = await import('./new-pass-ov');
    const add = async ({ password }: { password: string }): Promise<string> => {
      const problem = await this._Save([...this._Entries(), { value: password }]);
      if (!problem) {
        void this._host().Close();
        void this._toast.Show('We are monitoring this password now.');
      }
      return problem;
    };
    await this._host().Ask(NewPassOv, { add });
  }

  protected async remove({ id }: MonitoredRecord): Promise<void> {
    const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
    const sure = await this._host().Ask(DeleteConfirmOv, {
      title: 'Stop monitoring this password?',
      content: 'We will no longer tell you when it is found on the dark web.',
      deleteBtnText: 'Remove',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    if (sure) await this._SaveOrSay(this._Entries().filter((entry) => !('id' in entry) || entry.id !== id));
  }

  protected async Display({ id }: MonitoredRecord, onMainPage: boolean): Promise<void> {
    const before = this._data();
    const items = before.items.map((item) => (item.id === id ? { ...item, onMainPage } : item));
    this._data.set({ ...before, items });
    if (!(await this._SaveOrSay(this._Entries()))) this._data.set(before);
  }

  private _Entries(): Entry[] {
    return this.password_monitors().map(({ id, onMainPage }) => ({ id, onMainPage }));
  }

  private async _SaveOrSay(entries: Entry[]): Promise<boolean> {
    const problem = await this._Save(entries);
    if (problem) void this._toast.Show(problem);
    return !problem;
  }

  /** Returns an error message, or an empty text if everything was saved. */
  private async _Save(entries: Entry[]): Promise<string> {
    try {
      this._data.set(accepted(await submitData('password', entries)));
      return '';
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      return failure.message;
    }
  }
}

export const RoutePageModule = pageRoutes(PasswordsPage, PasswordsPageResolver);
