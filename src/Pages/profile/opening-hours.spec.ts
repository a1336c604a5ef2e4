/*
 * Checks hoursText with fixed time zones, so the results don't depend on the machine's clock.
 */
import { expect, it } from 'vitest';
import { hoursText } from './opening-hours';

// In the second row, 840 minutes - 240 - 60 for summer gives 540, which is 9am.
it.each([
  ['02:00 PM', '10:00 PM', -300, false, '9am – 5pm'],
  ['02:00 PM', '10:00 PM', -240, true, '9am – 5pm'],
  ['02:00 PM', '10:00 PM', -420, true, '6am – 2pm'],
  ['02:00 PM', '10:00 PM', -420, false, '7am – 3pm'],
  ['12:30 AM', '05:05 PM', -300, false, '7:30pm – 12:05pm'],
  ['12:00 AM', '12:00 PM', 0, false, '12am – 12pm'],
  ['02:00 PM', '', -300, false, 'Closed'],
])('%s to %s at UTC%+d min, summer %s: %s', (start_time_utc, end_time_utc, offset, daylight, text) =>
  expect(hoursText({ days: '', start_time_utc, end_time_utc }, { offset, daylight })).toBe(text),
);
