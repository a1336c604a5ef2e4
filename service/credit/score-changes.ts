/*
 * Compares two of a member's credit reports and explains what changed between them. `compare`
 * gives the score and the variables that differ, and `explain` gives the details of a single
 * variable. Both choose the reports with `pair` and measure the difference with `changeOf`, so
 * they agree on what counts as a change. The variables themselves, with their parts and values,
 * come from `score-variables.ts`.
 */
import {
  type RecordOfChange,
  type ScoreChange,
  type ScoreChangeDetails,
  type ScoreComparison,
  type ScoreUnit,
  unitText,
} from '../../contract/score-changes.ts';
import { centsOf, shortDollars, showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { type Part, type Rows, type Variable, variables } from './score-variables.ts';
import type { Member } from '../state.ts';

/**
 * The dates are written with slashes, and just their year and month matter. `latest` overrules
 * `dateTo`.
 */
interface ReportChoice {
  dateFrom?: string;
  dateTo?: string;
  latest: boolean;
}

interface Report {
  day: string;
  score: number;
}

/**
 * Reports are dated with hyphens, but choices with slashes. Both need the same form because they
 * are compared as texts.
 */
const written = (day: string): string => day.replaceAll('-', '/');

/**
 * All reports with their scores, the newest first. The newest report may have been updated since its score was made.
 */
function reportsOf({ scores, report }: Member): Report[] {
  // Place 0 is the newest report, which takes its day from the report itself.
  return scores.map(({ day, score }, place) => ({ day: place ? day : report.userData.reportDate, score }));
}

/** The two reports to compare. For a chosen month, it is the newest report up to the end of that month. */
function pair(member: Member, { dateFrom, dateTo, latest }: ReportChoice): { from: Report; to: Report } | null {
  const reports = reportsOf(member);
  // With a single report, it is compared with itself, which `compare` marks with `publishStatus`
  // 2.
  const [newest, before = newest] = reports;
  if (!newest || !before) return null;
  // Since the newest comes first, the first match is the latest one that isn't after the month.
  // For 2026/01/01, a report of December 2025 is chosen if January has none.
  const of = (date: string): Report =>
    reports.find(({ day }) => written(day).slice(0, 7) <= date.slice(0, 7)) ??
    refuse('There is no report of that month.');
  return { from: dateFrom ? of(dateFrom) : before, to: dateTo && !latest ? of(dateTo) : newest };
}

function changeOf(variable: Variable, member: Member, { from, to }: { from: Report; to: Report }): ScoreChange | null {
  const { label, uom, tip, better } = variable;
  const [valueFrom, valueTo] = [from, to].map(({ day }) => variable.value(variable.parts(member, day)));
  // Undefined means that a report has nothing to compare. Null is a value of its own: it counts as
  // 0 in the difference but is passed on as null.
  if (valueFrom === undefined || valueTo === undefined || valueFrom === valueTo) return null;
  // Rounding removes the noise of floating point: 0.3 - 0.1 would otherwise give
  // 0.19999999999999998.
  const delta = Number(((valueTo ?? 0) - (valueFrom ?? 0)).toFixed(2));
  // The arrow tells whether the change is good, not whether the number grew. If less is better, a
  // delta of -2 gives "Up".
  const arrow = !better ? 'Neutral' : delta > 0 === (better === 'more') ? 'Up' : 'Down';
  return { label, arrow, delta, valueFrom, valueTo, uom, tip };
}

export function compare(member: Member, choice: ReportChoice): ScoreComparison {
  const reports = pair(member, choice);
  const reportHistoryDates = reportsOf(member)
    .map(({ day }) => written(day))
    .reverse();
  if (!reports) return { delta: {}, objectDateFrom: '', objectDateTo: '', reportHistoryDates, publishStatus: 2 };

  const { from, to } = reports;
  const changes = Object.entries(variables).flatMap(([key, variable]) => {
    const change = changeOf(variable, member, reports);
    return change ? [[key, change] as const] : [];
  });
  const points = to.score - from.score;
  const score: ScoreChange = {
    label: 'VantageScore',
    arrow: points < 0 ? 'Down' : 'Up',
    delta: points,
    valueFrom: from.score,
    valueTo: to.score,
    uom: 'count',
    tip: '',
  };
  // Status 0 means that the score moved although no variable did, as from 700 to 705 with an empty
  // `changes`. The score's own entry isn't counted there.
  return {
    delta: { vantage_score: score, ...Object.fromEntries(changes) },
    objectDateFrom: written(from.day),
    objectDateTo: written(to.day),
    reportHistoryDates,
    publishStatus: from.day === to.day ? 2 : points && !changes.length ? 0 : 1,
  };
}

// One change

/** Shows an amount, without cents if there are none. */
const dollars = (amount: number): string => shortDollars(centsOf(amount));
/** The value of a variable as a text. Without open accounts, there is no age, for example. */
export const show = (value: number | null, uom: ScoreUnit): string => unitText(value, uom, dollars) || 'None';

const listed = ({ name, note }: Part): RecordOfChange => ({ accountNameText: name, secondLine: note });

/** The parts of one report that are missing in the other. */
const missingIn = (others: Part[], parts: Part[]): Part[] =>
  parts.filter(
    (part) => !others.some(({ id, name, note }) => id === part.id && name === part.name && note === part.note),
  );

export function explain(member: Member, key: string, choice: ReportChoice): ScoreChangeDetails {
  // `Object.hasOwn` keeps inherited names such as "constructor" from passing as variables.
  const variable = Object.hasOwn(variables, key) ? variables[key as keyof Rows] : undefined;
  const reports = pair(member, choice);
  const change = variable && reports && changeOf(variable, member, reports);
  // An unknown key, a member without reports and an unchanged value all end here. Below, the
  // variable and both reports are known to exist.
  if (!change) refuse('Nothing has changed here between these reports.');

  const { uom, title, description, group } = variable;
  const [before, now] = [reports.from, reports.to].map(({ day }) => variable.parts(member, day));
  const sign = change.delta > 0 ? '+' : '-';
  const answer = {
    title,
    description,
    groupName: group,
    arrow: change.arrow,
    valueInCircle: sign + show(Math.abs(change.delta), uom),
    formattedValueLeft: `<i>${show(change.valueFrom, uom)}</i>`,
    formattedValueRight: `<i>${show(change.valueTo, uom)}</i>`,
  };
  // Counts are explained by what left and what joined. A part whose note has changed matches
  // nothing in the other report, so it shows up in both columns.
  if (uom === 'count')
    return {
      ...answer,
      formatType: 'TYPE2',
      leftTableHeader: 'No longer counted',
      rightTableHeader: 'New',
      eventsType2Column1: missingIn(now ?? [], before ?? []).map(listed),
      eventsType2Column2: missingIn(before ?? [], now ?? []).map(listed),
    };
  // Other units list the parts of the newer report. A part worth 450 of 1,000 is shown as the
  // share 0.45, with both amounts in the tooltip. If `of` is 0 or missing, nothing is divided and
  // the plain value is shown.
  return {
    ...answer,
    formatType: 'TYPE1',
    eventsType1: (now ?? []).map(({ id, name, note, value, of }) => ({
      leftColumn: name,
      leftTooltip: note,
      rightColumn:
        uom === 'pct' && of
          ? show(Math.round((value / of) * 100) / 100, uom)
          : uom === 'money'
            ? showMoney(Math.round(value * 100))
            : show(value, uom),
      ...(uom === 'pct' && of && { tooltip: `${dollars(value)} of ${dollars(of)}` }),
      tradeLineLogicalId: id,
    })),
  };
}
