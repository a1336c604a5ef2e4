import type { QuillmarkData, QuillmarkRecord, QuillmarkUpdate } from '../../../contract/quillmark.ts';
import { API, type Once } from '../api/api';
import { DataModule } from './data-module';

/** The score record is in `wallet`, the initial values of its forms are in `inputs`. */
export const GetData = (): Promise<QuillmarkData> =>
  DataModule.ResponseAsk('quillmark-data', () =>
    API.fetch({ data: { action: 'get-quillmark' }, retry: 1, silent: true }),
  );

/** `force` requests the record even if one is held. */
export async function GetQuillmark(force = false): Promise<QuillmarkRecord> {
  if (force) ClearQMData();
  return (await GetData()).wallet;
}

/** Explanations of the score's terms. */
export const GetGlossary = (): Promise<Record<string, string>> =>
  DataModule.ResponseAsk('quillmark-glossary', () =>
    API.fetch({ data: { action: 'get-quillmark-glossary' }, retry: 1, silent: true }),
  );

/** The only way to change the record. Any other figure in it may depend on the change, so it is requested again. */
export async function UpdateInfo(update: QuillmarkUpdate, once: Once): Promise<QuillmarkRecord> {
  try {
    return await API.fetchV2({
      ...once,
      action: 'user/Quillmark',
      data: { mode: 'UpdateQuillmark', additionalInfo: update },
    });
  } finally {
    // This also runs if the answer was lost, because the change may have been made.
    ClearQMData();
  }
}

export const ClearQMData = (): void => DataModule.Remove('response:/quillmark-data');

// Accounts and loans count in the score.
DataModule.On('remove', (key) => {
  if (key === 'response:/credit-report') ClearQMData();
});
