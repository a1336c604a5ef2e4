import { escaped, removeHashtagFromNote } from '../../../../contract/labels.ts';

/** Matches a "#" and the word that follows, up to the end of the text. */
const typing = /(?:^|\s)#([^\s#.,;:!?]*)$/u;
const ends = /[\s.,;:!?]$/;

export interface Typed {
  /** The index of the "#". */
  start: number;
  query: string;
}

/** The hashtag that is being typed at the cursor. */
export function hashtagAt(text: string, caret: number): Typed | null {
  const before = text.slice(0, caret);
  const query = typing.exec(before)?.[1];
  return query === undefined ? null : { start: caret - query.length - 1, query };
}

/** The hashtag that was finished by the last typed character. */
export function finishedHashtag(text: string, caret: number): string | null {
  if (!ends.test(text.slice(0, caret))) return null;
  return hashtagAt(text, caret - 1)?.query || null;
}

/** Replaces an unfinished hashtag with a label. */
export function completed(text: string, caret: number, label: string): { text: string; caret: number } {
  const typed = hashtagAt(text, caret);
  if (!typed) return { text, caret };
  const before = `${text.slice(0, typed.start)}#${label} `;
  return { text: before + text.slice(caret).replace(/^ /, ''), caret: before.length };
}

/** Divides a note into hashtags and the text between them. Labels can contain several words. */
export function pieces(note: string, labels: readonly string[]): { text: string; tag: boolean }[] {
  const known = labels.toSorted((a, b) => b.length - a.length).map(escaped);
  const hashtag = new RegExp(`((?<=^|\\s)#(?:${[...known, '[^\\s#.,;:!?]+'].join('|')}))`, 'giu');
  return note
    .split(hashtag)
    .map((text, i) => ({ text, tag: i % 2 === 1 }))
    .filter(({ text }) => text);
}

/** The note after labels were removed from a transaction: their hashtags disappear too. */
export const noteFor = (
  labels: readonly string[],
  before: readonly string[],
  note: string,
  known: readonly string[],
): string =>
  before
    .filter((label) => !labels.includes(label))
    .reduce((text, label) => removeHashtagFromNote(text, label, known), note);

/** Adds a label. If the member already has the same label in another spelling, that one is used. */
export function withLabel(labels: readonly string[], typed: string, known: readonly string[]): string[] {
  const same = (text: string): boolean => text.toLowerCase() === typed.trim().toLowerCase();
  if (!typed.trim() || labels.some(same)) return [...labels];
  return [...labels, known.find(same) ?? typed.trim()];
}
