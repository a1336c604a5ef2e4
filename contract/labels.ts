/** The most characters that a label can have. */
export const longestLabel = 40;

/** Matches the text itself in a regular expression. */
export const escaped = (text: string): string => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

/** Matches a label's hashtag. A longer label that begins with the same words has a hashtag of its own. */
function hashtag(label: string, labels: readonly string[], after = ''): RegExp {
  const longer = labels.filter((other) => other.toLowerCase().startsWith(`${label.toLowerCase()} `));
  const others = longer.map((other) => `(?!${escaped(other.slice(label.length))}(?![\\p{L}\\p{N}]))`).join('');
  return new RegExp(`(^|\\s)#${escaped(label)}(?![\\p{L}\\p{N}])${others}${after}`, 'giu');
}

/** Removes a label's hashtag from a note, and one of the spaces around it. Upper and lower case don't matter. */
export const removeHashtagFromNote = (note: string, label: string, labels: readonly string[] = []): string =>
  note.replace(hashtag(label, labels, '\\s?'), '$1').trimEnd();

export const renameHashtag = (note: string, label: string, name: string, labels: readonly string[] = []): string =>
  note.replace(hashtag(label, labels), (_, space: string) => `${space}#${name}`);
