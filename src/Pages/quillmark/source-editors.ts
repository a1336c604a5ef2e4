/*
 * Builds the forms with which members add, change or remove what they live on, and the one for
 * their retirement plan. Each builder returns an `Editor`: starting answers, questions that depend
 * on the current answers, an optional `follow` that adjusts answers after a change, a note, and
 * functions to save and remove. A key finds the existing source; without a match, the form is for
 * a new one. Income, accounts and the retirement plan are saved through `UpdateInfo`, while homes,
 * vehicles and other assets go to their own endpoint. On saving, existing income and assets are
 * compared with the earlier answers, converted the same way.
 */
import type {
  IncomeLasts,
  IncomeSource,
  IncomeType,
  PropertySource,
  QuillmarkRecord,
  QuillmarkUpdate,
} from '../../../contract/quillmark.ts';
import { API } from '../../shared/api/api';
import type { Once } from '../../shared/change/change';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { changedFields, changedLists } from '../../shared/util/diff';
import type { Editor } from './answer-form';
import { type Answers, type Question, yes_no } from './questions';
import {
  accountsOf,
  assetsOf,
  dollars,
  incomeTypes,
  isWorking,
  type Kind,
  rowsOf,
  sourceAt,
  type SourceData,
  worthAtRetirement,
} from './sources';

/**
 * Spread before `once` in each request, so an option of the same name in `once` would win.
 */
const silent = { events: false } as const;
const most = 999_999_999;
/**
 * The fallback comes before `String`, or a missing answer would turn into the word "undefined".
 */
const text = (answers: Answers, name: string): string => String(answers[name] ?? '').trim();
/**
 * A missing or null answer counts as 0, so callers that must tell "unknown" from 0 have to look at
 * the answer itself.
 */
const amount = (answers: Answers, name: string): number => Number(answers[name] ?? 0);

/** The form for a source: see `sourceAt` for its key. */
export function sourceEditor(kind: Kind, key: string, data: SourceData): Editor {
  if (kind === 'income') return incomeEditor(key, data);
  if (kind === 'investment' || kind === 'bank') return accountEditor(kind, key, data);
  return assetEditor(kind, key, data);
}

// Income

/** For members whose income is unknown. Income that begins later stays as it is. */
export const newIncomeEditor = (data: SourceData): Editor =>
  incomeEditor(String(rowsOf(data.wallet, 'income').length), data);

const lastsOptions: IncomeLasts[] = ['Until I retire', 'For rest of my life', 'Other'];

/** Why income can't be changed or removed at the moment; empty if it can. */
export function incomeLimitText(info: QuillmarkRecord['incomeInfo']): string {
  // Nine changes pass and the tenth sets the limit. A record without an income section has no
  // limit.
  if (!info || info.incomeUpdateCount <= 9) return '';
  const days = info.daysUntilIncomeUnlocked;
  // Both 0 and 1 days read as "tomorrow"; 2 is the first number that is spelled out.
  const when = days < 2 ? 'tomorrow' : `in ${days} days`;
  return `You’ve reached the limit for how many times you can update your income. Please try again ${when} or later.`;
}

/** Whoever retires earlier still has to wait until this age for Social Security. */
const social_security_age = 62;

/**
 * Income from work usually lasts until retirement, a pension or rent for life. So does what members have from work once they
 * are retired, or it would have ended already. Other income can be anything, also unemployment benefits or child support,
 * so the member has to choose. Members who still work also choose when a pension starts: most will get it later, but some
 * already have it. For Social Security, the form starts with our estimate. Retired members who are too young for it may
 * already get it because of a disability, so they have to choose.
 */
