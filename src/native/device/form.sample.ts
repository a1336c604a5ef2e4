import { isOnPhone } from '../../shared/util/platform';
import { browser } from './browser';
import { plugins } from './plugins';

/** Chosen once: a browser has to do what a phone does. */
export const form = isOnPhone() ? plugins : browser;
