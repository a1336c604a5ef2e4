/**
 * Checks for values whose type isn't known, mostly type guards, so that a caller can use the value
 * afterwards without a cast. They keep no state and change nothing.
 */
export const isNullorUndefined = (value: unknown): value is null | undefined => value === null || value === undefined;
export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);
/**
 * NaN is refused, while Infinity passes.
 */
export const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value);
export const isString = (value: unknown): value is string => typeof value === 'string';
export const isboolean = (value: unknown): value is boolean => typeof value === 'boolean';
export const isFunction = (value: unknown): value is (...values: never[]) => unknown => typeof value === 'function';

/** Whether the value is a plain record, not a list, a date or null. */
export const isObject = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';

/**
 * A text of blanks counts as filled.
 */
export const isStringEmpty = (text: string | null | undefined): boolean => !text;

/**
 * Finds NaN too, but records only by identity.
 */
export const isAny = (value: unknown, list: readonly unknown[]): boolean => list.includes(value);

/**
 * With [5, 10], 5 lies between only if `inclusive` is set.
 */
export const numberBetween = (value: number, [low, high]: readonly [number, number], inclusive = false): boolean =>
  inclusive ? value >= low && value <= high : value > low && value < high;
