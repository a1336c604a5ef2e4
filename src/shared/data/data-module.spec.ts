/*
 * Pins down how DataModule shares, holds, renews and drops answers. Most tests use requests that
 * they answer by hand, or a fake clock, so they decide exactly what happens while an answer is
 * still on its way. What is held outlives a single test, so it is cleared before each one.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { events } from '../core/events';
import { dataChanged } from '../core/revision';
import { DataModule } from './data-module';

beforeEach(() => events.emit('$page:dataclear'));

/** Requests that the test answers itself, in the order in which they were made. */
function asking() {
  // Holds the resolvers by order of request, so a test can answer a later request before an
  // earlier one.
  const answers: ((value: object) => void)[] = [];
  const ask = vi.fn(() => new Promise<object>((resolve) => answers.push(resolve)));
  return { ask, answers };
}

it('shares one request, and holds its answer until it is removed', async () => {
  const { ask, answers } = asking();
  const both = [DataModule.ResponseAsk('goals', ask), DataModule.ResponseAsk('goals', ask)];
  // Nothing is awaited before this, so ResponseAsk has to call ask at once. Otherwise there would
  // be no resolver yet, and the wait below would never end.
  answers[0]?.({ id: 1 });
  expect(await Promise.all(both)).toEqual([{ id: 1 }, { id: 1 }]);
  expect(await DataModule.ResponseGet('goals')).toEqual({ id: 1 });
  expect(ask).toHaveBeenCalledOnce();
  DataModule.Remove('response:/goals');
  // ResponseGet only reads what is held. It rejects when there is nothing and doesn't ask by
  // itself.
  await expect(DataModule.ResponseGet('goals')).rejects.toThrow();
});

it.each([
  ['something has changed', dataChanged],
  ['it was removed', () => DataModule.Remove('response:/goals')],
])('asks again when %s while the answer was on its way', async (_, happens) => {
  const { ask, answers } = asking();
  const slow = DataModule.ResponseAsk('goals', ask);
  happens();
  const wanted = DataModule.ResponseAsk('goals', ask);
  answers[1]?.({ id: 'new' });
  expect(await wanted).toEqual({ id: 'new' });
  // The outdated answer arrives last. It must not replace the newer one, and even the caller who
  // has waited since before the change gets the newer one.
  answers[0]?.({ id: 'old' });
  expect(await slow).toEqual({ id: 'new' });
  expect(await DataModule.ResponseGet('goals')).toEqual({ id: 'new' });
});

it('after a change, brings up to date what was read lately, but not what is worked out from it', async () => {
  vi.useFakeTimers();
  const asked: string[] = [];
  // The count is the length of the list after the push, so each request gives a different answer.
  const read = (name: string, source?: string) =>
    DataModule.ResponseAsk(name, async () => ({ count: asked.push(name) }), source);
  // Read three minutes before the change, which is too long ago to be renewed.
  await read('rules');
  await vi.advanceTimersByTimeAsync(3 * 60_000);
  await read('goals');
  // Names "goals" as its source, so it is dropped with the rest but isn't asked for again.
  await read('plan', 'goals');
  dataChanged();
  dataChanged();
  // Everything is dropped at once, while the renewal comes later. Two changes in a row lead to a
  // single new request for the goals.
  expect(DataModule.GetCache()).toEqual({});
  await vi.advanceTimersByTimeAsync(1_000);
  expect(asked).toEqual(['rules', 'goals', 'plan', 'goals']);
  expect(Object.keys(DataModule.GetCache())).toEqual(['response:/goals']);
  vi.useRealTimers();
});

it('never holds a refusal', async () => {
  const ask = vi.fn().mockResolvedValueOnce({ error: true, message: 'Not now' }).mockResolvedValue({ id: 1 });
  // The refusal rejects with its message and isn't stored, so the second call asks again and gets
  // the real record.
  await expect(DataModule.ResponseAsk('goals', ask)).rejects.toThrow('Not now');
  expect(await DataModule.ResponseAsk('goals', ask)).toEqual({ id: 1 });
});

it('removes a group, and tells which entries went', () => {
  const told: string[] = [];
  DataModule.On('remove', (key) => told.push(key));
  for (const name of ['events', 'events-by:/identity', 'events-by:/all']) DataModule.ResponseSet(name, {});
  // The star stands for whatever follows the prefix. "events" stays, because its key lacks the
  // "-by:/" part.
  DataModule.Remove('response:/events-by:/*');
  expect(told).toEqual(['response:/events-by:/identity', 'response:/events-by:/all']);
  expect(Object.keys(DataModule.GetCache())).toEqual(['response:/events']);
});
