/*
 * Checks how answers fill up a short list of articles, and how a writer's name is shortened.
 */
import { expect, it } from 'vitest';
import { workSample, writerName } from './work-sample';

const articles = (count: number) => Array.from({ length: count }, (_, i) => ({ permalink: `/a${i}`, title: `A${i}` }));
const answers = Array.from({ length: 10 }, (_, i) => ({ permalink: `/q${i}`, question: `Q${i}` }));

it.each([
  [3, 3, 4],
  [0, 0, 7],
  [7, 7, 0],
  [9, 9, 0],
])('with %i articles, shows %i of them and %i answers', (count, shown, answered) => {
  // The first letter tells articles from answers, so the joined text checks the order too: 3
  // articles give "AAAQQQQ".
  const texts = workSample({ articles: articles(count), answers_pages: answers }).map(({ text }) => text[0]);
  expect(texts.join('')).toBe('A'.repeat(shown) + 'Q'.repeat(answered));
});

it.each([
  ['Jane Doe', 'Jane'],
  ['Jane', 'Jane'],
  [' Jane Doe', ' Jane Doe'],
])('%j is called %j', (name, short) => expect(writerName(name)).toBe(short));
