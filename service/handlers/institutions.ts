import { cityOf, directoryPage, nearbyBranches, placesLike, searchInstitutions } from '../public/directories.ts';
import { eligibilityOf } from '../public/eligibility.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on(
  'get-directory',
  ({ data: { path } }) => {
    const page = directoryPage(path);
    if (!page) throw new HttpError(404, 'No such directory');
    return page;
  },
  visitor,
);
on('search-institutions', ({ data, ...caller }) => searchInstitutions(data, eligibilityOf(caller)), visitor);
on(
  'Search.GetNearby',
  ({ data: { ids, loc } }) =>
    cityOf(loc) ? nearbyBranches(ids, loc) : refuse(`We don’t know where “${loc}” is. Please check it.`),
  visitor,
);
on('GET /ac/', ({ data: { term } }) => placesLike(term), visitor);