export function incomeFollows(answers: Answers, before: Answers, { wallet, inputs }: SourceData): Answers {
  // Only a new type fills in the defaults. Without this check, a start or an end that the member
  // has just picked would be reset by the next change to another answer.
  if (answers['type'] === before['type']) return answers;
  const { retired, retirementAge } = wallet.retirementInfo ?? {};
  if (answers['type'] !== 'SSB') {
    // An unknown retirement plan counts as not retired, so work then ends with retirement, too.
    const ends = answers['type'] === 'WORK' && !retired;
    const usual: IncomeLasts = ends ? 'Until I retire' : 'For rest of my life';
    // Setting a field to undefined clears an earlier choice, so the question is open again. For
    // the other types, a start that was already chosen is kept.
    return {
      ...answers,
      starts: answers['type'] === 'PENSION' && !retired ? undefined : (answers['starts'] ?? 'now'),
      incomeLastsOption: answers['type'] === 'OTHER' ? undefined : usual,
    };
  }
  // Name, amount and start age are kept if the member has entered them; start and end are always
  // set anew. The yearly estimate becomes a rounded monthly amount: 20,000 / 12 gives 1,667. An
  // estimate of 0 or none gives null, not a false 0. With a planned retirement at 57 the start age
  // is 62, with 66 it stays 66, and without a planned age it remains empty.
  return {
    ...answers,
    name: text(answers, 'name') || 'Social Security',
    annualIncome: answers['annualIncome'] ?? (Math.round((inputs.defaultSsb || 0) / 12) || null),
    starts: !retired ? 'later' : wallet.age < social_security_age ? undefined : 'now',
    startAge: answers['startAge'] ?? (retirementAge && Math.max(retirementAge, social_security_age)),
    incomeLastsOption: 'For rest of my life',
  };
}

/**
 * Shared by the income form and the retirement form, so both store the answer under the same name
 * and apply the same limits. The current age is the minimum.
 */
const retirementAge = (age: number): Question => ({
  kind: 'number',
  name: 'retirementAge',
  text: 'At what age do you want to retire?',
  max: 100,
  min: age,
  low: `You are ${age} now.`,
});

function incomeQuestions(answers: Answers, { wallet }: SourceData): Question[] {
  const { retirementInfo, propertyInfo, age } = wallet;
  // The hint and the link to change the retirement age only make sense while there is a plan that
  // hasn't begun. The `!!` keeps this a real boolean, which the filter at the end relies on.
  const until_retirement =
    !!retirementInfo && !retirementInfo.retired && answers['incomeLastsOption'] === 'Until I retire';
  // Conditional questions leave `false` in their place. The list is built again from the current
  // answers, so a question can come and go while its answer stays in `answers`; `sourceOf` drops
  // those that no longer apply.
  const questions: (Question | false)[] = [
    { kind: 'choice', name: 'type', text: 'Income source', options: incomeTypes },
    { kind: 'text', name: 'name', text: 'Income name', example: 'Fieldstone Studio' },
    answers['type'] === 'RENTAL' && {
      kind: 'text',
      name: 'associatedPropertyName',
      text: 'Which property does it come from?',
      suggested: (propertyInfo?.propertySources ?? []).map(({ name }) => name),
      optional: true,
    },
    {
      kind: 'dollars',
      name: 'annualIncome',
      text: 'How much is it?',
      max: most,
      min: 1,
      // The form starts with the same amount for everybody.
      ...(answers['type'] === 'SSB' &&
        answers['starts'] === 'later' && { hint: 'We begin with an average. Your own estimate is at ssa.gov.' }),
    },
    {
      kind: 'switch',
      name: 'period',
      text: 'How often?',
      options: [
        ['month', 'Every month'],
        ['year', 'Every year'],
      ],
    },
    {
      kind: 'switch',
      name: 'starts',
      text: 'When does it start?',
      options: [
        ['now', 'I have it now'],
        ['later', 'It starts later'],
      ],
    },
    answers['starts'] === 'later' && {
      kind: 'number',
      name: 'startAge',
      text: 'At what age will this income start?',
      max: 120,
      min: age,
      low: `You are ${age} now.`,
    },
    {
      kind: 'choice',
      name: 'incomeLastsOption',
      text: 'Until what age will you receive income from this source?',
      options: lastsOptions.map((option) => [option, option]),
      disabled: answers['type'] === 'SSB',
      ...(until_retirement && {
        hint: `Your expected retirement age is ${answers['retirementAge'] ?? '—'}`,
        edit: 'edit_retire_age',
      }),
    },
    until_retirement && !!answers['edit_retire_age'] && retirementAge(age),
    answers['incomeLastsOption'] === 'Other' && {
      kind: 'number',
      name: 'yearsIncomeLasts',
      text: 'For how many years?',
      max: 100,
      min: 1,
    },
  ];
  // Removes exactly `false`. A condition that yields undefined or 0 would slip through and be
  // taken for a question, so conditions have to be booleans.
  return questions.filter((question) => question !== false);
}

