import { globalName, globalNameMessage } from '../../contract/names.ts';
import { refuse } from './errors.ts';

const named = /name|label|title/i;
const noted = /notes?$/i;
/** Whoever stores a file checks its length. */
const files = ['data', 'file', 'image'];

/**
 * Refuses markup in all names and notes of a request, because they can also appear on other people's pages. Refuses
 * texts that are too long, because everything that is stored has to fit into memory.
 */
export function checkTexts(value: unknown, field = ''): void {
  if (Array.isArray(value)) for (const item of value) checkTexts(item, field);
  else if (typeof value === 'object' && value !== null)
    for (const [key, item] of Object.entries(value)) checkTexts(item, key);
  else if (typeof value === 'string' && !files.includes(field)) {
    const [is_note, is_name] = [noted.test(field), named.test(field)];
    if ((is_note || is_name) && !globalName.test(value)) refuse(globalNameMessage);
    const most = is_note ? 2_000 : is_name ? 200 : 100_000;
    if (value.length > most) refuse(`Please enter at most ${most} characters.`);
  }
}

/** A name from a bank or a file, without the characters that could begin an HTML tag. */
export const plainName = (text: string): string => text.replace(/[<>]/g, '');
