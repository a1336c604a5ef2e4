import { Component, computed, linkedSignal, type OnDestroy, signal } from '@angular/core';
import type { Fields } from '../../../../contract/calls.ts';
import type { QuestionRecord } from '../../../../contract/questions.ts';
import { longestQuestion } from '../../../../contract/questions.ts';
import { change } from '../../change/change';
import { onForget } from '../../core/forget';
import { Busy } from '../../directives/busy';
import { CodeField } from '../../forms/code/code-field';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { HttpFailure } from '../../http/failure';
import { Recaptcha } from '../../outside/recaptcha';
import { OverlayContent } from '../../overlay/overlay-content';
import { getSignOn } from '../../session/user-session';
import { askSignIn } from '../reviews-data';
import { SubmitQuestion } from './questions-data';

interface AskData {
  /** The address of the page. */
  uri: string;
  categories: readonly string[];
}

/** Unfinished questions, by page. They are filled in again next time, even after the session has ended. */
const unsent = new Map<string, { question: string; details: string; category: string }>();
onForget(() => unsent.clear());

/**
 * The form for a question to the public. Members without a confirmed email address confirm it here. Returns the
 * question.
 */
@Component({
  selector: 'ques-ov',
  imports: [Busy, CodeField, DropDown, FieldMessage, Recaptcha],
  templateUrl: 'ques-ov.html',
  styleUrl: 'ques-ov.scss',
})
export class QuesOv extends OverlayContent<AskData, QuestionRecord> implements OnDestroy {
  override readonly keeps_draft = true;
  private readonly _start = computed(() => unsent.get(this.data().uri));
  protected readonly input_value = linkedSignal(() => this._start()?.question ?? '');
  protected readonly input_chars_left = computed(() => longestQuestion - this.input_value().length);
  protected readonly input_value_extra = linkedSignal(() => this._start()?.details ?? '');
  protected readonly category = linkedSignal(() => this._start()?.category ?? '');
  protected readonly categoryerror = signal(false);
  private readonly _invalid = signal('');
  private _is_closed = false;
  private readonly _asking = change({
    send: async (asked: Fields<'Answers.AskQuestion'>, once) => {
      const answer = await SubmitQuestion(asked, once);
      if (answer.question) unsent.delete(asked.uri);
      else if (this._is_closed)
        throw new HttpFailure(200, { data: answer, message: 'Please ask again, and confirm your email address.' });
      return answer;
    },
    says: () => ['your question', 'was sent'],
    refused: ({ data, message }) => {
      const { redirect, wrong_code = false } = data as { redirect?: string; wrong_code?: boolean };
      if (redirect) askSignIn('question-submit-login', redirect);
      else this.wrong_code.set(wrong_code);
      this.needs_captcha.set(message.startsWith('captcha'));
      return Boolean(redirect) || wrong_code || this.needs_captcha();
    },
  });
  protected readonly submitting = this._asking.busy;
  protected readonly problem = computed(() => this._asking.problem() || this._invalid());

  /** The address that the code was sent to; empty until the second step. */
  protected readonly code_sent_to = signal('');
  protected readonly one_time_code = signal('');
  protected readonly wrong_code = signal(false);
  protected readonly needs_captcha = signal(false);

  private readonly _typed = computed(() => ({
    question: this.input_value(),
    details: this.input_value_extra(),
    category: this.category(),
  }));
  private _sent = false;

  ngOnDestroy(): void {
    this._is_closed = true;
    // Don't keep anything of members who have signed out.
    if (!this._sent && getSignOn()) unsent.set(this.data().uri, this._typed());
    else unsent.delete(this.data().uri);
  }

  protected SetCategory(category: string): void {
    this.category.set(category);
    this.categoryerror.set(false);
  }

  /** `captcha` is a token, once the service has asked for one. */
  protected async Submit(captcha?: string): Promise<void> {
    if (this.submitting()) return;
    this.categoryerror.set(this.data().categories.length > 0 && !this.category());
    const left = this.input_chars_left();
    this._invalid.set(
      !this.input_value().trim()
        ? 'Please write your question.'
        : left < 0
          ? `Please make it ${-left} ${left === -1 ? 'character' : 'characters'} shorter.`
          : '',
    );
    if (!this._invalid() && !this.categoryerror()) await this._Send(this.one_time_code() || undefined, captcha);
  }

  protected ResendCode(): Promise<void> {
    this.one_time_code.set('');
    return this._Send();
  }

  private async _Send(one_time_code?: string, captcha?: string): Promise<void> {
    this.wrong_code.set(false);
    this.needs_captcha.set(false);
    const typed = { ...this._typed(), category: this.category() || undefined };
    const answer = await this._asking.run({ ...typed, uri: this.data().uri, one_time_code, captcha });
    if (!answer) return;
    this.code_sent_to.set(answer.code_sent_to ?? '');
    if (!answer.question) return;
    this._sent = true;
    this.closeDialog?.(answer.question);
  }
}