function incomeEditor(key: string, data: SourceData): Editor {
  const { incomeInfo } = data.wallet;
  const sources = incomeInfo?.incomeSources ?? [];
  // Undefined for a new source. The key may also be a position: with two sources, "2" finds
  // nothing until a third one is listed.
  const source = sourceAt(sources, key);
  const limit = incomeLimitText(incomeInfo);
  // The same for each attempt.
  const id = source?.id ?? crypto.randomUUID();
  // Turns answers into a record. Fields that belong to a choice not taken are emptied: an income
  // that starts now gets a null `startAge` even if an age was typed before the switch. `save` runs
  // the earlier answers through this as well, so both sides of the comparison have the same shape.
  const sourceOf = (answers: Answers): IncomeSource => {
    const starts_later = answers['starts'] === 'later';
    const lasts = answers['incomeLastsOption'] as IncomeLasts;
    return {
      id,
      name: text(answers, 'name'),
      type: answers['type'] as IncomeType,
      annualIncome: amount(answers, 'annualIncome'),
      uiAnnual: answers['period'] === 'year',
      futureIncome: starts_later,
      startAge: starts_later ? amount(answers, 'startAge') : null,
      incomeLastsOption: lasts,
      yearsIncomeLasts: lasts === 'Other' ? amount(answers, 'yearsIncomeLasts') : null,
      associatedPropertyName: answers['type'] === 'RENTAL' ? text(answers, 'associatedPropertyName') : '',
    };
  };
  // The flag comes after the spread, so saving or removing marks the income details as complete
  // whatever `incomeInfo` holds. `more` takes changes to other sections along in the same request.
  const Save = (once: Once, incomeInfo: QuillmarkUpdate['incomeInfo'], more: QuillmarkUpdate) =>
    UpdateInfo({ incomeInfo: { ...incomeInfo, incomeInfoNeeded: false }, ...more }, { ...silent, ...once });

  // The stored booleans become the values of the switches, `uiAnnual` as `period` and
  // `futureIncome` as `starts`; `sourceOf` turns them back. These come after the spread of
  // `source` to replace its own fields. Work without a stored end is shown as lasting until
  // retirement.
  return {
    answers: {
      ...source,
      retirementAge: data.wallet.retirementInfo?.retirementAge,
      period: source?.uiAnnual ? 'year' : 'month',
      starts: source?.futureIncome ? 'later' : 'now',
      incomeLastsOption: source?.incomeLastsOption ?? (source?.type === 'WORK' ? 'Until I retire' : undefined),
    },
    questions: (answers) => incomeQuestions(answers, data),
    follow: (answers, before) => incomeFollows(answers, before, data),
    // The limit concerns changes and removal, so a new source doesn't show it.
    note: () => (source ? limit : ''),
    save: (answers, once, before) => {
      const whole = sourceOf(answers);
      // An existing source is sent as its changes only. Its id is the same before and after, so it
      // is added again to tell which source is meant. A new one is sent whole.
      const changed = source ? { ...changedFields(sourceOf(before), whole), id } : whole;
      // The age is saved only while its question applies. If the member opened it and then chose
      // another end for the income, the typed age is ignored.
      const retires_then = whole.incomeLastsOption === 'Until I retire' && answers['edit_retire_age'];
      return Save(
        once,
        { incomeSources: [changed], incomeSelected: true },
        retires_then ? { retirementInfo: { retirementAge: amount(answers, 'retirementAge') } } : {},
      );
    },
    remove: source && {
      question: `Do you want to remove this income source?`,
      // With two sources, income stays selected after the removal; with one, nothing would be left
      // and the selection is turned off.
      run: (once) => Save(once, { incomeSelected: sources.length > 1 }, { removedIncome: source.id }),
      refused: limit,
    },
  };
}

