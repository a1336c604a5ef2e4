import type { AlertStatus, OfferCard } from '../../contract/programme.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { showMoney } from '../derive.ts';
import type { ReportSeed } from './report.ts';

export interface ProgrammeSeed {
  programme: {
    /** Of the last mail with their tasks: who has it sees them without signing in. */
    mail: { token: string; at: number; ends?: number } | null;
    /** What the member can put towards collections each month, in cents. */
    monthly: number;
    /** What came of each alert, by its id; a postponed one comes back on a day. */
    said: Record<string, { status: AlertStatus; at: number; until?: string }>;
    /** Offers that the member doesn't like, by their ids. */
    disliked: string[];
  };
}

export const seedProgramme = (): ProgrammeSeed => ({
  programme: { mail: null, monthly: 5_000, said: {}, disliked: [] },
});

const facts = (apr: string, intro: string, rewards: string, fee: string): OfferCard['facts'] => [
  { name: 'Regular APR', value: apr },
  { name: 'Balance transfers', value: intro },
  { name: 'Rewards', value: rewards },
  { name: 'Annual fee', value: fee },
];

/** Where partners take applications. */
export const partners = 'https://partners.quillfin.example/apply';

/** Cards that members can apply for, the best match first. */
export const offerCards: OfferCard[] = [
  {
    id: 'c301',
    name: 'Clearwater Zero Card',
    issuer: 'Clearwater Credit Union',
    ApprovalOdds: 'Very good',
    facts: facts('17.9%', '0% for 15 months', 'None', '$0'),
    tracking_url: `${partners}?card=c301`,
    quorlan_data_offer: true,
    quorlanId: 'q88',
  },
  {
    id: 'c302',
    name: 'Juniper Everyday Card',
    issuer: 'Juniper Bank',
    ApprovalOdds: 'Good',
    facts: facts('19.4%', '0% for 12 months', '1.5% cash back', '$0'),
    tracking_url: `${partners}?card=c302`,
  },
  {
    id: 'c303',
    name: 'Fieldstone Travel Card',
    issuer: 'Fieldstone Bank',
    ApprovalOdds: 'Good',
    facts: facts('20.9%', '3.9% for 12 months', '2 miles a dollar', '$95'),
    tracking_url: `${partners}?card=c303`,
  },
];

export const programmeVariants = {
  /** A card that is nearly used up, and one of somebody else's that was paid late. */
  'card-debt': ({ members }: { members: ReportSeed[] }): void => {
    for (const { report } of members) {
      const cards = report.accounts.tradelines.opened['credit-card'];
      const [first, second] = cards ?? [];
      if (!cards || !first || !second) continue;
      Object.assign(second, { currentBalance: 3_150, balance: showMoney(315_000) });
      const foreign: Partial<TradelineRecord> = {
        tradeLineLogicalId: `${first.tradeLineLogicalId}-f`,
        accountName: 'Lakeside Family Card',
        responsibility: 'Authorized User',
        payStatusHistory: `1C2${'C'.repeat(20)}`,
        budgetingId: undefined,
        tradeLineUserData: { tradeLineLogicalId: `${first.tradeLineLogicalId}-f` },
      };
      cards.push({ ...first, ...foreign });
    }
  },
};
