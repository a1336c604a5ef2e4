import type { ImportRequest } from '../../contract/import.ts';
import { importFile } from '../money/import.ts';
import { on } from '../core/registry.ts';

on(
  'POST budgeting/transactions/importFlow/:source',
  ({ member, data: { file, request_json } }) => importFile(member, file, JSON.parse(request_json) as ImportRequest),
  { by: 'editor', plan: 'basic' },
);
