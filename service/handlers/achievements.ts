import { achievements } from '../achievements.ts';
import { on } from '../registry.ts';

on('get-celebratory-events', ({ member }) => achievements(member));
