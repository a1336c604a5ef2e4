/*
 * Answers visitors who look for institutions, branches and places.
 */
import { cityOf, directoryPage, nearbyBranches, placesLike, searchInstitutions } from '../public/directories.ts';
import { eligibilityOf } from '../public/eligibility.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('get-directory', 'visitor', ({ data: { path } }) => {
  const page = directoryPage(path);
  // An unknown path becomes a 404 instead of an empty page.
  if (!page) throw new HttpError(404, 'No such directory');
  return page;
});
// Everything about the caller except `data` goes to `eligibilityOf`, and its result goes into the
// search.
on('search-institutions', 'visitor', ({ data, ...caller }) => searchInstitutions(data, eligibilityOf(caller)));
on('Search.GetNearby', 'visitor', ({ data: { ids, loc } }) =>
  cityOf(loc) ? nearbyBranches(ids, loc) : refuse(`We don’t know where “${loc}” is. Please check it.`),
);
on('GET /ac/', 'visitor', ({ data: { term } }) => placesLike(term));
