/** The paths of the pages with a menu on wide screens. A page belongs here if its path starts with one of them. */
export const _leftSideRoutes = [
  'dashboard/',
  'quillmark/',
  'spending/',
  'identity-protection/',
  'accounts',
  'net-worth/',
  'timeline/',
  'transactions/',
  'budget/',
  'goals/',
  'investing/',
  'credit-report/',
  'reports/',
  'credit-builder',
  'spend-trimmer',
  'portfolio',
  'marketplace',
  'credit-analysis',
  'store',
];

export const _leftSideExcluded = ['quillmark/retirement/', 'transactions/merchants/', 'transactions/lender/'];

export function hasLeftSide(address: string): boolean {
  const path = `${address.replace(/^\/(home\/)?/, '').replace(/\/?([?#].*)?$/, '')}/`;
  const begins = (route: string): boolean => path.startsWith(route);
  return _leftSideRoutes.some(begins) && !_leftSideExcluded.some(begins);
}
