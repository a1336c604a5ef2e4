import type { QuillmarkRecord, QuillmarkUpdate } from '../../contract/quillmark.ts';
import { on } from '../registry.ts';
import { scoreRecord } from '../score-record.ts';

on('get-quillmark', ({ member }) => ({ wallet: scoreRecord(member), inputs: { defaultSsb: 21_600 } }));

on(
  'user/Quillmark',
  ({ member, data }) => {
    if (data.mode === 'UpdateQuillmark') member.quillmark = merged(member.quillmark, data.additionalInfo ?? {});
    return scoreRecord(member);
  },
  { edits: true },
);

on('get-quillmark-glossary', () => ({
  'retirement-value-bank': 'What this account holds when you retire, in today’s dollars.',
  'retirement-value-investment': 'What this investment is worth when you retire, in today’s dollars.',
  'retirement-value-other-assets': 'What this could be sold for when you retire, in today’s dollars.',
  'monthly-contribution': 'What you put into this account each month, your employer’s part included.',
}));

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Sections are merged; what stands in them, lists too, is replaced. */
function merged(record: QuillmarkRecord, update: QuillmarkUpdate): QuillmarkRecord {
  const merge = (old: unknown, given: unknown): unknown => {
    if (!isRecord(given)) return given;
    const base = isRecord(old) ? old : {};
    return { ...base, ...Object.fromEntries(Object.entries(given).map(([key, one]) => [key, merge(base[key], one)])) };
  };
  return merge(record, update) as QuillmarkRecord;
}
