export interface AddressRecord {
  unparsedStreet?: string;
  city?: string;
  state?: string;
  postalCode?: string;
  name?: string;
}

const fields = ['unparsedStreet', 'city', 'state', 'postalCode', 'name'] as const;

/** Removes the spaces with which the bureau pads its fields. It changes the record itself, and returns it. */
export function NormalizeAddress<T extends AddressRecord>(record: T): T & { complete_addr: string } {
  for (const field of fields) {
    const text: unknown = record[field];
    if (typeof text === 'string') record[field] = text.replace(/\s+/g, ' ').trim();
  }
  const { city = '', state, postalCode = '' } = record;
  // This is the line below the street.
  return Object.assign(record, { complete_addr: `${city}, ${state ? `${state} ` : ''}${postalCode}` });
}
