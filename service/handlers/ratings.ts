import { refuse } from '../errors.ts';
import { on } from '../registry.ts';

on('get-my-rating', ({ self, data }) => ({ rtg: self.ratings[data.pid] ?? null }));

on('rate-item', ({ self, data: { pid, rtg } }) => {
  if (!pid || ![1, 2, 3, 4, 5].includes(rtg)) refuse('Please choose one to five stars.');
  self.ratings[pid] = rtg;
  return {};
});
