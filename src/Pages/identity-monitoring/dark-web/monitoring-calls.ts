import type { WritableSignal } from '@angular/core';
import type { Fields } from '../../../../contract/calls.ts';
import type { MonitorData, MonitoredEntry, MonitoredFields, MonitorType } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { ClearMonitorData, GetMonitorData } from '../../../shared/data/account-data';
import { wait } from '../../../shared/util/turns';
import { patience } from './dark-web-check';
import { fieldsFor } from './monitor-types';

/** The code that was sent to a new item, and a captcha if the service has asked for one. */
export type ItemProof = Pick<Fields<'user_monitoring_data'>, 'verificationCode' | 'captcha'>;

const save = (fields: MonitoredFields, proof: ItemProof, once: Once, began?: string[]): Promise<MonitorData> =>
  API.fetch({
    data: { action: 'user_monitoring_data', update: true, began, ...proof, ...fields },
    encryptprops: ['verificationCode', ...Object.keys(fields)],
    silent: true,
    ...once,
  });

/** Saves all items of one type. Those that were shown `before`, and are missing from the list, are deleted. */
export const submitData = (
  type: MonitorType,
  before: MonitorData,
  items: readonly MonitoredEntry[],
  proof: ItemProof,
  once: Once,
): Promise<MonitorData> => {
  const began = before.items.map(({ id }) => id);
  return save(fieldsFor({ [type]: items }), proof, once, began);
};

export interface MonitorEdit {
  added_email?: string;
  removed_email?: string[];
  added_phone?: string;
  removed_phone?: string[];
}

/** Replaces one item with another. */
export const submitEditData = (edit: MonitorEdit, proof: ItemProof, once: Once): Promise<MonitorData> =>
  save(fieldsFor(edit), proof, once);

/** Milliseconds between two checks whether the first search has finished. */
const pause = 500;

/** Reads the monitored items again after a moment, because the first search for a new one takes some time. */
export async function readLater(): Promise<MonitorData> {
  await wait(pause);
  ClearMonitorData();
  return GetMonitorData();
}

/** Shows what the first search for new items finds, once it has finished. */
export async function followSearch(data: WritableSignal<MonitorData>): Promise<void> {
  const end = Date.now() + patience;
  while (Date.now() < end && data().items.some(({ searched }) => !searched)) {
    const shown = data();
    const later = await readLater().catch(() => shown);
    // The member may have changed something meanwhile.
    if (data() === shown) data.set(later);
  }
}

/** Runs the one free search that each member gets. */
export const searchOnce = (once: Once): Promise<MonitorData> =>
  API.fetch({ data: { action: 'user_monitoring_data', update: true, runOneTimeCheck: true }, silent: true, ...once });
