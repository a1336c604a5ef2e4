/*
 * Checks which cards entriesOf returns and how large they are, with and without the right to
 * change them. The tests share one record, so none of them may alter it.
 */
import { expect, it } from 'vitest';
import type { DashboardRecord, WidgetInsight, WidgetType, WidgetWidth } from '../../../../contract/dashboard.ts';
import { entriesOf } from './basic-widgets';

const widget = (type: string, width: WidgetWidth): WidgetInsight => ({
  id: type,
  type: type as WidgetType,
  sett: { name: type, width },
});
const record: DashboardRecord = {
  dashboardName: 'user_Main',
  live: true,
  customizationOptions: null,
  widgets: [
    widget('#CREDIT_SCORE', 'LARGE'),
    widget('#SPENDING_TIME', 'LARGE'),
    widget('#ACCOUNT_BALANCES', 'NORMAL'),
    widget('#NOT_BUILT_YET', 'NORMAL'),
  ],
};
const seen = (can_change: boolean, basic?: WidgetType[]) =>
  entriesOf(record, { can_change, basic }).map(({ id, large, insight }) => [id, large, insight.sett.width]);

it('shows every known card with the member’s settings', () =>
  expect(seen(true)).toEqual([
    ['#CREDIT_SCORE', true, 'LARGE'],
    ['#SPENDING_TIME', true, 'LARGE'],
    ['#ACCOUNT_BALANCES', false, 'NORMAL'],
  ]));

it('shows basic cards in their own size on the free plan, without changing the record', () => {
  // The stored width doesn't decide here: #CREDIT_SCORE is stored as LARGE but isn't shown large.
  // Its settings still say LARGE, because entriesOf only replaces the width of cards that it shows
  // large.
  expect(seen(false)).toEqual([
    ['#CREDIT_SCORE', false, 'LARGE'],
    ['#ACCOUNT_BALANCES', true, 'LARGE'],
  ]);
  expect(seen(false, ['#SPENDING_TIME'])).toHaveLength(3);
  // If entriesOf wrote to the record instead of a copy, the third width would be LARGE.
  expect(record.widgets.map(({ sett }) => sett.width)).toEqual(['LARGE', 'LARGE', 'NORMAL', 'NORMAL']);
});
