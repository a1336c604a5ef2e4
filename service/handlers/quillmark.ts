/*
 * Reads and updates the data behind a member's score. An update is checked, merged into a copy of
 * the stored record, held against the limit on income changes, and only then stored, so a refusal
 * on the way leaves the old record in place. The steps after storing depend on which sections were
 * sent, and on whether the member had given any retirement answers before.
 */
import type { IncomeSource, QuillmarkRecord, QuillmarkUpdate, ScoreSource } from '../../contract/quillmark.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { incomeOf, keepIncome, lastsUntil } from '../figures/household.ts';
import { answered } from '../people/notices.ts';
import { reopenedBy, ringsOf } from '../credit/quillmark-scores.ts';
import { on } from '../calls/registry.ts';
import { incomeLimit, scoreRecord } from '../credit/score-record.ts';
import type { Member } from '../state.ts';

on('get-quillmark', 'viewer', ({ member }) => {
  const wallet = scoreRecord(member);
  return { wallet, rings: ringsOf(wallet.quillMark), inputs: { defaultSsb: 21_600 } };
});

on('user/Quillmark', 'editor', ({ member, data }) => {
  if (data.mode === 'UpdateQuillmark') update(member, data.additionalInfo ?? {});
  return scoreRecord(member);
});

function update(member: Member, { removedIncome, ...answers }: QuillmarkUpdate): void {
  for (const source of answers.incomeInfo?.incomeSources ?? []) checkIncome(member, source);
  // Both values must be read before the record is replaced below. Afterwards, the retirement
  // answers would look as if they had been there before, and the income would be the new one.
  const [was_asked, income] = [!!member.quillmark.retirementInfo, incomeOf(member)];
  const record = merged(member.quillmark, answers);
  if (record.incomeInfo?.incomeSources) {
    const sent = answers.incomeInfo?.incomeSources ?? [];
    // Members say how many years are left, so these count from today.
    const begins = ({ id, since }: IncomeSource): string =>
      (!sent.some((source) => source.id === id && source.yearsIncomeLasts) && since) || dayFromNow(0);
    // A source keeps its since when the update sends no yearsIncomeLasts for it. If the app sends
    // 5 years, since becomes today and the 5 years count from now. Future income has no since.
    const incomeSources = record.incomeInfo.incomeSources
      .filter(({ id }) => id !== removedIncome)
      .map((source) => ({ ...source, since: source.futureIncome ? undefined : begins(source) }));
    // Compares with member.quillmark, which still holds the old sources here. It also refuses when
    // the limit is reached, so it must run before the record is stored.
    countChange(member, incomeSources);
    record.incomeInfo = { ...record.incomeInfo, incomeSources };
  }
  member.quillmark = record;
  if (answers.retirementInfo?.retired && !was_asked) keepIncome(member, income);
  if (answers.expensesInfo) answered(member, 'expenses');
  if (answers.incomeInfo) answered(member, 'income');
  member.reopened = reopenedBy(answers, member.reopened);
}

/** Without all its fields, it is a change of a source that the member has. */
function checkIncome({ quillmark }: Member, { id, name, type, annualIncome }: Partial<IncomeSource>): void {
  // A partial source passes only if its id is already stored. Otherwise, merging would add a
  // source with fields missing.
  const is_new = name !== undefined && type !== undefined && annualIncome !== undefined;
  if (!is_new && !quillmark.incomeInfo?.incomeSources.some((source) => source.id === id))
    refuse('This income no longer exists.');
}

/**
 * A text that is the same for two sources with the same content. The form also sends empty fields, which don't matter.
 */
const meaning = (source: IncomeSource): string => {
  const { id, name, type, annualIncome, uiAnnual, futureIncome, startAge, yearsIncomeLasts } = source;
  // The number of years only matters with 'Other', so a leftover number next to another choice
  // isn't a change.
  const lasts = lastsUntil(source);
  return JSON.stringify([
    [id, name, type, annualIncome, !!uiAnnual, futureIncome ? startAge : null],
    [lasts, lasts === 'Other' ? yearsIncomeLasts : null, source.associatedPropertyName || null],
  ]);
};

/** Counts a change of income, which is limited. Adding a source doesn't count as a change. */
function countChange(member: Member, sources: IncomeSource[]): void {
  const { incomeSources: before = [] }: { incomeSources?: IncomeSource[] } = member.quillmark.incomeInfo ?? {};
  const meanings = new Set(sources.map(meaning));
  // Only old sources that are gone or altered count. Going from A and B to A, B and C is free,
  // while going to A and C is one change, however many sources differ.
  if (before.every((source) => meanings.has(meaning(source)))) return;
  const { incomeUpdateCount, daysUntilIncomeUnlocked: days } = incomeLimit(member);
  // A count of 9 still goes through, 10 is refused.
  if (incomeUpdateCount > 9) refuse(`You can change your income again ${days < 2 ? 'tomorrow' : `in ${days} days`}.`);
  member.incomeChanges = [...(member.incomeChanges ?? []), dayFromNow(0)];
}

on('get-quillmark-glossary', 'viewer', () => ({
  'retirement-value-bank': 'What this account will hold when you retire, in today’s dollars.',
  'retirement-value-investment': 'What this investment will be worth when you retire, in today’s dollars.',
  'retirement-value-other-assets': 'What you could sell this for when you retire, in today’s dollars.',
  'monthly-contribution': 'What you put into this account each month, including your employer’s part.',
  'monthly-contribution-including-employer-match':
    'What you put into this account each month, and what your employer adds to it.',
  'property-tax-rate':
    'The percentage of your home’s value that you pay in property tax each year. It’s on your tax bill.',
}));

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Applies an update. Sections are merged field by field, and lists by the ids of what is in them. */
function merged(record: QuillmarkRecord, update: QuillmarkUpdate): QuillmarkRecord {
  const merge = (old: unknown, changes: unknown): unknown => {
    if (Array.isArray(changes)) {
      // The map keeps stored sources that the update doesn't mention, in their old order, and puts
      // new ids at the end. Leaving a source out therefore doesn't delete it, which is why
      // removedIncome is filtered out separately.
      const sources = new Map(((old ?? []) as ScoreSource[]).map((source) => [source.id, source]));
      for (const source of changes as ScoreSource[])
        sources.set(source.id, merge(sources.get(source.id), source) as ScoreSource);
      return [...sources.values()];
    }
    if (!isRecord(changes)) return changes;
    const base = isRecord(old) ? old : {};
    return {
      ...base,
      ...Object.fromEntries(Object.entries(changes).map(([key, value]) => [key, merge(base[key], value)])),
    };
  };
  return merge(record, update) as QuillmarkRecord;
}
