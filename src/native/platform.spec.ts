/*
 * Checks that iPhones from 10 and iPads from 13 become "iosx", except models with a button such as
 * "iPhone10,4". A device that is neither keeps the reported name in lower case.
 */
import { expect, it } from 'vitest';
import { platformName } from './platform';

it.each([
  ['Android', 'Pixel 8', 'android'],
  ['iOS', 'iPhone10,3', 'iosx'],
  ['ios', 'iPhone10,4', 'ios'],
  ['ios', 'iPhone12,8', 'ios'],
  ['ios', 'iPhone13,2', 'iosx'],
  ['ios', 'iPhone9,1', 'ios'],
  ['ios', 'iPad13,1', 'iosx'],
  ['ios', 'iPad8,1', 'ios'],
  ['ios', 'Watch6,1', 'ios'],
])('a phone that says %s, %s is "%s"', (reported, model, name) => expect(platformName(reported, model)).toBe(name));
