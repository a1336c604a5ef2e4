// "unknown" comes first: it is what matches without the report, which the others would each ask for.
export const pageTypes = [
  'unknown',
  'bank',
  'cc',
  'cash',
  'inv',
  'home',
  'auto',
  'student',
  'install',
  'loc',
  'collection',
] as const;
export type PageType = (typeof pageTypes)[number];
