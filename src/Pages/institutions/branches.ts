import type { InstitutionRecord, NearbyBranch } from '../../../contract/institutions.ts';

/** Each record with its branch next to the place that was searched. */
export const withNearby = (people: readonly InstitutionRecord[], found: readonly NearbyBranch[]): InstitutionRecord[] =>
  people.map((record) => {
    const branch = found.find(({ id }) => id === record.id);
    const address = record.address_detail ?? record.address;
    if (!branch || !address) return record;
    const { nearby, distance, distanceUrl } = branch;
    return { ...record, distance, distanceUrl, address_branch_details: nearby ? withLine(address, nearby) : address };
  });

/** Takes the place of an older line, which an editor may have written. */
function withLine(address: string, nearby: string): string {
  const line = `Nearby: ${nearby}`;
  return address.includes('Nearby:') ? address.replace(/Nearby:.*/, () => line) : `${address}<br>${line}`;
}
