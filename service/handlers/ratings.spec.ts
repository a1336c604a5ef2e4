/*
 * Checks ratings, reviews, questions and replies by calling the handlers as different members,
 * then looking at the answers, the outbox and the stored ratings. Each test calls start before it
 * looks up a member by name or asks anything, and the calls of one test build on each other, so
 * their order matters.
 */
import { expect, test } from '@playwright/test';
import { start } from '../sample/test-steps.ts';
import { type Member, state } from '../state.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

const bank = '5301';

test('a comment answers what a review says, and ends with it', () => {
  const maya = askAs(start('2026-12-24'));
  const ana = askAs(memberNamed('sharer'));
  const review = (txt: string) => maya('Reviews.Submit', { pid: bank, txt, rtg: 2, suggest: false });
  review('They have lost my papers twice.');
  const newest = () => ana('Reviews.GetForPage', { pid: bank, p: 1, sort_by: 'Newest' }).reviews[0];
  const rid = newest()?.id ?? '';
  ana('Reviews.SubmitReply', { rid, txt: 'Mine as well.' });
  // An empty text reduces the review to its stars, so there is nothing left to reply to.
  review('');
  expect(ana('Reviews.SubmitReply', { rid, txt: 'Are you sure?' }).message).toBe('This review no longer exists.');
  review('Everything has been fine since.');
  // The second text has the same id as the first. Comments found by that id alone would show up
  // again, so the empty list proves that they ended with the first text.
  expect(newest()).toMatchObject({ id: rid, comments: [] });
});

test('members hear of replies to what they wrote, and of mentions, unless they turned that off', () => {
  start('2026-12-24');
  const [maya, ana, leo] = ['member', 'sharer', 'light'].map(memberNamed) as [Member, Member, Member];
  const [first, second, third] = [askAs(maya), askAs(ana), askAs(leo)];
  // Taking the messages out with splice means that each check sees only what was sent since the
  // one before.
  const mailed = () => state.outbox.splice(0).map(({ to, text, link }) => ({ to, text, link }));
  const uri = `/profile/${bank}i`;
  const question = { uri, question: 'Is there parking?', details: '', category: 'Fees' };
  const { question: { id: qid = '' } = {} } = first('Answers.AskQuestion', question);
  const { answer } = second('Answers.SubmitAnswer', { qid, txt: 'Behind the house.' });
  const link = `${uri}?answer_id=${answer.id}`;
  expect(mailed()).toEqual([{ to: maya.email, text: 'Ana L. replied to you: “Behind the house.”', link }]);

  const { review: { id: rid = '' } = {} } = first('Reviews.Submit', {
    pid: bank,
    txt: 'They have lost my papers twice.',
    rtg: 2,
    suggest: false,
  });
  first('set_notification_rpc', { notification_activity_new_reply: false });
  second('Reviews.SubmitReply', { rid, txt: 'Which papers?' });
  expect(mailed()).toEqual([]);
  third('Reviews.SubmitReply', { rid, txt: '@Ana L. The ones for the car.' });
  // For arrays, toMatchObject also compares the length, so this proves that the author of the
  // review, who turned replies off, gets no mail here either.
  expect(mailed()).toMatchObject([{ to: ana.email, text: 'Leo O. mentioned you: “@Ana L. The ones for the car.”' }]);
});

test('two reviews of a member’s company name it, and lead back to its profile', () => {
  start('2026-12-24');
  const { id: pid } = memberNamed('firm').signon;
  const [phone, browser] = [askAs(memberNamed('member')), askAs(memberNamed('member'))];
  // Both submissions claim that no text was saved before. For the second one that is no longer
  // true, which makes it a conflict.
  const review = { pid, rtg: 4, suggest: false, before: '' };
  phone('Reviews.Submit', { ...review, txt: 'They answered all my questions.' });
  browser('Reviews.Submit', { ...review, txt: 'Nobody has called me back.' });
  expect(browser('get-review-conflict', { pid })).toMatchObject({
    pname: 'Wolcott & Daughters',
    base_url: `/profile/${pid}i`,
  });
});

test('nobody rates their own profile', () => {
  start('2026-12-24');
  const firm = memberNamed('firm');
  const { id: pid } = firm.signon;
  const ask = askAs(firm);
  // Five stars are a valid rating, so the refusal can't come from the check of the stars.
  const answers = [ask('Reviews.Submit', { pid, txt: '', rtg: 5, suggest: false }), ask('rate-item', { pid, rtg: 5 })];
  for (const { message } of answers) expect(message).toContain('This is your own profile.');
  expect(firm.ratings).not.toHaveProperty(pid);
});

test('stars for an account in the credit report count on the company’s profile', () => {
  const maya = askAs(start('2026-12-24'));
  const { creditorSubInfoUUID: pid = '' } = maya('get-report').accounts.tradelines.opened['credit-card']?.[0] ?? {};
  // The stars go to the creditor's id from the report, while the total is read from the bank's
  // page.
  const count = () => maya('Reviews.GetForPage', { pid: bank, p: 1, sort_by: 'Newest' }).summary.total;
  const before = count();
  maya('rate-item', { pid, rtg: 2 });
  expect(count()).toBe(before + 1);
});
