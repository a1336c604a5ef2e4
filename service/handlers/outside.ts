import { captchaToken } from '../core/captcha.ts';
import { on } from '../core/registry.ts';

on('GET /captcha-token', () => ({ token: captchaToken() }), { session: false });

// Every call is noted, so whoever wants to see the reports finds them there.
on('POST /reports', () => ({}), { session: false });
