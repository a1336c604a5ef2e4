import { captchaToken } from '../core/captcha.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /captcha-token', () => ({ token: captchaToken() }), visitor);

// Error reports aren't stored. They can be read at /__sample/calls, which lists every call.
on('POST /reports', () => ({}), visitor);
