import { globalName, globalNameMessage } from '../../contract/names.ts';
import { refuse } from './errors.ts';

const named = /name|label|title/i;
const noted = /notes?$/i;

/** Refuses markup in all names and notes of a request, because they can also appear on other people's pages. */
export function checkNames(value: unknown, field = ''): void {
  if (Array.isArray(value)) for (const item of value) checkNames(item, field);
  else if (typeof value === 'object' && value !== null)
    for (const [key, item] of Object.entries(value)) checkNames(item, key);
  else if (typeof value === 'string' && (named.test(field) || noted.test(field))) {
    if (!globalName.test(value)) refuse(globalNameMessage);
    const most = noted.test(field) ? 2_000 : 200;
    if (value.length > most) refuse(`Please enter at most ${most} characters.`);
  }
}

/** A name from a bank or a file, without the characters that could begin an HTML tag. */
export const plainName = (text: string): string => text.replace(/[<>]/g, '');
