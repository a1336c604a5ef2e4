/*
 * Answers the call for celebratory events with the member's achievements.
 */
import { achievements } from '../credit/achievements.ts';
import { on } from '../calls/registry.ts';

on('get-celebratory-events', 'viewer', ({ member }) => achievements(member));
