import type { PriceText } from '../../../../../shared/plans/price-texts';

export interface FeatureCard {
  title: string;
  description: string;
  price?: PriceText;
  /** The name of the card in the pixels. */
  utm_source: string;
  to: string;
  button: 'Learn More' | 'Start Free Trial';
}

interface Offer {
  basic: boolean;
  /** The member is in the referral programme. */
  refers: boolean;
  line: PriceText | null;
  trial: boolean;
}

/** Features that this member may not know yet. */
export const featureCards = ({ basic, refers, line, trial }: Offer): FeatureCard[] => [
  ...(refers
    ? [
        {
          title: 'Earn $20 for each referral',
          description: 'Get your friends to sign up for Quillfin Premium and earn $20 for each qualifying referral.',
          utm_source: 'quillfin-new-features-affiliate',
          to: 'settings/invite',
          button: 'Learn More' as const,
        },
      ]
    : []),
  ...(basic
    ? [
        {
          title: 'SPENDING TRACKER',
          description:
            'Track all your transactions and accounts in one convenient place. Effortlessly sync your bank accounts, credit cards, loans, investments, and more.',
          utm_source: 'quillfin-new-features-spending-tracker',
          to: 'home/transactions',
          button: 'Learn More' as const,
        },
      ]
    : []),
  ...(line || !basic
    ? [
        {
          title: 'Identity protection',
          description: `${basic ? 'Premium' : 'Your plan'} watches your credit and your personal data around the clock.`,
          utm_source: 'news-identity-protection',
          // Members with Premium have it already.
          ...(line && basic ? { price: line, to: 'upgrade' } : { to: 'identity-protection' }),
          button: basic && trial ? ('Start Free Trial' as const) : ('Learn More' as const),
        },
      ]
    : []),
];
