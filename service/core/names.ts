import { globalName, globalNameMessage } from '../../contract/names.ts';
import { refuse } from './errors.ts';

const named = /name|label|title/i;
const noted = /notes?$/i;

/**
 * Refuses markup in everything that is a name or a note, wherever it stands in a request: pages of other people can show
 * it, too.
 */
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

/** What a bank or a file calls something, without the signs that could begin a tag. */
export const plainName = (text: string): string => text.replace(/[<>]/g, '');