/** The form for adding Social Security, filled in with what we know. */
export function socialSecurityEditor(key: string, data: SourceData): Editor {
  const editor = incomeEditor(key, data);
  // Passing the untouched answers as the earlier ones makes this look like a change of type, which
  // is what triggers the defaults. If the key finds a source that is Social Security already, the
  // types are equal and its answers stay as they are.
  return { ...editor, answers: incomeFollows({ ...editor.answers, type: 'SSB' }, editor.answers, data) };
}

const worthText = (worth: number): string =>
  `Estimated to be worth ${dollars(worth)} at retirement (in today's dollars)`;

// Accounts: the balance comes from the account itself, so the form only asks for the monthly contribution

function accountEditor(kind: 'investment' | 'bank', key: string, { wallet, glossary }: SourceData): Editor {
  // Looks in the list of this kind only, so a key that is a position counts bank accounts and
  // investments separately.
  const account = sourceAt(accountsOf(wallet, kind), key);
  const retires = account?.type === 'RETIREMENT';
  const match = retires ? ' (including employer match)' : '';
  const tip = retires ? 'monthly-contribution-including-employer-match' : 'monthly-contribution';
  return {
    answers: { monthlyContribution: account?.monthlyContribution },
    questions: () => [
      {
        kind: 'dollars',
        name: 'monthlyContribution',
        text: `How much do you save in this account each month?${match}`,
        max: 1_000_000,
        hint: glossary[tip],
      },
    ],
    note: (answers) => {
      // A future value is shown only to members with a retirement plan who haven't retired yet.
      if (!account || !isWorking(wallet)) return '';
      const monthlyContribution = amount(answers, 'monthlyContribution');
      // The typed contribution replaces the stored one, so the estimate moves with the answer
      // before anything is saved.
      const worth = worthAtRetirement(wallet, { ...account, monthlyContribution });
      return worthText(worth);
    },
    note_tip: glossary[`retirement-value-${kind}`],
    save: async (answers, once) => {
      // Accounts can't be created here. Without a match there is nothing to update, and no request
      // is sent.
      if (!account) return;
      // The account is sent whole, not as changes. An empty answer becomes 0, which is different
      // from the undefined that `lacksContribution` looks for.
      const changed = { ...account, monthlyContribution: amount(answers, 'monthlyContribution') };
      await UpdateInfo({ investmentInfo: { investmentSources: [changed] } }, { ...silent, ...once });
    },
  };
}

// Homes, vehicles and other assets: the same records as in the member's net worth

const assetTexts = {
  property: { name: 'Name or address', example: '12 Elm St' },
  vehicle: { name: 'Name', example: 'Family car' },
  other: { name: 'Name', example: 'Jewelry, antiques, etc.' },
};

const taxType = ['Single', 'Married, filing jointly', 'Married, filing separately', 'Head of Household'];

/** The names of homes whose rent is listed as income. */
const rentedNames = ({ incomeInfo }: QuillmarkRecord): string[] =>
  (incomeInfo?.incomeSources ?? []).flatMap((source) => source.associatedPropertyName || []);

