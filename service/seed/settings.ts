import type { NotificationSettings, PrivateInfo } from '../../contract/settings.ts';
import type { AccountSeed } from './people.ts';

export interface SettingsSeed {
  /** The number itself stands in the account. */
  notifications: Omit<NotificationSettings, 'phoneNumber'>;
  /** The names too. */
  privateInfo: Omit<PrivateInfo, 'firstname' | 'lastname'>;
  snapshot: boolean;
  /** One after the other, since the last right one. */
  wrongPasswords: number;
  optOut: boolean;
  /** In the programme for who brings others; null: not invited to it. */
  referral: { acceptedTerms: boolean; payoutEmailId: string } | null;
}

export const seedSettings = ({ email }: AccountSeed): SettingsSeed => ({
  notifications: {
    twoFactorAuthentication: email.startsWith('twostep'),
    enhancedSecurity: false,
    creditAlerts: false,
    savingsAlerts: true,
    newFollower: true,
    creditScoreUpdateFreq: 'MONTHLY',
  },
  privateInfo: {
    maritalStatus: '',
    occupation: '',
    education: '',
    income: null,
    familySize: 1,
    totalDrivers: 0,
    ageOfFirstLicense: 0,
    heightFeet: '',
    heightInches: '',
    weight: 0,
    tobaccoUsage: '',
    incidents: [],
    losses: [],
    selectedLandingPage: 'Main',
    bottomNavigation: 'default',
  },
  snapshot: false,
  wrongPasswords: 0,
  optOut: false,
  referral: email.startsWith('member') ? { acceptedTerms: false, payoutEmailId: '12' } : null,
});
