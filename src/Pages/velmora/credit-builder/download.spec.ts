/*
 * Checks which answers yield a statement file and how a statement date becomes a file name.
 */
import { expect, it } from 'vitest';
import { GetStatementDownloadPayload, GetStatementFilename } from './download';

const file = { base64EncodedPdf: 'JVBERi0=' };

it.each([
  [file, true],
  [JSON.stringify(file), true],
  [JSON.stringify({ data: JSON.stringify(file) }), true],
  [{ data: 'no record', ...file }, true],
  [{ ...file, error: true }, false],
  [{ base64EncodedPdf: '' }, false],
  ['{', false],
  [null, false],
])('finds a file in %j: %s', (answer, expected) =>
  expect(GetStatementDownloadPayload(answer)).toEqual(expected ? file : null),
);

// The two dots and two slashes each become a hyphen; the first three follow the prefix's own
// hyphen, which makes four in a row.
it('gives the file a name without a folder', () =>
  expect(GetStatementFilename('../2026/12')).toBe('quillfin-statement----2026-12.pdf'));
