/*
 * Hands a file from an editor and its `request_json` to `importFile`.
 */
import { importFile } from '../money/import.ts';
import { on } from '../calls/registry.ts';

on('POST budgeting/transactions/importFlow/:source', 'editor', ({ member, data: { file, request_json } }) =>
  importFile(member, file, request_json),
);
