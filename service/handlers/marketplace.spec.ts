/*
 * Runs the registered calls as a member and checks that an answer given in one place shows up in
 * others: in card offers, insurance offers and the profile. Each test starts its own member on a
 * fixed date, and its steps build on each other, so their order matters.
 */
import { expect, test } from '@playwright/test';
import { insuranceFor } from '../offers/insurance.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { askAs } from './ask-as.ts';
import './index.ts';

test('the offers of a lender that the member has refused come back after some months', () => {
  const member = start('2026-12-24');
  const maya = askAs(member);
  // A function, so that each check asks again after the change.
  const offered = () => maya('get_cards_needs').groups.flatMap(({ cards }) => cards.map(({ issuer }) => issuer));
  expect(offered()).toContain('Cedar Savings');
  maya('dismiss-card-offer', { cardId: '323', lender: true });
  expect(offered()).not.toContain('Cedar Savings');
  // The refusal lasts 90 days, from 24 December to 24 March, so a month later it has run out.
  goTo(member, '2027-04-24');
  expect(offered()).toContain('Cedar Savings');
});

test('what members say about their home and car counts everywhere, until it changes', () => {
  const member = start('2026-12-24');
  const maya = askAs(member);
  const offered = () => insuranceFor(member).type;
  maya('POST offers/no-insurance', { type: 'car' });
  // With the car ruled out, home insurance is next; without a home of their own, the member is
  // offered renter insurance.
  expect(offered()).toBe('home');
  maya('POST offers/no-insurance', { type: 'home' });
  expect([offered(), maya('get-profile').ownHome]).toEqual(['renter', false]);
  const asset = { requestId: '', value: 9_000, loans: [] };
  maya('POST budgeting/assets', { ...asset, kind: 'property', name: 'Cabin', primaryHome: true });
  expect([offered(), maya('get-profile').ownHome]).toEqual(['home', true]);
  maya('POST budgeting/assets', { ...asset, kind: 'vehicle', name: 'Van' });
  expect(offered()).toBe('car');
});

test('whoever answers a suggestion about rent with “I own my home” owns it everywhere, until they undo that', () => {
  const maya = askAs(start('2026-12-24', ['renter']));
  const { creditImprovementAlerts: alerts } = maya('get-action-plan-events');
  const { uuid = '', alertSource = '' } = alerts.find((alert) => alert.alertType === 'reportRent6Months') ?? {};
  const about = { alertType: 'reportRent6Months', alertSource };
  const answer = { userAction: 'Feedback', reason: 'I own my home', alertExpired: true } as const;
  maya('user-action-feedback', { Request: { uuid, ...about, ...answer } });
  expect(maya('get-profile').ownHome).toBe(true);
  // Making the alert active again takes the answer back, and `ownHome` with it.
  maya('update_inside_alert', { alertUuid: uuid, ...about, alertStatus: 'ACTIVE' });
  expect(maya('get-profile').ownHome).toBe(false);
});
