import { dayFromNow } from '../core/clock.ts';

/** The holiday budget is offered from October until Christmas. */
export const isHolidaySeason = (today = dayFromNow(0)): boolean =>
  today.slice(5) >= '10-01' && today.slice(5) <= '12-25';
