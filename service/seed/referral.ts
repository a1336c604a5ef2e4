import { shiftDays, shiftMonths } from '../../contract/days.ts';
import { beganOn } from '../core/clock.ts';

/** Somebody who joined with the member's link. */
export interface Friend {
  name: string;
  joined: string;
  /** The member earns something for them. */
  qualifies: boolean;
}

export interface Payout {
  day: string;
  /** The address of the PayPal account at that time. */
  email: string;
  dollars: number;
}

/** The member's part in the referral programme. Both lists begin with the newest. */
export interface StoredReferral {
  acceptedTerms: boolean;
  friends: Friend[];
  payouts: Payout[];
  /** The day of the next payout. */
  paysOn: string;
}

export const dollarsPerFriend = 20;

const names = ['Noor', 'Ben', 'Chloe', 'Dev', 'Elif', 'Finn', 'Grace', 'Hugo', 'Iris', 'Jonas', 'Kaya'];
const surnames = ['Hale', 'Ortiz'];

/** Friends have joined every nine days, and what they earned was paid out each month. */
export function seedReferral(email: string): StoredReferral {
  const today = beganOn();
  const paysOn = shiftDays(today, 9);
  const friends = Array.from({ length: 17 }, (_, i) => ({
    name: `${names[i % names.length]} ${surnames[Math.floor(i / names.length)]}`,
    joined: shiftDays(today, -3 - i * 9),
    qualifies: i % 5 !== 2,
  }));
  const payouts = [1, 2, 3, 4, 5].map((months) => {
    const [from, day] = [shiftMonths(paysOn, -months - 1), shiftMonths(paysOn, -months)];
    const paid = friends.filter(({ joined, qualifies }) => qualifies && joined >= from && joined < day);
    return { day, email, dollars: paid.length * dollarsPerFriend };
  });
  return { acceptedTerms: false, friends, payouts, paysOn };
}
