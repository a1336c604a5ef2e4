/*
 * Serves lists of best offers and groups of best cards, chosen for the reader that the caller's
 * details describe.
 */
import { bestCardGroups, bestOfPage } from '../offers/best-of.ts';
import { readerOf } from '../public/eligibility.ts';
import { HttpError } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('GET /d2/best-:name/data.json', 'visitor', ({ params: { name }, ...caller }) => {
  const page = bestOfPage(name, readerOf(caller));
  if (!page) throw new HttpError(404, 'No such list');
  return page;
});

on('Posts.GetBestCardDataWidget', 'visitor', (caller) => bestCardGroups(readerOf(caller)));
