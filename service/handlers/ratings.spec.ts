import { expect, test } from '@playwright/test';
import { reset } from '../sample/reset.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

const bank = '5301';

test('a comment answers what a review says, and ends with it', () => {
  reset();
  const maya = askAs(memberNamed('member'));
  const ana = askAs(memberNamed('sharer'));
  const review = (txt: string) => maya('Reviews.Submit', { pid: bank, txt, rtg: 2, suggest: false });
  review('They have lost my papers twice.');
  const newest = () => ana('Reviews.GetForPage', { pid: bank, p: 1, sort_by: 'Newest' }).reviews[0];
  const rid = newest()?.id ?? '';
  ana('Reviews.SubmitReply', { rid, txt: 'Mine as well.' });
  review('');
  expect(ana('Reviews.SubmitReply', { rid, txt: 'Are you sure?' }).message).toBe('This review no longer exists.');
  review('Everything has been fine since.');
  expect(newest()).toMatchObject({ id: rid, comments: [] });
});

test('nobody rates their own profile', () => {
  reset();
  const firm = memberNamed('firm');
  const { id: pid } = firm.signon;
  const ask = askAs(firm);
  const answers = [ask('Reviews.Submit', { pid, txt: '', rtg: 5, suggest: false }), ask('rate-item', { pid, rtg: 5 })];
  for (const { message } of answers) expect(message).toContain('This is your own profile.');
  expect(firm.ratings).not.toHaveProperty(pid);
});
