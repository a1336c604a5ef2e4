/*
 * Serves the articles and the hotel comparison, and records whether a visitor found something
 * helpful. Numbers are converted and checked here before they are used.
 */
import { articleOf, hotelPrograms, landing, listing } from '../public/education.ts';
import { readerOf } from '../public/eligibility.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('GET education/landing', 'visitor', landing);
// Gives a whole page number from 1 up: '2.9' becomes 2, while '-3' and 'abc' become 1.
on('GET education/list', 'visitor', ({ data }) => listing(data.kind, Math.max(1, Math.trunc(Number(data.page)) || 1)));
on('GET education/article', 'visitor', ({ data, ...caller }) => ({ article: articleOf(data.slug, readerOf(caller)) }));

on('GET education/hotel-programs', 'visitor', ({ data }) => {
  const spending = Number(data.spending);
  if (!(spending > 0 && spending <= 1_000_000)) refuse('Enter what you spend on hotels in a year.');
  return hotelPrograms(spending);
});

on('POST education/helpful', 'visitor', ({ state, visit, data: { id, type, helpful } }) => {
  if (!id) refuse('Please try again.');
  // Each visitor has one answer, and can change it.
  state.helpful[`${type}:${id}:${visit.id}`] = helpful;
});
