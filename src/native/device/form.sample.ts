import { isOnPhone } from '../../shared/util/platform';
import { browser } from './browser';
import { plugins } from './plugins';

/** The sample also runs in a browser, which then has to behave like a phone. */
export const form = isOnPhone() ? plugins : browser;
