/*
 * Asks for the yearly income and two yes-or-no facts about the member. The checkboxes pass their
 * changes through FieldInput, while the income is bound as a form field. Building the request also
 * stores the two facts in AppData for later questions, so that step does more than return values.
 */
import { Component } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { parseDollars } from '../../shared/util/money';

@Component({
  selector: 'income-page',
  imports: [JoinScreen, pageParts],
  template: `
    <join-screen [page]="this" heading="What do you earn in a year?" sub="Before taxes, from all sources.">
      <qf-text-field label="Yearly income" placeholder="$50,000" inputmode="numeric" [formField]="fields.income" />
      <div>
        <ng-checkbox
          label="I'm in college"
          [checked]="input().college"
          (checkedChange)="FieldInput({ target: { value: $event } }, 'college')"
        />
        <ng-checkbox
          label="I have a checking account"
          [checked]="input().checkings"
          (checkedChange)="FieldInput({ target: { value: $event } }, 'checkings')"
        />
      </div>
    </join-screen>
  `,
})
export class IncomePage extends JoinPageWithSession<
  'join-income',
  { income: string; college: boolean; checkings: boolean }
> {
  protected override action = 'join-income' as const;

  constructor() {
    super({ income: '', college: false, checkings: false });
  }

  protected override _ValidateInputs(): void {
    // Only null counts as an error, so an income that parses to 0 is accepted.
    if (parseDollars(this.input().income) === null)
      this._SetError('income', 'Please enter your yearly income in dollars, such as 50,000');
  }

  protected override _GetParams() {
    // With an income of 50,000, college ticked and checking account unticked, the stored group
    // gets only college: true. The request still says checkings: false, so the two deliberately
    // differ.
    const { income, college, checkings } = this.input();
    // The last questions depend on these two answers. An empty box isn't a "no", so that question is asked.
    AppData.group('join:/addtld', { college, ...(checkings && { checkings }) });
    // Validation refuses an income that gives null; the fallback keeps the type a plain number.
    return { income: parseDollars(income) ?? 0, college, checkings };
  }
}

export const RoutePageModule = joiningScreen(IncomePage, 'income');
