/*
 * Gathers a few of the best rated people for each of four professions near the member. `onEnter`
 * finds the member's place first, then lets `_Best` run one directory search per profession, and
 * its result becomes the data of `ProfessionalsForMe`. `pageRoutes` joins that page with the guard
 * and with the hub's own error text.
 */
import type { DirectoryQuery } from '../../../contract/institutions.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { placePath } from '../../shared/data/location-search';
import { memberPlace } from '../../shared/data/member-place';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { type Profession, type ProfessionalsData, ProfessionalsForMe } from './professionals-for-me';
import { hub_failure } from './tabs';

/**
 * `base` starts the address of the full list, while `query` is what the search takes. They can
 * differ: `insurance-agents` is searched as `insurances` with `sp`.
 */
const professions: { title: string; base: string; query: Pick<DirectoryQuery, 'directory' | 'sp'> }[] = [
  { title: 'Financial Advisors', base: 'financial-advisors', query: { directory: 'financial-advisors' } },
  { title: 'Insurance Agents', base: 'insurance-agents', query: { directory: 'insurances', sp: 'ib' } },
  { title: 'Real Estate Agents', base: 'real-estate-agents', query: { directory: 'real-estate' } },
  { title: 'Attorneys', base: 'attorneys', query: { directory: 'attorneys' } },
];
/** The number of people per profession. The directory has all of them. */
const most = 3;

class ProfessionalsGuard extends RouteGuard<ProfessionalsData> {
  async onEnter(): Promise<ProfessionalsData> {
    const city_state = await memberPlace();
    // The searches run side by side, and `Promise.all` keeps the order of `professions`. One that
    // rejects makes the whole load fail.
    const lists = await Promise.all(professions.map((profession) => this._Best(profession, city_state)));
    return { city_state, professions: lists.filter(({ people }) => people.length) };
  }

  /**
   * An empty `loc` spreads to nothing, so the search has no place and the address is just
   * `/attorneys`.
   */
  private async _Best({ title, base, query }: (typeof professions)[number], loc: string): Promise<Profession> {
    const { people } = accepted(
      await API.fetch({
        data: { action: 'search-institutions', ...query, ...(loc && { loc }), srt: 'User Rating' },
        events: false,
        retry: 1,
      }),
    );
    return {
      title,
      address: `/${[base, loc && placePath(loc)].filter(Boolean).join('/')}`,
      people: people.slice(0, most),
    };
  }
}

export const RoutePageModule = pageRoutes(ProfessionalsForMe, ProfessionalsGuard, hub_failure);