/** Fills in the rent when the name is that of a rented home, and suggests a name for the primary home. */
export function propertyFollows(answers: Answers, before: Answers, { incomeInfo }: QuillmarkRecord): Answers {
  // Trimmed, so a name made of spaces counts as none.
  const title = text(answers, 'name');
  // Looks for rent only when the name itself has changed. Otherwise an amount that the member
  // corrected by hand would be overwritten with the next answer.
  if (title && answers['name'] !== before['name']) {
    // Upper and lower case don't matter, and sources without an amount are passed over: of two
    // matches with 0 and 70, the second is taken.
    const rent = incomeInfo?.incomeSources.find(
      (source) => source.associatedPropertyName?.toLowerCase() === title.toLowerCase() && source.annualIncome,
    );
    if (!rent) return answers;
    // The form asks for monthly rent, so a yearly amount is divided: 600 a year gives 50.
    return { ...answers, monthlyRentalComp: rent.uiAnnual ? Math.round(rent.annualIncome / 12) : rent.annualIncome };
  }
  if (answers['primaryHome'] === before['primaryHome']) return answers;
  // Takes back the suggested name when the answer about the primary home changes. A name of the
  // member's own, such as "12 Elm St", doesn't match and stays.
  if (title === 'Primary Home') return { ...answers, name: '' };
  return answers['primaryHome'] === true && !title ? { ...answers, name: 'Primary Home' } : answers;
}

function assetQuestions(kind: 'property' | 'vehicle' | 'other', answers: Answers, data: SourceData): Question[] {
  // Loans are for a property or a vehicle, so this list is empty for other assets and their form
  // has no question about loans.
  const loans = data.loans.filter((loan) => loan.kind === kind);
  const is_property = kind === 'property';
  // Needs an explicit "no". While the question is unanswered, the ones about rent and taxes stay
  // hidden.
  const rented = is_property && answers['primaryHome'] === false;
  const questions: (Question | false)[] = [
    is_property && { kind: 'switch', options: yes_no, name: 'primaryHome', text: 'Is it your primary home?' },
    {
      kind: 'text',
      name: 'name',
      text: assetTexts[kind].name,
      example: assetTexts[kind].example,
      ...(is_property && { suggested: rentedNames(data.wallet) }),
    },
    { kind: 'dollars', name: 'value', text: 'Current value', max: most },
    loans.length > 0 && {
      kind: 'several',
      name: 'loanIds',
      text: `Which loans are linked to this ${kind}?`,
      options: loans.map(({ id, name }) => [id, name]),
      counted: 'loans selected',
      optional: true,
    },
    kind === 'other' && {
      kind: 'percent',
      name: 'annualGrowthRate',
      text: 'Yearly growth',
      max: 100,
      optional: true,
    },
    rented && {
      kind: 'dollars',
      name: 'monthlyRentalComp',
      text: 'How much rent do you get each month?',
      max: most,
      optional: true,
    },
    rented && {
      kind: 'percent',
      name: 'propertyTaxRate',
      text: 'Property tax rate',
      max: 100,
      optional: true,
      hint: data.glossary['property-tax-rate'],
    },
    rented && {
      kind: 'choice',
      name: 'taxFilingStatus',
      text: 'Tax filing status',
      options: taxType.map((option) => [option, option]),
      optional: true,
    },
  ];
  return questions.filter((question) => question !== false);
}

