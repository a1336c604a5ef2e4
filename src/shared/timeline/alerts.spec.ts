/*
 * Checks how alert texts become HTML and which answer buttons an event gets.
 */
import { expect, it } from 'vitest';
import type { TimelineEventRecord } from '../../../contract/report.ts';
import { _ResolveUnrActions, mainActionsOf, topActions } from './event-actions';
import { _parseEventContent } from './event-texts';

// Each row has a name, the markup and a part that the result must contain. The id `t(1` has a
// parenthesis, which `encodeURIComponent` leaves as it is, so these rows make sure that it is
// escaped as `%28`. `replace` does this for the row that spells the id plainly. U+2060 is a word
// joiner, which forbids a line break between the minus and the amount.
it.each([
  [
    'a link to the account',
    `<span class="x" hm-tap="OPEN_TRADELINE">Harbor</span>`,
    '<a href="/accounts/t(1">Harbor</a>',
  ],
  ['a closed collection', `<span hm-tap='CLOSED_COLLECTION'>It</span>`, '/credit-report/collection/t%281?closed=true'],
  ['an unknown code', '<span hm-tap="ELSEWHERE">It</span> is', 'It is'],
  ['two phone numbers in a line', '{{2125550142}} or {{12125550143}}', '(212) 555-0142 or (212) 555-0143'],
  ['a minus that stays with its amount', 'is -$4.20', 'is -\u2060$4.20'],
  ['text that can’t be decrypted', 'Paid ENC||nonsense||ENC and `more`', "Paid  and 'more'"],
])('texts: %s', (_, html, text) => expect(_parseEventContent(html, 't(1')).toContain(text.replace('t(1', 't%281')));

// Uses `toBe`, so that leftover tags around the name would fail too.
it('there is no link without an account', () =>
  expect(_parseEventContent('<span hm-tap="OPEN_TRADELINE">Harbor</span>')).toBe('Harbor'));

/**
 * Lets a test give just the fields it needs; the others are undefined at run time.
 */
const event = (more: Partial<TimelineEventRecord>) => more as TimelineEventRecord;

it('only new events ask for an answer', () => {
  const buttons = {
    mainButton1Text: 'Got It',
    mainButton1Action: 'got it',
    mainButton2Text: 'NOT accurate',
    mainButton2Action: 'no',
  };
  const names = (accurate: string) => mainActionsOf(event({ accurate, ...buttons })).map(({ name }) => name);
  // An empty `accurate` marks the event as unanswered and gives both buttons. 'Auto' and 'false'
  // both count as answered, though one is no yes or no.
  expect([names(''), names('Auto'), names('false')]).toEqual([['Got It', 'NOT accurate'], [], []]);
  expect(topActions(mainActionsOf(event({ accurate: '', ...buttons }))).map(({ name }) => name)).toEqual(['Got It']);
});

it('a missing answer does not change the style of the others', () => {
  // The second button has a text but no action, so it must be left out: three texts, two results.
  const answers = {
    finalQuestionButton1Text: 'Fixed',
    finalQuestionButton1Action: 'fixed',
    finalQuestionButton2Text: 'Without an action',
    finalQuestionButton3Text: 'Still on it',
    finalQuestionButton3Action: 'Still Working On It',
  };
  const looks = (resolution: TimelineEventRecord['resolution']) =>
    _ResolveUnrActions(event({ resolution, ...answers })).map(({ style, pressed }) => [style, pressed]);
  // 'WORKING_ON' belongs to the action 'Still Working On It', so that button is pressed and the
  // other turns grey.
  expect(looks('WORKING_ON')).toEqual([
    ['grey-brds', false],
    ['aqua', true],
  ]);
  // This resolution matches neither action, so nothing is pressed and both keep the neutral style.
  expect(looks('NOTACCURATE')).toEqual([
    ['blue-brds', false],
    ['blue-brds', false],
  ]);
});
