import { expect, test } from '@playwright/test';
import { accountsOf } from '../figures/account.ts';
import { setClock } from '../core/clock.ts';
import { reset } from '../sample/reset.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test('once an investment account isn’t synced, the member keeps its holdings', () => {
  setClock('2026-12-25T12:00:00');
  reset();
  const member = memberNamed('member');
  const ask = askAs(member);
  const id = accountsOf(member).find(({ accountName }) => accountName === 'Tidewater Brokerage')?.budgetingId ?? '';
  const remove = () =>
    ask('DELETE investments/holdings/:accountId/:symbol', undefined, { accountId: id, symbol: 'HRBL' });
  expect(remove().message).toContain('Your bank keeps');
  ask('POST budgeting/accounts/:id/unsync', undefined, { id });
  expect(remove().error).toBeUndefined();
  ask('POST investments/holdings/:accountId/cash', { amount: 2_000 }, { accountId: id });
  const kept = member.money.holdings.flatMap(({ accountId, symbol, marketValueSource: source }) =>
    accountId === id ? `${symbol} ${source}` : [],
  );
  expect(kept.sort()).toEqual(['BCNR Polygon', 'QTMK Polygon', 'USD Manual']);
});
