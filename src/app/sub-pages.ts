/**
 * Pages below a main page: the top bar shows the way back. An entry that ends with "/" covers all addresses that begin
 * with it.
 */
const subPages = [
  'settings/',
  'accounts/',
  'transactions/',
  'goals/',
  'reports/',
  'budget/settings',
  'credit-report/',
  'credit-builder/',
  'identity-protection/',
  'quillmark/',
  'alerts/',
  'profile/',
  'd/',
  'b/',
  'invest/s/',
  'cd-rates/',
  'money-market-accounts/',
  'credit-score-changes',
  'credit-score-changes/',
  'news',
  'news/',
  'edu',
  'edu/',
  'holiday-budget',
  'credit-cards/',
  'chase-freedom',
  'upgrade',
  'review',
  'latest-studies',
  'latest-reviews',
  'calculators',
  'search',
  'marketplace/loan-consent',
  'checking-accounts',
  'checking-accounts/',
  'prepaid-debit-cards',
  'prepaid-debit-cards/',
  'savings-accounts',
  'savings-accounts/',
  'home-equity-loans',
  'home-equity-loans/',
  'mortgage-rates',
  'mortgage-rates/',
  'car-loans',
  'car-loans/',
  'personal-loans',
  'personal-loans/',
  'real-estate-agents',
  'real-estate-agents/',
  'attorneys',
  'attorneys/',
  'mortgage-companies',
  'mortgage-companies/',
  'banks',
  'banks/',
  'financial-advisors',
  'financial-advisors/',
  'insurance-agents',
  'insurance-agents/',
  'insurance-companies',
  'insurance-companies/',
];

interface Member {
  full: boolean;
  /** The member is signed in, and the app is used only for building credit. */
  credit_builder: boolean;
}

export function isSubPageRoute(path: string, { full, credit_builder }: Member): boolean {
  const name = path.replace(/^\/|[?#].*$/g, '').replace(/\/$/, '');
  if (name === 'homepage') return credit_builder;
  if (name === 'credit-cards') return full;
  return (
    name.endsWith('-calculator') ||
    subPages.some((page) => (page.endsWith('/') ? name.startsWith(page) : name === page))
  );
}
