/*
 * Maps picker labels to stored values, and rates, checks, masks and tidies the answers of the
 * private info page. Each entry of `options` keeps labels and values in two arrays where equal
 * positions belong together, and the lookups in both directions depend on that. The functions hold
 * no state and return new values instead of changing their input.
 */
import type { DrivingIncident, PrivateInfo } from '../../../../contract/settings.ts';
import { Validators } from '../../../shared/util/validators';

/** The labels of a picker, and the stored value for each. */
export interface Options<T> {
  labels: readonly string[];
  values: readonly T[];
}

const from = <T>(pairs: readonly (readonly [label: string, value: T])[]): Options<T> => ({
  labels: pairs.map(([label]) => label),
  values: pairs.map(([, value]) => value),
});

/**
 * Includes both ends: count(3, 7) gives 3, 4, 5, 6, 7.
 */
const count = (first: number, last: number): number[] => Array.from({ length: last - first + 1 }, (_, i) => first + i);

/**
 * One array serves as labels and values, so rewording a label also changes what is stored.
 */
const texts = (...labels: string[]): Options<string> => ({ labels, values: labels });

/**
 * The last choice of an open range stores its lower bound: '5 or more' drivers is 5, and '30 or
 * older' is 30. Heights are stored as texts, so '5 ft' is '5', while ages and numbers of people
 * are stored as numbers.
 */
export const options = {
  maritalStatus: texts('Single', 'Married', 'Separated', 'Divorced', 'Widowed'),
  education: from([
    ['High school', 'HIGH_SCHOOL'],
    ['Some college', 'SOME_COLLEGE'],
    ['Associate degree', 'ASSOCIATE'],
    ["Bachelor's degree", 'BACHELOR'],
    ["Master's degree", 'MASTER'],
    ['Doctorate', 'DOCTORATE'],
  ]),
  familySize: from(count(1, 12).map((people) => [String(people), people])),
  totalDrivers: from([...count(1, 4).map((drivers) => [String(drivers), drivers] as const), ['5 or more', 5]]),
  ageOfFirstLicense: from([...count(14, 29).map((age) => [String(age), age] as const), ['30 or older', 30]]),
  heightFeet: from(count(3, 7).map((feet) => [`${feet} ft`, String(feet)])),
  heightInches: from(count(0, 11).map((inches) => [`${inches} in`, String(inches)])),
  tobaccoUsage: texts('Never', 'Not anymore', 'Sometimes', 'Every day'),
  checkingAccount: texts('I have a checking account', 'I do NOT have a checking account'),
  ownHome: texts('Own Home', 'Rent'),
} satisfies Record<string, Options<string> | Options<number>>;

export type Picked = keyof typeof options;
export const isPicked = (key: string): key is Picked => key in options;

/**
 * The comparison is strict, so the text '5' doesn't match the number 5. A value that isn't found
 * has index -1, which gives an empty text.
 */
export const labelOf = ({ labels, values }: Options<unknown>, value: unknown): string =>
  labels[values.indexOf(value)] ?? '';

/** How many answers the service has from the credit report. */
const alreadyKnown = 8;

/** The percentage of the answers that are known. */
export function completion(info: Partial<PrivateInfo>): number {
  const { maritalStatus, occupation, education, income, heightFeet, heightInches, tobaccoUsage } = info;
  // Feet and inches together make one answer. Inches of '0' count, being a non-empty text, but an
  // income of 0 or one held as text does not.
  const answers = [
    maritalStatus,
    occupation,
    education,
    typeof income === 'number' && income,
    (info.totalDrivers ?? 0) > 0,
    (info.ageOfFirstLicense ?? 0) > 0,
    Number(heightFeet) > 0 && heightInches,
    (info.weight ?? 0) > 0,
    tobaccoUsage,
  ];
  // The answers known beforehand are in both parts of the fraction, so the result runs from 47 to
  // 100.
  const known = alreadyKnown + answers.filter(Boolean).length;
  return Math.round((known * 100) / (alreadyKnown + answers.length));
}

/** What is wrong with a legal name. */
export function nameProblem(name: string): string {
  if (!name) return 'Please enter your legal name.';
  if (name.length < 2) return 'Please enter at least 2 letters.';
  return Validators.name.test(name) ? '' : 'Please use only letters, spaces, hyphens and apostrophes.';
}

/** Masks a phone number: "(***) ***-0142". Incomplete numbers stay as they are. */
export const maskedPhone = (number: string): string =>
  /^\d{7,15}$/.test(number) ? `(***) ***-${number.slice(-4)}` : number;

/** Removes empty entries from lists, and turns months from texts into numbers where possible. */
export function tidied<T extends object>(record: T): T {
  // Treats each array in the record as a list of incidents. A list of another kind would lose its
  // items that have no type, month or year.
  const entries = Object.entries(record).map(([key, value]: [string, unknown]) => [
    key,
    Array.isArray(value) ? value.filter(isFilled).map(withMonth) : value,
  ]);
  return Object.fromEntries(entries) as T;
}

/**
 * `incidentType` is left out on purpose of the test: a newly added ticket has it before anything
 * is picked.
 */
const isFilled = (item: DrivingIncident): boolean => Boolean(item.type || item.month || item.year);

const withMonth = (item: DrivingIncident): DrivingIncident =>
  item.month && !Number.isNaN(Number(item.month)) ? { ...item, month: Number(item.month) } : item;
