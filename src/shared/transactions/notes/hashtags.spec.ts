/*
 * Covers the text functions behind the note editor: finding the hashtag at the cursor, completing
 * it, dividing a note, and keeping note and labels in step.
 */
import { expect, test } from 'vitest';
import { completed, finishedHashtag, hashtagAt, pieces, noteFor, withLabel } from './hashtags';

/** "|" marks the cursor. */
const at = (text: string): [string, number] => [text.replace('|', ''), text.indexOf('|')];

// A "#" counts only at the start or after a space, so "No.5#a" has none.
test.each([
  ['Dinner #gro| later', 'gro', null],
  ['#|', '', null],
  ['No.5#a|', null, null],
  ['Dinner #trip |', null, 'trip'],
  ['#trip,| and more', null, 'trip'],
  ['Dinner |', null, null],
])('in "%s" the hashtag "%s" is typed, and "%s" finished', (text, typed, finished) => {
  // An empty query is not the same as null: a lone "#" is already a hashtag being typed.
  expect(hashtagAt(...at(text))?.query ?? null).toBe(typed);
  if (typed === null) expect(finishedHashtag(...at(text))).toBe(finished);
});

test('a label replaces the typed hashtag, and the rest of the note stays', () => {
  // "With " has 5 characters and "#Date night " has 12, so the caret lands at 17. The space that
  // followed the cursor is dropped, because the completed label brings its own.
  expect(completed(...at('With #da| and Sam'), 'Date night')).toEqual({ text: 'With #Date night and Sam', caret: 17 });
});

test.each([
  ['#Trip to the sea', 'trip', 'to the sea'],
  ['Lunch #Trip', 'Trip', 'Lunch'],
  ['Lunch #Tripod #Trip, late', 'Trip', 'Lunch #Tripod , late'],
  ['Two #Date night tickets', 'Date night', 'Two tickets'],
  ['C#(b) #a(b) c', 'a(b)', 'C#(b) c'],
  ['A #Work trip for #work', 'Work', 'A #Work trip for'],
])('"%s" without "%s" is "%s"', (note, label, expected) => {
  // "Tripod" is in both lists, so only `label` is removed. The known labels protect "#Work trip"
  // while "Work" is taken out.
  expect(noteFor(['Tripod'], ['Tripod', label], note, ['Work', 'Work trip'])).toBe(expected);
});

test('a note is divided at its hashtags', () => {
  const cut = pieces('A #Date night and #work.', ['Date night']).map(({ text, tag }) => (tag ? `[${text}]` : text));
  // The label with a space stays whole because it is known; an unknown word ends before the full
  // stop.
  expect(cut).toEqual(['A ', '[#Date night]', ' and ', '[#work]', '.']);
});

test('a label keeps its existing spelling, and is never added twice', () => {
  expect(withLabel([], 'groceries', ['Groceries'])).toEqual(['Groceries']);
  expect(withLabel(['Trip'], 'trip', ['Trip'])).toEqual(['Trip']);
  expect(withLabel(['Trip'], ' New ', [])).toEqual(['Trip', 'New']);
});
