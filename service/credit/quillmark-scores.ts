import {
  type EmergencyEntry,
  monthsSaved,
  type QuillmarkRecord,
  type QuillmarkUpdate,
  type ScoreEntry,
  yearsInsured,
} from '../../contract/quillmark.ts';

/** The parts of the score that the member has to answer again. */
export type Reopened = (EmergencyEntry | 'incomeAndAssetsScore')[];

type Scores = QuillmarkRecord['quillMark'];
/** From 0 to 100; null while an answer is missing. */
type Points = number | null;

const open: ScoreEntry = { rating: 'InProgress' };

function rated(points: Points): ScoreEntry {
  if (points === null) return open;
  const score = Math.round(Math.min(100, Math.max(0, points)));
  const rating = score >= 85 ? 'Excellent' : score >= 70 ? 'Good' : score >= 50 ? 'Fair' : 'Poor';
  return { score, rating };
}

const average = (entries: ScoreEntry[]): Points => {
  const scores = entries.flatMap(({ score }) => score ?? []);
  return scores.length ? scores.reduce((sum, score) => sum + score, 0) / scores.length : null;
};

/** How much of the needed amount is there, in percent. If nothing is needed, it is 100%. */
const share = (amount: number, needed: number): number => (needed > 0 ? (amount / needed) * 100 : 100);

const answered = (answer: boolean | undefined): Points => (answer === undefined ? null : answer ? 100 : 0);

const emergencies: Record<EmergencyEntry, (record: QuillmarkRecord) => Points> = {
  emergencySavingsScore: ({ hasDependents, expensesInfo, investmentInfo }) => {
    const saved = investmentInfo?.totalBankBalance ?? null;
    return hasDependents === undefined || saved === null || !expensesInfo || expensesInfo.expensesInfoNeeded
      ? null
      : share(saved, expensesInfo.totalExpenses * monthsSaved(hasDependents));
  },
  healthInsuranceScore: ({ hasHealthInsurance }) => answered(hasHealthInsurance),
  /** Members only need a life insurance if others depend on them. */
  lifeInsuranceScore: ({ hasDependents, currentLifeInsuranceCoverage: coverage, income }) => {
    const needed = hasDependents ? income && yearsInsured * income : 0;
    return hasDependents === undefined || coverage === undefined || needed === null ? null : share(coverage, needed);
  },
  /** It replaces income from work, so retired members don't need it. */
  disabilityInsuranceScore: ({ hasDisabilityInsurance, retirementInfo }) =>
    answered(hasDisabilityInsurance === false && retirementInfo?.retired ? true : hasDisabilityInsurance),
  homeInsuranceScore: ({ hasHomeInsurance }) => answered(hasHomeInsurance),
  estatePlanningScore: ({ hasWill, hasPowerOfAttorney, hasHealthDirective }) => {
    const papers = [hasWill, hasPowerOfAttorney, hasHealthDirective];
    return papers.includes(undefined) ? null : share(papers.filter(Boolean).length, papers.length);
  },
};

/**
 * Half of the points depend on how much of the income is left after expenses: a third or more gives all of them. The
 * other half depends on the debt: none gives all points, a yearly income or more gives none.
 */
function spendingPoints({ income, expensesInfo }: QuillmarkRecord, debt: number): Points {
  if (income === null || !expensesInfo || expensesInfo.expensesInfoNeeded) return null;
  const within = (points: number): number => Math.min(100, Math.max(0, points));
  // Whoever earns nothing can't afford any expenses or debt.
  const ofIncome = (yearly: number): number => (yearly > 0 ? yearly / income : 0);
  return (within(50 + 150 * (1 - ofIncome(expensesInfo.totalExpenses * 12))) + within(100 * (1 - ofIncome(debt)))) / 2;
}

function retirementPoints({ retirementInfo, retirementPlan: plan }: QuillmarkRecord): Points {
  return retirementInfo && plan?.needed ? share(plan.fromIncome + plan.fromSavings, plan.needed) : null;
}

/** `credit` is the member's credit score; `debt` is what they owe in dollars, without the mortgage. */
export function scoresOf(
  record: QuillmarkRecord,
  { credit, debt, reopened = [] }: { credit: number | null; debt: number; reopened?: Reopened },
): Scores {
  const parts = Object.fromEntries(
    Object.entries(emergencies).map(([name, points]) => [
      name,
      reopened.includes(name as EmergencyEntry) ? open : rated(points(record)),
    ]),
  ) as Record<EmergencyEntry, ScoreEntry>;
  const entries = Object.values(parts);
  const scores = {
    creditHealthScore: rated(credit === null ? null : (credit - 300) / 5.5),
    spendingScore: rated(spendingPoints(record, debt)),
    incomeAndAssetsScore: reopened.includes('incomeAndAssetsScore') ? open : rated(retirementPoints(record)),
    emergencyPrepScore: entries.some(({ score }) => score === undefined) ? open : rated(average(entries)),
  };
  const all = Object.values(scores);
  return {
    ...scores,
    emergencyPrepScore: { ...scores.emergencyPrepScore, ...parts },
    // Three of the four scores are enough for an overall score.
    overallScore: all.filter(({ score }) => score !== undefined).length < 3 ? open : rated(average(all)),
  };
}

export const ringsOf = ({
  creditHealthScore,
  spendingScore,
  emergencyPrepScore,
  incomeAndAssetsScore,
}: Scores): number[] =>
  [[creditHealthScore], [spendingScore], [emergencyPrepScore, incomeAndAssetsScore]].map(
    (entries) => average(entries) ?? 0,
  );

const answersOf: Record<Reopened[number], (keyof QuillmarkRecord)[]> = {
  // Changing an income answers nothing else. The list of kinds, which ends the questions, contains all sections.
  incomeAndAssetsScore: ['investmentInfo', 'propertyInfo', 'vehicleInfo', 'otherInfo'],
  emergencySavingsScore: ['hasDependents'],
  healthInsuranceScore: ['hasHealthInsurance'],
  lifeInsuranceScore: ['currentLifeInsuranceCoverage'],
  disabilityInsuranceScore: ['hasDisabilityInsurance'],
  homeInsuranceScore: ['hasHomeInsurance'],
  estatePlanningScore: ['hasWill'],
};

/**
 * The parts to answer again after an update. Those that the update marks are added, those that it answers are removed.
 */
export function reopenedBy(update: QuillmarkUpdate, before: Reopened = []): Reopened {
  const marks: Partial<Record<string, Partial<ScoreEntry>>> = {
    ...update.quillMark,
    ...(update.quillMark?.emergencyPrepScore as object | undefined),
  };
  return (Object.keys(answersOf) as Reopened).filter(
    (name) =>
      marks[name]?.rating === open.rating || (before.includes(name) && !answersOf[name].some((key) => key in update)),
  );
}
