/*
 * Takes one list through an early post, the same post sent again and two loads, checking the order
 * and the count used for the next request.
 */
import { expect, it } from 'vitest';
import { OwnPosts } from './own-posts';

const posts = (...ids: string[]) => ids.map((id) => ({ id }));

it('no post is skipped or repeated if the member writes one before all are loaded', () => {
  const own = new OwnPosts();
  let list = own.written(posts('1', '2'), { id: 'mine' });
  expect(own.written(list, { id: 'mine' })).toEqual(posts('1', '2', 'mine')); // sent again after a lost answer
  expect(own.reached(list)).toBe(2);
  list = own.joined(list, posts('3', '4'));
  expect(list).toEqual(posts('1', '2', '3', '4', 'mine'));
  // The service now sends 'mine' itself, so it counts from here on: 7, not 6.
  list = own.joined(list, posts('5', 'mine', 'later'));
  expect(list).toEqual(posts('1', '2', '3', '4', '5', 'mine', 'later'));
  expect(own.reached(list)).toBe(7);
});