function assetEditor(kind: 'property' | 'vehicle' | 'other', key: string, data: SourceData): Editor {
  const { wallet } = data;
  const asset = sourceAt(assetsOf(wallet, kind), key) as PropertySource | undefined;
  // Picks the fields to send for this kind, with the linked loan ids under the name `loans`. Used
  // for the earlier answers too, so that only real changes differ.
  const inputOf = (answers: Answers) => {
    const { primaryHome, monthlyRentalComp, propertyTaxRate, taxFilingStatus } = answers as Partial<PropertySource>;
    // For a primary home, the rental fields are left out altogether, even if they were filled in
    // before the switch.
    const home = primaryHome ? { primaryHome } : { primaryHome, monthlyRentalComp, propertyTaxRate, taxFilingStatus };
    return {
      name: text(answers, 'name'),
      value: amount(answers, 'value'),
      loans: (answers['loanIds'] ?? []) as string[],
      ...(kind === 'property' && home),
      ...(kind === 'other' && { annualGrowthRate: answers['annualGrowthRate'] as number | null }),
    };
  };
  const SaveAsset = async (answers: Answers, once: Once, before: Answers): Promise<void> => {
    const input = inputOf(answers);
    const method = 'POST' as const;
    // A new asset is sent with its kind, as there is no id yet to tell what it is. An existing one
    // is addressed by its id, and only the differences go along.
    if (!asset) {
      const data = { ...input, kind };
      await API.fetchV3({ method, action: 'budgeting/assets', data, ...silent, ...once });
      return;
    }
    const params = { id: asset.id };
    // `loans` is named separately because it is a list and not a single value.
    const data = changedLists(inputOf(before), input, 'loans');
    await API.fetchV3({ method, action: 'budgeting/assets/:id', params, data, ...silent, ...once });
  };

  return {
    answers: { ...asset },
    questions: (answers) => assetQuestions(kind, answers, data),
    follow: kind === 'property' ? (answers, before) => propertyFollows(answers, before, wallet) : undefined,
    note: (answers) => {
      // Without a growth rate, the future value can't be estimated.
      if (kind !== 'other' || typeof answers['annualGrowthRate'] !== 'number' || !isWorking(wallet)) return '';
      // A growth rate of 0 is a number and still gives an estimate; an empty value has nothing to
      // grow, so the note stays empty.
      const [balance, annualReturn] = [amount(answers, 'value'), answers['annualGrowthRate']];
      return balance ? worthText(worthAtRetirement(wallet, { balance, annualReturn })) : '';
    },
    note_tip: data.glossary['retirement-value-other-assets'],
    save: SaveAsset,
    remove: asset && {
      question: `Do you want to remove this ${kind === 'other' ? 'asset' : kind}?`,
      run: async (once) => {
        const params = { id: asset.id };
        await API.fetchV3({ method: 'DELETE', action: 'budgeting/assets/:id', params, ...silent, ...once });
      },
    },
  };
}

// Retirement

/** The basic details of the retirement plan. `first`: the member is asked for the other data afterwards. */
export function pensionEditor({ wallet }: Pick<SourceData, 'wallet'>, first = false): Editor {
  const { retirementInfo, incomeInfo, age } = wallet;
  // Whether any current work would stop at retirement. Work without a stored end counts, in line
  // with the default of the income form. Income that has ended or hasn't begun doesn't.
  const has_work = incomeInfo?.incomeSources.some(
    ({ type, ended, futureIncome, incomeLastsOption: lasts = 'Until I retire' }) =>
      type === 'WORK' && lasts === 'Until I retire' && !ended && !futureIncome,
  );
  return {
    answers: { retired: retirementInfo?.retired, retirementAge: retirementInfo?.retirementAge },
    // The age is asked only after a "no"; until the first question is answered, it stands alone.
    questions: (answers) => [
      { kind: 'switch', options: yes_no, name: 'retired', text: 'Are you retired?' },
      ...(answers['retired'] === false ? [retirementAge(age)] : []),
    ],
    // Members who answer this for the first time have already entered what they live on now.
    note: (answers) =>
      answers['retired'] === true && retirementInfo && has_work
        ? 'Your income from work will end with this. Under “Income”, add your pension and whatever else you live on now.'
        : '',
    // Retired members aren't asked for an age, so the stored one is used or, if there is none,
    // their current age. It is never sent as 0 for want of an answer.
    save: (answers, once, before) => {
      const retired = answers['retired'] === true;
      // The planned age is kept in case the answer changes.
      const retirementAge = retired ? (retirementInfo?.retirementAge ?? age) : amount(answers, 'retirementAge');
      const again = { quillMark: { incomeAndAssetsScore: { rating: 'InProgress' } } };
      // The keys match those of the starting answers, so an answer that stayed the same isn't sent
      // again.
      const changes = changedFields(before, { retired, retirementAge });
      // The rating goes back to "InProgress" in the same request, but only when the form is the
      // first step and other data follows.
      return UpdateInfo({ retirementInfo: changes, ...(first && again) }, { ...silent, ...once });
    },
  };
}
