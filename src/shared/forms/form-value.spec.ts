/*
 * Checks which value wins when the data and the member both change it, and which edits count as
 * unsaved. The steps within a test build on each other, so their order matters.
 */
import { signal } from '@angular/core';
import { expect, it } from 'vitest';
import { formValue } from './form-value';
import { changedFields } from '../util/diff';

it("is the data's until it is changed, and from then on the member's until it is saved or reset", () => {
  const data = signal('Main');
  const page = formValue(data);
  data.set('Travel');
  expect(page()).toBe('Travel');

  // The update starts from "Travel", which gives "Travel 2". The later "Home" must not replace it.
  page.update((name) => `${name} 2`);
  data.set('Home');
  expect([page(), page.changed()]).toEqual(['Travel 2', true]);

  page.saved();
  expect(page()).toBe('Travel 2');
  data.set('Travel 3');
  expect(page()).toBe('Travel 3');

  page.set('Work');
  page.reset();
  expect([page(), page.changed()]).toEqual(['Travel 3', false]);
});

it('knows what the member has changed, whatever has come from elsewhere since', () => {
  const data = signal({ name: 'Travel', amount: 500, labels: ['sun'] });
  const goal = formValue(data);
  goal.update((record) => ({ ...record, name: 'Norway', labels: ['sun'] }));
  data.set({ name: 'Travel', amount: 900, labels: [] });
  expect(changedFields(goal.before(), goal())).toEqual({ name: 'Norway' });

  // The saved record becomes the new starting point, so "Norway" is no longer a difference.
  goal.saved();
  goal.update((record) => ({ ...record, amount: 700 }));
  expect(changedFields(goal.before(), goal())).toEqual({ amount: 700 });

  // An edit made while saving is still unsaved: `sent` has "Norway", the field has "Oslo", and
  // only the name differs.
  const sent = goal();
  goal.update((record) => ({ ...record, name: 'Oslo' }));
  goal.saved(sent);
  expect(changedFields(goal.before(), goal())).toEqual({ name: 'Oslo' });
});
