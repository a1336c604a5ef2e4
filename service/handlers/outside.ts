import { captchaToken } from '../core/captcha.ts';
import { on } from '../calls/registry.ts';

on('GET /captcha-token', 'visitor', () => ({ token: captchaToken() }));

// Error reports aren't stored. They can be read at /__sample/calls, which lists every call.
on('POST /reports', 'visitor', () => undefined);
