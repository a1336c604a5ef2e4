import { ageGroups, creditGroupOf, type QuoteFilters } from '../../../contract/insurance.ts';
import type { Profile } from '../../../contract/profile.ts';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import type { BureauReport } from '../../../contract/report.ts';

/** What we know about a member. null marks data that couldn't be loaded. */
export interface Known {
  report: Pick<BureauReport, 'userData' | 'accounts'> | null;
  profile: Pick<Profile, 'age' | 'hadAccident' | 'vantageScore'> | null;
  quillmark: Pick<QuillmarkRecord, 'ownHome'> | null;
}

/** The filters for the first quotes, based on what we know about the member. */
export function firstFilters(kind: 'car' | 'home' | 'renter', { report, profile, quillmark }: Known): QuoteFilters {
  // People with a mortgage may still rent the home that they live in, so their own answer comes first. Without a
  // mortgage, they may own one all the same.
  const is_owner = quillmark?.ownHome ?? (report?.accounts.tradelines.opened.home?.length ? true : null);
  return {
    type: kind === 'home' && is_owner === false ? 'renter' : kind,
    zip: report?.userData.addresses[0]?.postalCode.slice(0, 5),
    age: Object.keys(ageGroups).findLast((youngest) => Number(youngest) <= (profile?.age ?? 0)),
    score: creditGroupOf(profile?.vantageScore),
    ...(kind === 'car' && is_owner !== null && { ho: is_owner ? '1' : '0' }),
    ...(kind === 'car' && profile?.hadAccident && { accident: '1' }),
  };
}
