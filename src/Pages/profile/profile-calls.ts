import type { NearbyBranch } from '../../../contract/institutions.ts';
import { API } from '../../shared/api/api';
import { ajaxUrl } from '../../shared/core/addresses';
import { accepted } from '../../shared/data/data-module';

const open = { needs_session: false, events: false } as const;

/** The institution's branch closest to a ZIP code; undefined if all are too far away. */
export async function FindBranch(ids: string, loc: string): Promise<NearbyBranch | undefined> {
  const data = { action: 'Search.GetNearby', ids, loc } as const;
  return accepted(await API.fetch({ ...open, url: ajaxUrl(), method: 'GET', data }))[0];
}
