/*
 * Checks that the fireworks refuse a missing element, and that their canvas and pending frame are
 * gone both after a full run and after an early stop. The fake clock drives the animation frames,
 * so advancing it plays them without real waiting.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { EventFireWorks } from './fireworks';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('fireworks need an element, run for a while, and remove their canvas', () => {
  expect(() => EventFireWorks(null)).toThrow('No element specified');

  const element = document.createElement('div');
  const { runFireWorks } = EventFireWorks(element);
  runFireWorks();
  // Still within the launch time of 1,500 milliseconds, so the canvas has to be there.
  vi.advanceTimersByTime(1_400);
  expect(element.querySelector('canvas')).not.toBeNull();
  vi.advanceTimersByTime(5_000);
  expect(element.childElementCount).toBe(0);
  // A frame left in the queue would count as a timer here.
  expect(vi.getTimerCount()).toBe(0);
});

it('leaving the page removes the fireworks', () => {
  const element = document.createElement('div');
  const { runFireWorks, destroyFireWorks } = EventFireWorks(element);
  runFireWorks();
  vi.advanceTimersByTime(500);
  destroyFireWorks();
  expect(element.childElementCount).toBe(0);
  expect(vi.getTimerCount()).toBe(0);
});
