import type { InstitutionRecord, NearbyBranch } from '../../../contract/institutions.ts';

/** Adds to each record its branch closest to the searched place. */
export const withNearby = (
  people: readonly InstitutionRecord[],
  branches: readonly NearbyBranch[],
): InstitutionRecord[] =>
  people.map((record) => {
    const branch = branches.find(({ id }) => id === record.id);
    const address = record.address_detail ?? record.address;
    if (!branch || !address) return record;
    const { nearby, distance, distanceUrl } = branch;
    return { ...record, distance, distanceUrl, address_branch_details: nearby ? withLine(address, nearby) : address };
  });

/** Adds the line about the branch. It replaces an existing line of that kind, which an editor may have written. */
function withLine(address: string, nearby: string): string {
  const line = `Nearby: ${nearby}`;
  return address.includes('Nearby:') ? address.replace(/Nearby:.*/, () => line) : `${address}<br>${line}`;
}

/** Removes the editors' markers for shortening a text. This list always shows the first few lines. */
export const withoutMarkers = (record: InstitutionRecord): InstitutionRecord => ({
  ...record,
  description: record.description.replace('[chop]', '').replace('[mobilechop]', ''),
});
