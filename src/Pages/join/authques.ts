import { Component, computed, signal } from '@angular/core';
import type { BureauQuestion, QuestionSet } from '../../../contract/joining.ts';
import { API } from '../../shared/api/api';
import { CodeField } from '../../shared/forms/code/code-field';
import { ResendButton } from '../../shared/forms/code/resend-button';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { isFullUser } from '../../shared/session/user-session';
import { maskPhone } from '../../shared/util/phone-number';
import { type Accepted, acceptedStep, JoinPageWithSession } from './join-page';
import { JoinScreen } from './join-screen';

/** The bureau has two special questions. They are recognized by their exact words. */
const ques_passcode_text = 'Please enter the passcode that was sent to you.';
const ques_method_api_text = 'How would you like to receive your passcode?';

class Questions extends RouteGuard<QuestionSet> {
  async onEnter(): Promise<QuestionSet> {
    if (isFullUser()) redirectTo('/');
    const reply = await API.fetch({ data: { action: 'get-auth-questions' }, events: false });
    if (reply.error && reply.message === 'ssn needed') redirectTo('/join/ssn');
    if (reply.error && reply.message === 'no questions') redirectTo('/join');
    return acceptedStep(reply);
  }
}

type Action = 'join-authques';

/** Questions with which the credit bureau verifies the member's identity before it releases a report. */
@Component({
  selector: 'authques-page',
  imports: [CodeField, JoinScreen, pageParts, ResendButton],
  templateUrl: 'authques.html',
  styleUrl: 'authques.scss',
})
export class AuthquesPage extends JoinPageWithSession<Action, { answer: string }, QuestionSet> {
  protected override action = 'join-authques' as const;
  private readonly _questions = signal<BureauQuestion[]>([]);
  private readonly _qidx = signal(0);
  private _key = '';
  private _attempts = 0;

  protected readonly question = computed(() => this._questions()[this._qidx()]);
  protected readonly is_passcode = computed(() => this.question()?.questionText === ques_passcode_text);
  protected readonly is_method = computed(() => this.question()?.questionText === ques_method_api_text);
  /**
   * The service lists letters last among the ways to get a passcode. They take too long, so only the first two ways are
   * offered.
   */
  protected readonly answers = computed(() => {
    const { answers = [] } = this.question() ?? {};
    return answers.slice(0, this.is_method() ? 2 : undefined).map(({ id, answer }) => [id, answer] as const);
  });
  protected readonly user_phone = AppData.group('join:/phone')?.phone;
  protected readonly maskPhone = maskPhone;

  constructor() {
    super({ answer: '' });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.SetupData(this.data().questions, this.data().key);
  }

  SetupData(questions: BureauQuestion[], key?: string): void {
    this._questions.set(questions);
    this._qidx.set(0);
    if (key) this._key = key;
    this._Clear();
    if (this.is_passcode()) this._FocusNext('answer');
  }

  protected override _ValidateInputs(): void {
    const { answer } = this.input();
    if (this.is_passcode()) {
      if (!/^\d{5}$/.test(answer)) this._SetError('answer', 'Please enter the correct passcode.');
    } else if (!answer) this._SetError('answer', 'Please select an answer.');
  }

  override async Submit(): Promise<void> {
    if (!this._AllowSubmit()) return;
    this._Note(this.input().answer);
    if (this._qidx() < this._questions().length - 1) {
      this._qidx.update((qidx) => qidx + 1);
      return this._Clear();
    }
    await this._Send();
  }

  /** Asking for a new passcode works like answering the question. */
  readonly Resend = async (): Promise<boolean> => {
    if (this.submitting()) return false;
    this._Clear();
    this._Note('NEWPIN');
    return this._Send();
  };

  protected override _GetParams() {
    const { apidelay, test, cardUniverse, testError, testStatus } = this._JoinData();
    return {
      questions: this._questions().map((question) => ({ ...question, answers: undefined, questionText: undefined })),
      key: this._key,
      attempts: this._attempts,
      ...(apidelay && { delay: apidelay }),
      ...(test && { test }),
      ...(cardUniverse && { cardUniverse }),
      ...(testError && { testError }),
      ...(testStatus && { testStatus }),
      ...(this.isTest() && { test: true, testTuError: this.getTest(), testVantageScore: this.getTest() }),
      ...(this.deviceId && { did: this.deviceId }),
    };
  }

  protected override _Accept(answer: Accepted<Action>): void {
    const { questions, key, next } = answer;
    if (questions) this.SetupData(questions, key);
    else if (next) super._Accept(answer);
  }

  protected override _Refused(message: string): boolean {
    if (message !== 'invalid passcode' && message !== 'wrong answers') return false;
    this._Clear();
    if (message === 'invalid passcode') this._SetError('answer', 'Please enter the correct passcode.');
    else {
      this._qidx.set(0);
      this._SetValidationErrors([{ message: "These answers don't match your credit report. Please try again." }]);
    }
    this._ShowErrors();
    return true;
  }

  private async _Send(): Promise<boolean> {
    this._attempts += 1;
    const reply = await this._Post();
    if (!reply || this._XhrErrorHandler(reply)) return false;
    this._Accept(reply.data as Accepted<Action>);
    return true;
  }

  /** Stores the answer with the question that is visible. */
  private _Note(answer: string): void {
    const first = this.question()?.answers[0]?.id.replace(/\D/g, '');
    const noted = this.is_passcode()
      ? { userInputAnswer: answer.trim(), answerChoiceId: first }
      : { answerChoiceId: answer };
    this._questions.update((all) =>
      all.map((question, i) => (i === this._qidx() ? { ...question, ...noted } : question)),
    );
  }

  private _Clear(): void {
    this._ResetErrors();
    this.input.set({ answer: '' });
    this.fields().reset();
  }
}

export const RoutePageModule = pageRoutes(AuthquesPage, Questions);
