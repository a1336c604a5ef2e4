import { Validators } from '../util/validators';

/** Blanks around an address are allowed, because they are removed before it is sent. */
export const emailForm = new RegExp(`^\\s*${Validators.email.source.slice(1, -1)}\\s*$`, 'i');

export const emailTexts = { missing: 'Enter your email', wrong: 'Enter an email such as name@example.com' };
