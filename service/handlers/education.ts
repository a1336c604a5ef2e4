import { articleOf, hotelPrograms, landing, listing } from '../public/education.ts';
import { readerOf } from '../public/eligibility.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET education/landing', landing, visitor);
on('GET education/list', ({ data }) => listing(data.kind, Math.max(1, Math.trunc(Number(data.page)) || 1)), visitor);
on('GET education/article', ({ data, ...caller }) => ({ article: articleOf(data.slug, readerOf(caller)) }), visitor);

on(
  'GET education/hotel-programs',
  ({ data }) => {
    const spending = Number(data.spending);
    if (!(spending > 0 && spending <= 1_000_000)) refuse('Enter what you spend on hotels in a year.');
    return hotelPrograms(spending);
  },
  visitor,
);

on(
  'POST education/helpful',
  ({ state, visit, data: { id, type, helpful } }) => {
    if (!id) refuse('Please try again.');
    // Each visitor has one answer, and can change it.
    state.helpful[`${type}:${id}:${visit.id}`] = helpful;
    return {};
  },
  visitor,
);
