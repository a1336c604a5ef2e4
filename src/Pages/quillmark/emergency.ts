/*
 * Defines the parts of emergency preparedness as a table of questions, notes and amounts, and
 * turns the answers to a part into the data that is saved. emergencyEditor binds a part to a
 * record: the part's questions decide which stored fields fill the form. On saving,
 * emergencyUpdate asks for the questions again with the current answers, picks the fields to send,
 * and the result goes to UpdateInfo. The name of a question is therefore both the key of its
 * answer and the field of the record that it reads and writes.
 */
import type {
  EmergencyAnswers,
  EmergencyEntry,
  QuillmarkRecord,
  QuillmarkUpdate,
} from '../../../contract/quillmark.ts';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { changedFields } from '../../shared/util/diff';
import type { Editor } from './answer-form';
import { type Answers, type Question, yes_no } from './questions';
import { accountsOf, known, monthOf, otherSavings } from './sources';

interface AmountRow {
  label: string;
  amount: (record: QuillmarkRecord) => string;
  address: string;
}

/** The amounts that a part is based on, with the pages where they can be changed. */
const expenses: AmountRow = {
  label: 'Monthly expenses',
  amount: (record) => known(monthOf(record).expenses),
  address: '/quillmark/spending/expenses',
};
const balance: AmountRow = {
  label: 'Bank Accounts balance (Savings, Checking, CDs, etc.)',
  // Both a record without investmentInfo and one without a balance end up as null, so known never
  // receives undefined here.
  amount: ({ investmentInfo }) => known(investmentInfo?.totalBankBalance ?? null),
  address: '/quillmark/retirement/income/bank',
};
const income: AmountRow = {
  label: 'Income',
  amount: (record) => known(monthOf(record).income, '/mo'),
  address: '/quillmark/retirement/income/income',
};

/**
 * The entry is the key under which the score of the part is looked up, so it has to match the
 * record. The questions are a function because both their selection and their wording can depend
 * on the record or on the answers so far.
 */
export interface EmergencyPart {
  entry: EmergencyEntry;
  /** The name of the part in addresses. */
  segment: string;
  title: string;
  questions: (answers: Answers, record: QuillmarkRecord) => readonly Question[];
  note?: (answers: Answers, record: QuillmarkRecord) => string;
  rows: readonly AmountRow[];
}

const kids: Question = { kind: 'number', name: 'numOfKids', text: 'How many children do you have?', max: 100 };
const yesNo = (name: keyof EmergencyAnswers | 'ownHome', text: string, hint?: string): Question => ({
  kind: 'switch',
  options: yes_no,
  name,
  text,
  hint,
});

/**
 * Shared by the savings and life insurance parts, so both edit the same field. emergencyUpdate
 * checks this field by name when the savings part is saved.
 */
const dependents = yesNo(
  'hasDependents',
  'Does anybody depend on your income?',
  'Children, a partner or parents, for example.',
);

const savings: Question = {
  kind: 'dollars',
  name: 'savings',
  text: 'How much do you have in the bank?',
  max: 100_000_000,
  hint: 'Enter 0 if you have nothing there.',
};

/**
 * The yearly income up to which people can get Medicaid in most states: for someone who lives alone, and for each
 * additional person.
 */
const [medicaid_first, medicaid_each] = [21_597, 7_590];

/**
 * The tuple type guarantees at least one part, so the first can be taken without a check for
 * undefined.
 */
