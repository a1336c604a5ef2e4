import type { Answer } from '../../../../contract/calls.ts';
import type { MonitorData, MonitoredEntry, MonitoredFields, MonitorType } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { ClearMonitorData } from '../../../shared/data/account-data';
import { ClearTimelineEvents } from '../../../shared/data/report-data';
import { fieldsFor } from './monitor-types';

/** The stored data is cleared even if the service refuses the change, because it may be out of date in either case. */
async function save(fields: MonitoredFields, code: string | null, once?: Once): Promise<Answer<MonitorData>> {
  const answer = await API.fetch({
    data: { action: 'user_monitoring_data', update: true, ...(code && { verificationCode: code }), ...fields },
    encryptprops: ['verificationCode', ...Object.keys(fields)],
    silent: true,
    events: false,
    ...once,
  });
  ClearMonitorData();
  ClearTimelineEvents();
  return answer;
}

/** Saves all items of one type. Items that are missing from the list are deleted. */
export const submitData = (
  type: MonitorType,
  items: readonly MonitoredEntry[],
  verificationCode: string | null = null,
  once?: Once,
): Promise<Answer<MonitorData>> => save(fieldsFor({ [type]: items }), verificationCode, once);

export interface MonitorEdit {
  added_email?: string;
  removed_email?: string[];
  added_phone?: string;
  removed_phone?: string[];
}

/** Replaces one item with another. */
export const submitEditData = (
  edit: MonitorEdit,
  verificationCode: string | null = null,
): Promise<Answer<MonitorData>> => save(fieldsFor(edit), verificationCode);

/** Runs the one free search that each member gets. */
export async function searchOnce(): Promise<Answer<MonitorData>> {
  const data = { action: 'user_monitoring_data', update: true, runOneTimeCheck: true } as const;
  const answer = await API.fetch({ data, silent: true, events: false });
  ClearMonitorData();
  return answer;
}
