import { captchaToken } from '../core/captcha.ts';
import { on } from '../core/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /captcha-token', () => ({ token: captchaToken() }), visitor);

// Every call is noted, so whoever wants to see the reports finds them there.
on('POST /reports', () => ({}), visitor);
