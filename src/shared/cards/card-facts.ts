import type { CardRecord } from '../../../contract/cards.ts';

export const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';
export const textOf = (value: unknown): string => (isEmpty(value) ? '' : String(value));
export const isYes = (value: unknown): boolean => value === 'Y' || value === true;

export const none_if_empty = (value: unknown): string => textOf(value) || 'None';

export function listOf(value: unknown, separator: string): string[] {
  if (Array.isArray(value)) return value.map(textOf);
  return typeof value === 'string' && value ? value.split(separator) : [];
}

/** Reads the facts of a card. Its sources use different keys for the same fact. */
export abstract class CardFacts {
  constructor(readonly data: CardRecord) {}

  /** `short` and `named` are used if they exist, even if they are empty; `upper` only if it isn't empty. */
  protected _Read(short: string, named: string, upper: string): unknown {
    if (short in this.data) return this.data[short];
    if (named in this.data) return this.data[named];
    return this.data[upper] || undefined;
  }

  /** The first value that isn't empty. */
  protected _Value(...keys: string[]): unknown {
    return keys.map((key) => this.data[key]).find(Boolean);
  }

  protected _Text(short: string, named: string, upper: string): string {
    return textOf(this._Read(short, named, upper));
  }

  protected _Number(short: string, named: string, upper: string): number {
    return Number(this._Read(short, named, upper)) || 0;
  }
}
