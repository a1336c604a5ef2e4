/*
 * Asks for the monthly payment and spending on one particular card. The guard fetches the joining
 * details first and hands their card to the page, which reads it through data() for the heading
 * and the reminder. Both amounts are parsed once to validate them and again to build the request.
 */
import { Component, computed } from '@angular/core';
import type { JoinDetails } from '../../../contract/joining.ts';
import { API } from '../../shared/api/api';
import { pageParts } from '../../shared/forms/page-parts';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { isFullUser } from '../../shared/session/user-session';
import { formatDay } from '../../shared/util/dates';
import { cents, formatTotal, parseDollars } from '../../shared/util/money';
import { acceptedStep, JoinPageWithSession } from './join-page';
import { JoinScreen } from './join-screen';

type Card = NonNullable<JoinDetails['card']>;

class CardGuard extends RouteGuard<Card> {
  async onEnter(): Promise<Card> {
    // The page and its guard rely on redirectTo not returning: the request below is meant for
    // people who aren't full users yet.
    if (isFullUser()) redirectTo('/');
    const { card } = acceptedStep(await API.fetch({ data: { action: 'get-join-details' }, retry: 1 }));
    // Without a card there is nothing to ask about, so the member goes to another screen. This
    // also lets the page treat its data as never null.
    return card ?? redirectTo('/join/addtld');
  }
}

/** Asks how the member uses a card, because the credit report doesn't say. */
@Component({
  selector: 'ccu-page',
  imports: [JoinScreen, pageParts],
  template: `
    <join-screen [page]="this" [heading]="'How do you use your ' + data().name + '?'" [sub]="reminder()">
      <qf-text-field
        label="Monthly payment on this card"
        placeholder="$0"
        inputmode="numeric"
        [formField]="fields.monthlyp"
      />
      <qf-text-field
        label="Monthly spending on this card"
        placeholder="$0"
        inputmode="numeric"
        [formField]="fields.monthlys"
      />
    </join-screen>
  `,
})
export class CcuPage extends JoinPageWithSession<'join-ccu', { monthlyp: string; monthlys: string }, Card> {
  protected override action = 'join-ccu' as const;
  protected readonly reminder = computed(() => {
    // eslint-disable-next-line no-restricted-properties -- a card that the bureau asks about, not an account
    const { dateOpened, creditLimit, currentBalance } = this.data();
    const opened = `As a reminder, this card was opened on ${formatDay(dateOpened, '')}`;
    // A limit of 0 counts as missing, just like null, so the sentence then names the last reported
    // balance instead.
    return creditLimit
      ? `${opened} and has a credit limit of ${formatTotal(cents(creditLimit))}.`
      : `${opened} and has a last reported balance of around ${formatTotal(cents(currentBalance))}.`;
  });

  constructor() {
    super({ monthlyp: '', monthlys: '' });
  }

  protected override _ValidateInputs(): void {
    // Only null is an error, so an amount that parses to 0 is a valid answer. Both fields are
    // checked in one pass, and each gets its own message.
    for (const name of ['monthlyp', 'monthlys'] as const)
      if (parseDollars(this.input()[name]) === null) this._SetError(name, 'Please enter an amount in dollars');
  }

  protected override _GetParams() {
    const { monthlyp, monthlys } = this.input();
    // The fallback must be ?? or similar, and it only replaces null, so the request holds two
    // numbers.
    return { monthlyp: parseDollars(monthlyp) ?? 0, monthlys: parseDollars(monthlys) ?? 0 };
  }
}

export const RoutePageModule = pageRoutes(CcuPage, CardGuard);
