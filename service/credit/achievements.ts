import type { Achievements, CelebratoryEvent } from '../../contract/achievements.ts';
import { dayFromNow, monthFromNow } from '../core/clock.ts';
import { usedLimits } from '../figures/credit.ts';
import { memberSince } from '../people/members.ts';
import type { Member } from '../core/state.ts';

/** Members reach an achievement each time they use less than this percentage of their cards' limits. */
const thresholds = [90, 75, 50, 30, 10];

const months = (count: number, date: string): CelebratoryEvent => ({
  celebratoryEventCode: `LOGINS_${count}_MONTHS`,
  displayName: `${count} Months of Checking In`,
  date,
  details: `You looked after your money here in ${count} months in a row.`,
});

export function achievements(member: Member): Achievements {
  const { firstName: legalFirstName, signon } = member;
  if (!signon.full) return { legalFirstName, events: { newEvents: [], nextEvents: [], oldEvents: [] } };
  const used = usedLimits(member);
  const below = (limit: number, date: string, details: string): CelebratoryEvent => ({
    celebratoryEventCode: `UTILIZATION_RATE_BELOW_${limit}`,
    displayName: `Credit Use Below ${limit}%`,
    date,
    details,
  });
  const since = memberSince(member);
  const reached = thresholds.filter((limit) => used !== null && used < limit);
  const next = thresholds.find((limit) => used !== null && used >= limit);
  return {
    legalFirstName,
    events: {
      newEvents: [months(6, dayFromNow(-9))].filter(({ date }) => date >= since),
      nextEvents: next ? [below(next, '', `You use ${Math.round(used ?? 0)}% of your cards’ limits now.`)] : [],
      oldEvents: [
        ...reached.map((limit, i) =>
          below(limit, monthFromNow(i - 11), `You use less than ${limit}% of your cards’ limits.`),
        ),
        months(3, dayFromNow(-100)),
      ]
        .filter(({ date }) => date >= since)
        .sort((a, b) => b.date.localeCompare(a.date)),
    },
  };
}
