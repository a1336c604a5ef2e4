import { expect, test } from '@playwright/test';
import { payOff } from './payoff.ts';

test('every debt ends within thirty years, also at the rate of somebody who has typed 64 instead of 6.4', () => {
  for (const rate of [0, 6.4, 29.9, 40, 64, 99.9, 100])
    for (const cents of [1, 9_999, 1_142_000, 13_190_045]) {
      const { last, months } = payOff([{ id: 'loan', cents, rate, minimum: 0 }]);
      expect(last, `${cents} at ${rate}%`).toBeLessThanOrEqual(360);
      expect(months.get('loan')).toBe(last);
    }
});
