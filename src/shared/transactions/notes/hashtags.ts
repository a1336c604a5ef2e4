/** Between a "#" and what ends the word. */
const typing = /(?:^|\s)#([^\s#.,;:!?]*)$/u;
const ends = /[\s.,;:!?]$/;

export interface Typed {
  /** Where the "#" stands. */
  start: number;
  query: string;
}

/** The hashtag that is being typed at the caret. */
export function hashtagAt(text: string, caret: number): Typed | null {
  const before = text.slice(0, caret);
  const query = typing.exec(before)?.[1];
  return query === undefined ? null : { start: caret - query.length - 1, query };
}

/** The hashtag that the last sign has ended. */
export function finishedHashtag(text: string, caret: number): string | null {
  if (!ends.test(text.slice(0, caret))) return null;
  return hashtagAt(text, caret - 1)?.query || null;
}

/** Puts a label in the place of what was typed of it. */
export function completed(text: string, caret: number, label: string): { text: string; caret: number } {
  const typed = hashtagAt(text, caret);
  if (!typed) return { text, caret };
  const before = `${text.slice(0, typed.start)}#${label} `;
  return { text: before + text.slice(caret).replace(/^ /, ''), caret: before.length };
}

const escaped = (text: string): string => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** What stands for the label alone, in whatever case, and one of the blanks around it. */
export function removeHashtagFromNote(note: string, label: string): string {
  const hashtag = new RegExp(`(^|\\s)#${escaped(label)}(?![\\p{L}\\p{N}])\\s?`, 'giu');
  return note.replace(hashtag, '$1').trimEnd();
}

/** The note cut at its hashtags. A label can be of several words. */
export function pieces(note: string, labels: readonly string[]): { text: string; tag: boolean }[] {
  const known = labels.toSorted((a, b) => b.length - a.length).map(escaped);
  const hashtag = new RegExp(`((?<=^|\\s)#(?:${[...known, '[^\\s#.,;:!?]+'].join('|')}))`, 'giu');
  return note
    .split(hashtag)
    .map((text, i) => ({ text, tag: i % 2 === 1 }))
    .filter(({ text }) => text);
}

/** With one more label, spelled as the member spells it already. */
export function withLabel(labels: readonly string[], typed: string, known: readonly string[]): string[] {
  const same = (text: string): boolean => text.toLowerCase() === typed.trim().toLowerCase();
  if (!typed.trim() || labels.some(same)) return [...labels];
  return [...labels, known.find(same) ?? typed.trim()];
}
