import type { QuillmarkData, QuillmarkRecord, QuillmarkUpdate } from '../../../contract/quillmark.ts';
import { API, type CallOptions } from '../api/api';
import { accepted, DataModule } from './data-module';

/** The score record in `wallet`, and in `inputs` what its forms begin with. */
export const GetData = (): Promise<QuillmarkData> =>
  DataModule.ResponseAsk('quillmark-data', () =>
    API.fetch({ data: { action: 'get-quillmark' }, retry: 1, silent: true }),
  );

/** `force` asks the service even when a record is held. */
export async function GetQuillmark(force = false): Promise<QuillmarkRecord> {
  if (force) ClearQMData();
  return (await GetData()).wallet;
}

/** Explanations of the score's terms. */
export const GetGlossary = (): Promise<Record<string, string>> =>
  DataModule.ResponseAsk('quillmark-glossary', () =>
    API.fetch({ data: { action: 'get-quillmark-glossary' }, retry: 1, silent: true }),
  );

/** The one way to change the record: every other figure of it may follow, so it is asked for anew. */
export async function UpdateInfo(update: QuillmarkUpdate, options: CallOptions = {}): Promise<QuillmarkRecord> {
  try {
    return accepted(
      await API.fetchV2({
        ...options,
        action: 'user/Quillmark',
        data: { mode: 'UpdateQuillmark', additionalInfo: update },
      }),
    );
  } finally {
    // Also when the answer got lost: the change may have been made.
    ClearQMData();
  }
}

export const ClearQMData = (): void => DataModule.Remove('response:/quillmark-data');

// Accounts and loans count in the score.
DataModule.On('remove', (key) => {
  if (key === 'response:/credit-report') ClearQMData();
});
