import type { EmergencyEntry, QuillmarkRecord, ScoreEntry } from '../../../contract/quillmark.ts';

export type ComponentName = 'credit' | 'spending' | 'emergency' | 'retirement/income';

export interface Component {
  name: ComponentName;
  title: string;
  headline: string;
  entry: ScoreEntry;
}

const inputs: [EmergencyEntry, string][] = [
  ['emergencySavingsScore', 'savings'],
  ['healthInsuranceScore', 'health-insurance'],
  ['lifeInsuranceScore', 'life-insurance'],
  ['disabilityInsuranceScore', 'disability-insurance'],
  ['homeInsuranceScore', 'home-insurance'],
  ['estatePlanningScore', 'estate-planning'],
];

/**
 * The first part about emergencies that still needs answers. After one that was just answered, it is a later one: members
 * who have skipped something aren't asked for it again and again.
 */
export const missingInput = (
  { emergencyPrepScore }: QuillmarkRecord['quillMark'],
  answered?: EmergencyEntry,
): EmergencyEntry | null =>
  inputs
    .slice(inputs.findIndex(([name]) => name === answered) + 1)
    .find(([name]) => (emergencyPrepScore[name]?.rating ?? 'InProgress') === 'InProgress')?.[0] ?? null;

/** The page of a component. If `missing` names a part without answers, it is the page that asks for them. */
export function componentAddress(name: ComponentName, missing: string | null): string {
  if (name !== 'emergency' || !missing) return `/quillmark/${name}`;
  const [, part] =
    inputs.find(([entry]) => (entry === 'estatePlanningScore' ? missing.includes(entry) : missing === entry)) ?? [];
  return `/quillmark/emergency${part ? `/${part}` : ''}?transition=true`;
}

export const componentsOf = ({ quillMark }: QuillmarkRecord) =>
  ({
    credit: {
      name: 'credit',
      title: 'Credit',
      headline: 'Measures how well you use and repay what you borrow.',
      entry: quillMark.creditHealthScore,
    },
    spending: {
      name: 'spending',
      title: 'Spending',
      headline: 'Measures your debt and your expenses against your income.',
      entry: quillMark.spendingScore,
    },
    emergency: {
      name: 'emergency',
      title: 'Emergency Preparedness',
      headline: 'Measures how well savings and insurance would carry you through hard times.',
      entry: quillMark.emergencyPrepScore,
    },
    retirement: {
      name: 'retirement/income',
      title: 'Retirement',
      headline:
        'Measures how well you are prepared for your retirement based on your income, investment accounts, and other assets.',
      entry: quillMark.incomeAndAssetsScore,
    },
  }) satisfies Record<string, Component>;

/** The rating as a text. "InProgress" means that there is no rating yet. */
export const ratingText = ({ rating }: ScoreEntry): string => (rating === 'InProgress' ? 'Not complete yet' : rating);

/** The color of the rating's tag. */
export const ratingLook = ({ rating }: ScoreEntry): string =>
  ({ Excellent: 'good', Good: 'good', Fair: 'warn', Poor: 'bad' })[rating] ?? '';
