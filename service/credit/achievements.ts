import type { Achievements, CelebratoryEvent } from '../../contract/achievements.ts';
import { monthsBetween, shiftMonths } from '../../contract/days.ts';
import { beganOn, dayFromNow } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { usedLimits } from '../figures/credit.ts';
import { memberSince } from '../people/members.ts';

/** Members reach an achievement the first time they use less than this percentage of their cards' limits. */
const thresholds = [90, 75, 50, 30, 10];
/** Members reach an achievement after checking in for this many months. */
const milestones = [3, 6, 9, ...Array.from({ length: 19 }, (_, i) => 12 + i * 6)];
/** For this many days, an achievement is new. */
const newFor = 30;

const below = (limit: number, date: string, details: string): CelebratoryEvent => ({
  celebratoryEventCode: `UTILIZATION_RATE_BELOW_${limit}`,
  displayName: `Credit Use Below ${limit}%`,
  date,
  details,
});

/** The thresholds that any credit report so far was below, on the day of the first such report. */
function lowUse(member: Member): CelebratoryEvent[] {
  const reports = member.scores.map(({ day }) => ({ day, used: usedLimits(member, day) })).reverse();
  return thresholds.flatMap((limit) => {
    const first = reports.find(({ used }) => used !== null && used < limit);
    return first ? below(limit, first.day, `You used less than ${limit}% of your cards’ limits.`) : [];
  });
}

/** The member has opened the app today. A month without that ends the row of months. */
export function noteCheckIn({ checkIns }: Member): void {
  const today = dayFromNow(0);
  const latest = checkIns.at(-1);
  if (latest && monthsBetween(latest.until, today) <= 1) latest.until = today;
  else checkIns.push({ from: today, until: today });
}

/** Each milestone, on the day on which the member first reached it. */
function loyalty(member: Member): CelebratoryEvent[] {
  const joined = memberSince(member);
  return milestones.flatMap((count) => {
    const [date] = member.checkIns.flatMap(({ from, until }) => {
      const reached = shiftMonths(from > joined ? from : joined, count);
      return reached <= until ? reached : [];
    });
    if (!date) return [];
    return {
      celebratoryEventCode: `LOGINS_${count}_MONTHS`,
      displayName: `${count} Months of Checking In`,
      date,
      details: `You looked after your money here in ${count} months in a row.`,
    };
  });
}

export function achievements(member: Member): Achievements {
  const { firstName: legalFirstName, signon } = member;
  if (!signon.full) return { legalFirstName, events: { newEvents: [], nextEvents: [], oldEvents: [] } };
  const low = lowUse(member);
  // What the first report says about a new member is nothing that they have achieved here.
  const joined = memberSince(member);
  const earned = joined < beganOn() ? low : low.filter(({ date }) => date > joined);
  const reached = [...earned, ...loyalty(member)].sort((a, b) => b.date.localeCompare(a.date));
  const used = usedLimits(member);
  // A limit that the member is below already is reached with the next report.
  const next = used === null ? undefined : thresholds.slice(low.length).find((limit) => used >= limit);
  const isNew = ({ date }: CelebratoryEvent): boolean => date > dayFromNow(-newFor);
  return {
    legalFirstName,
    events: {
      newEvents: reached.filter(isNew),
      nextEvents: next ? [below(next, '', `You use ${Math.round(used ?? 0)}% of your cards’ limits now.`)] : [],
      oldEvents: reached.filter((event) => !isNew(event)),
    },
  };
}
