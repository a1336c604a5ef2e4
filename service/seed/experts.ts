import type { ExpertRecord } from '../../contract/about.ts';

/** The people who write for us. */
export const experts: ExpertRecord[] = [
  {
    name: 'Delia Marchetti',
    profile_url: '/profile/delia-marchetti-5401i',
    title: 'Car Insurance Writer',
    bio: 'Delia has written about cars, and what they cost after they are paid, for twelve years.',
  },
  {
    name: 'Samir Holt',
    profile_url: '/profile/samir-holt-5402i',
    title: 'Credit &amp; Debt Editor',
    bio: 'Samir read his first credit report at nineteen, and found two mistakes in it.',
  },
  {
    name: 'Ingrid Palomares',
    profile_url: '/profile/ingrid-palomares-5403i',
    title: 'Home Loans Writer',
    bio: 'Ingrid spent nine years on the other side of the desk, approving mortgages.',
  },
  {
    name: 'Wesley Okonjo',
    profile_url: '/profile/wesley-okonjo-5404i',
    title: 'Senior Researcher',
    bio: 'Wesley tries every budget that he recommends, for at least three months.',
  },
];
