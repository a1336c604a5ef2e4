import { isArray, isboolean, isNullorUndefined, isNumber, isObject, isString } from './types';

const tests = { text: isString, number: isNumber, boolean: isboolean, list: isArray, object: isObject };

/** The fields that a record must have, by path: { 'content.options': 'list' }. */
export type Rules = Record<string, keyof typeof tests>;

export interface ValidationFailure {
  path: string;
  expected: string;
  missing: boolean;
}

/** Lists the fields that are missing in a record from outside, or have the wrong type. */
export function validateObject(record: unknown, rules: Rules): ValidationFailure[] {
  return Object.entries(rules).flatMap(([path, expected]) => {
    const value = path.split('.').reduce((part, key) => (isObject(part) ? part[key] : undefined), record);
    return tests[expected](value) ? [] : [{ path, expected, missing: isNullorUndefined(value) }];
  });
}

/** Logs what failed, for developers. It contains no values, because they may be private. */
export function ValidationLogger(failures: readonly ValidationFailure[]): void {
  for (const { path, expected, missing } of failures) {
    console.warn(`A record came ${missing ? 'without' : 'with another type of'} "${path}" (${expected}).`);
  }
}
