import { API, HttpFailure } from '../../../shared/api/api';
import { captureException, captureMessage } from '../../../shared/core/report';
import { saveFile } from '../../../shared/data/save-file';

export interface StatementFile {
  base64EncodedPdf: string;
}

function asRecord(value: unknown): Record<string, unknown> | null {
  let record = value;
  if (typeof value === 'string') {
    try {
      record = JSON.parse(value);
    } catch {
      return null;
    }
  }
  return record && typeof record === 'object' ? (record as Record<string, unknown>) : null;
}

/**
 * Finds the file in an answer, which can be an object, a text, or an object around a text. Returns null if there is
 * none.
 */
export function GetStatementDownloadPayload(answer: unknown): StatementFile | null {
  const outer = asRecord(answer);
  const payload = (typeof outer?.['data'] === 'string' && asRecord(outer['data'])) || outer;
  const file = payload?.['base64EncodedPdf'];
  return typeof file === 'string' && file && !payload?.['error'] ? { base64EncodedPdf: file } : null;
}

export const GetStatementFilename = (statement_date: string): string =>
  `quillfin-statement-${statement_date.replace(/[^\w-]/g, '-')}.pdf`;

/** Saves a statement as a file. Returns true, or the reason why it failed. */
export async function downloadStatement(accountPublicId: string, statement_date: string): Promise<true | string> {
  try {
    const answer = await API.fetch({
      method: 'POST',
      data: { action: 'credit-builder-download-statement', accountPublicId, statement_date, return_type: null },
      encryptprops: ['accountPublicId'],
      events: false,
    });
    const file = GetStatementDownloadPayload(answer);
    if (file) {
      await saveFile(file.base64EncodedPdf, GetStatementFilename(statement_date), 'application/pdf');
      return true;
    }
    if (answer.error && answer.message) captureMessage(answer.message, { extra: { statement_date } });
    return (answer.error && answer.message) || '';
  } catch (failure) {
    if (!(failure instanceof HttpFailure)) captureException(failure);
    return '';
  }
}
