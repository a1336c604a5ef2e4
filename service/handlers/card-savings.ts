/*
 * Answers with a savings alert as JSON text, or suggests card names that contain the typed text.
 */
import { savingsAlert } from '../credit/savings.ts';
import { on } from '../calls/registry.ts';
import { cardSeeds } from '../seed/cards.ts';

on('get_inside_alert', 'viewer', ({ member, data: { Request } }) => {
  const content = savingsAlert(member, Request.AlertUUID);
  return content ? { appMessage: { body: JSON.stringify(content) } } : {};
});

const most = 6;

on('GET /home/get-card', 'visitor', ({ data: { key } }) => {
  const text = key.trim().toLowerCase();
  const names = cardSeeds.map(({ name }) => name).filter((name) => name.toLowerCase().includes(text));
  // Each name would match a blank search, so that one gets no suggestions.
  return { items: text ? names.slice(0, most) : [] };
});
