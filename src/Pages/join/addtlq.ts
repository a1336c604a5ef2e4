import { Component, signal } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { yesOrNo } from '../../shared/forms/toggles/radio-group';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

/** For members who have too little credit history for a report. */
@Component({
  selector: 'addtlq-page',
  imports: [JoinScreen, pageParts],
  template: `
    @if (answered()) {
      <join-screen [page]="this" [heading]="heading" button="">
        <p>
          It appears that you do not have enough credit history to generate a credit report from TransUnion. To begin or
          expedite credit-building efforts, we recommend
          <a class="qf-link plain" routerLink="/credit-cards/secured">applying for a secured credit card.</a>
        </p>
        @if (input().p6m || input().p7y) {
          <p>
            You have used credit, so please make sure that we looked for the right person:
            <a class="qf-link plain" routerLink="/join/ssn">enter your Social Security number again.</a>
          </p>
        }
        <button class="qf-button" type="button" (click)="Continue()">Continue</button>
      </join-screen>
    } @else {
      <join-screen
        [page]="this"
        [heading]="heading"
        sub="TransUnion found little about you. Your answers will help us see why."
      >
        <radio-group
          question="Have you used a credit card or a loan in the last 6 months?"
          [answers]="yesOrNo"
          [value]="input().p6m"
          [problem]="fields.p6m().errors()[0]?.message"
          (valueChange)="FieldInput({ target: { value: $event } }, 'p6m')"
        />
        @if (input().p6m === false) {
          <radio-group
            question="Have you had one in the last 7 years?"
            [answers]="yesOrNo"
            [value]="input().p7y"
            [problem]="fields.p7y().errors()[0]?.message"
            (valueChange)="FieldInput({ target: { value: $event } }, 'p7y')"
          />
        }
      </join-screen>
    }
  `,
})
export class AddtlqPage extends JoinPageWithSession<never, { p6m: boolean | null; p7y: boolean | null }> {
  protected readonly yesOrNo = yesOrNo;
  protected readonly heading = 'More Info Needed!';
  protected readonly answered = signal(false);

  constructor() {
    super({ p6m: null, p7y: null });
  }

  protected override _ValidateInputs(): void {
    const { p6m, p7y } = this.input();
    if (p6m === null && p7y !== true) this._SetError('p6m', 'Please select one.');
    if (p6m === false && p7y === null) this._SetError('p7y', 'Please select one.');
  }

  /** Nothing is sent: the answers only decide what the screen recommends. */
  override Submit(): Promise<void> {
    this.answered.set(this._AllowSubmit());
    return Promise.resolve();
  }

  /** Goes back to the questions first. */
  override Back(): void {
    if (this.answered()) this.answered.set(false);
    else super.Back();
  }

  /** Members can go on without a credit report. */
  protected Continue(): void {
    void this._NextScreen('income');
  }
}

export const RoutePageModule = joiningScreen(AddtlqPage, 'income');
