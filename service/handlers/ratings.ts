import { dayFromNow } from '../clock.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';

on('get-my-rating', ({ self, data }) => ({
  rtg: self.ratings[data.pid] ?? null,
  ...self.reviews[data.pid],
}));

on('rate-item', ({ self, data: { pid, rtg } }) => {
  if (!pid || ![1, 2, 3, 4, 5].includes(rtg)) refuse('Please choose one to five stars.');
  self.ratings[pid] = rtg;
  self.reviews[pid] = { ...self.reviews[pid], date: dayFromNow(0) };
  return {};
});
