import type { Answer } from '../../../../contract/calls.ts';
import type { MonitorData, MonitoredEntry, MonitoredFields, MonitorType } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { fieldsFor } from './monitor-types';

const save = (fields: MonitoredFields, code: string | null, once: Once): Promise<Answer<MonitorData>> =>
  API.fetch({
    data: { action: 'user_monitoring_data', update: true, ...(code && { verificationCode: code }), ...fields },
    encryptprops: ['verificationCode', ...Object.keys(fields)],
    silent: true,
    ...once,
  });

/** Saves all items of one type. Items that are missing from the list are deleted. */
export const submitData = (
  type: MonitorType,
  items: readonly MonitoredEntry[],
  verificationCode: string | null,
  once: Once,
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
  verificationCode: string | null,
  once: Once,
): Promise<Answer<MonitorData>> => save(fieldsFor(edit), verificationCode, once);

/** Runs the one free search that each member gets. */
export const searchOnce = (once: Once): Promise<Answer<MonitorData>> =>
  API.fetch({ data: { action: 'user_monitoring_data', update: true, runOneTimeCheck: true }, silent: true, ...once });
