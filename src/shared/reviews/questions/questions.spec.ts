/*
 * Checks the cleaning of answers and the number of open questions with tables of inputs and
 * expected results.
 */
import { expect, it } from 'vitest';
import { FormatAnswer } from './format-answer';
import { openAtFirst } from './presentation';

const button = '<span class="js-shave-char cursor-pointer">... show more</span>';

// A single empty line in a paragraph stays, but two in a row vanish. Buttons are only removed
// inside lists, so the last row keeps its second one.
it.each([
  ['<p>A</p><p></p><p> &nbsp; </p><p>B</p>', '<p>A</p><p>B</p>'],
  ['<p>&nbsp;</p><p><br></p><p> <br/> </p>', ''],
  ['A<br>B', 'A<br>B'],
  ['A <br> <br />\n<br>B', 'A<br><br>B'],
  ['<p><br></p>', '<p><br></p>'],
  [`<ul class="x"><li>A${button}</li></ul>${button}`, `<ul class="x"><li>A</li></ul>${button}`],
])('the answer %j is shown as %j', (html, shown) => expect(FormatAnswer(html)).toBe(shown));

it.each([
  ['', 4, 1],
  ['First full version, rest short version', 4, 1],
  ['All Collapsed', 4, 0],
  ['X number of full version, rest short version', 4, 4],
  ['something else', 2, 2],
])('%j with %i opens %i questions', (name, full, open) => expect(openAtFirst(name, full)).toBe(open));