export const emergencyParts: readonly [EmergencyPart, ...EmergencyPart[]] = [
  {
    entry: 'emergencySavingsScore',
    segment: 'savings',
    title: 'Emergency Savings',
    // The balances of accounts in the app are known.
    questions: (_, record) => (accountsOf(record, 'bank').length ? [dependents] : [dependents, savings]),
    note: (_, record) => otherSavings(record),
    rows: [expenses, balance, income],
  },
  {
    entry: 'healthInsuranceScore',
    segment: 'health-insurance',
    title: 'Health Insurance',
    questions: () => [yesNo('hasHealthInsurance', 'Do you have health insurance?'), kids],
    note: (answers, { age, income: yearly }) => {
      // Only an explicit "no" leads to a note; an unanswered question is undefined and gives none.
      if (answers['hasHealthInsurance'] !== false) return '';
      // Each child counts as one additional person: with two, the limit is 21,597 + 2 × 7,590 =
      // 36,777. The null check is needed because null <= 36,777 is true in JavaScript, so an
      // unknown income would pass as a low one.
      const medicaid = yearly !== null && yearly <= medicaid_first + medicaid_each * Number(answers['numOfKids'] ?? 0);
      // Conditions that don't hold leave false in the list, which the filter drops. Somebody aged
      // 65 with a low income gets "Medicare and Medicaid"; if neither applies, the empty string is
      // returned as the note.
      const programs = [age >= 65 && 'Medicare', medicaid && 'Medicaid'].filter(Boolean).join(' and ');
      return programs && `You may be eligible for ${programs}.`;
    },
    rows: [income],
  },
  {
    entry: 'lifeInsuranceScore',
    segment: 'life-insurance',
    title: 'Life Insurance',
    questions: () => [
      dependents,
      kids,
      {
        kind: 'dollars',
        name: 'currentLifeInsuranceCoverage',
        text: 'How much life insurance coverage do you have?',
        max: 100_000_000,
        hint: 'Enter 0 if you have none.',
      },
    ],
    rows: [expenses, income, balance],
  },
  {
    entry: 'disabilityInsuranceScore',
    segment: 'disability-insurance',
    title: 'Disability Insurance',
    questions: () => [
      yesNo(
        'hasDisabilityInsurance',
        'Do you have disability insurance?',
        'It pays part of your income when you can’t work. Yours may come with your job.',
      ),
    ],
    rows: [],
  },
  {
    entry: 'homeInsuranceScore',
    segment: 'home-insurance',
    title: 'Home Insurance',
    // The wording follows the current answer, and until ownHome is answered it says "renters". The
    // names stay the same, so an answer is kept when the wording changes.
    questions: ({ ownHome }) => [
      yesNo('ownHome', 'Do you own your home?'),
      yesNo('hasHomeInsurance', `Do you have ${ownHome ? 'homeowners' : 'renters'} insurance?`),
    ],
    rows: [],
  },
  {
    entry: 'estatePlanningScore',
    segment: 'estate-planning',
    title: 'Estate Planning',
    questions: () => [
      yesNo('hasWill', 'Do you have a will?'),
      yesNo('hasPowerOfAttorney', 'Do you have a power of attorney?', 'Somebody who may act for you when you can’t.'),
      yesNo('hasHealthDirective', 'Do you have a health care directive?', 'It says how you want to be treated.'),
    ],
    rows: [],
  },
];

/**
 * The data to save for a part: all answers until it is rated, then those that have changed. Once nobody depends on the
 * member anymore, they may need less life insurance, so those questions are asked again.
 */
export function emergencyUpdate(
  part: EmergencyPart,
  answers: Answers,
  record: QuillmarkRecord,
  before: Answers,
): QuillmarkUpdate {
  // Answers to questions that aren't asked for this record and these answers are left out.
  const given = Object.fromEntries(part.questions(answers, record).map(({ name }) => [name, answers[name]]));
  // A score of 0 counts as rated, but an entry that has only a rating, such as the one set below,
  // does not.
  const is_rated = record.quillMark.emergencyPrepScore[part.entry]?.score !== undefined;
  const update = is_rated ? changedFields(before, given) : given;
  // The record still holds the stored value, so this only continues when a stored "yes" becomes
  // "no". For a rated part, an unchanged answer is missing from the update and also ends here.
  if (part.entry !== 'emergencySavingsScore' || update['hasDependents'] !== false || !record.hasDependents)
    return update;
  return { ...update, quillMark: { emergencyPrepScore: { lifeInsuranceScore: { rating: 'InProgress' } } } };
}

/**
 * The starting values are collected with no answers given, so a question that only appeared after
 * some answer would start without its stored value.
 */
export const emergencyEditor = (part: EmergencyPart, record: QuillmarkRecord): Editor => ({
  answers: Object.fromEntries(
    part.questions({}, record).map(({ name }) => [name, record[name as keyof EmergencyAnswers | 'ownHome']]),
  ),
  questions: (answers) => part.questions(answers, record),
  note: (answers) => part.note?.(answers, record) ?? '',
  // The options in once are spread last, so they win over events if they contain it too.
  save: (answers, once, before) =>
    UpdateInfo(emergencyUpdate(part, answers, record, before), { events: false, ...once }),
});
