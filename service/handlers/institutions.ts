import { directoryPage, nearbyBranches, placesLike, searchInstitutions } from '../public/directories.ts';
import { HttpError } from '../core/errors.ts';
import { on } from '../core/registry.ts';

const open = { session: false } as const;

on(
  'get-directory',
  ({ data: { path } }) => {
    const page = directoryPage(path);
    if (!page) throw new HttpError(404, 'No such directory');
    return page;
  },
  open,
);
on('search-institutions', ({ data }) => searchInstitutions(data), open);
on('Search.GetNearby', ({ data: { ids, loc } }) => nearbyBranches(ids, loc), open);
on('GET /ac/', ({ data: { term } }) => placesLike(term), open);
