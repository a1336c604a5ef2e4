/*
 * Collects a question, its details and a category in a draft, and sends them with whatever proof
 * the service has asked for. `Submit` closes the dialog with the question if the answer contains
 * one. Otherwise `code_sent_to` is set from the answer, and the member submits again with the
 * code. A refusal can lead to sign-in, mark the code as wrong or ask for a captcha, whose token
 * comes back through `Submit`.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { longestQuestion, type QuestionRecord } from '../../../../contract/questions.ts';
import { draft } from '../../change/draft';
import { CodeField } from '../../forms/code/code-field';
import { pageParts } from '../../forms/page-parts';
import { HttpFailure } from '../../http/failure';
import { Recaptcha } from '../../outside/recaptcha';
import { OverlayContent } from '../../overlay/overlay-content';
import { counted } from '../../util/numbers';
import { askSignIn } from '../reviews-data';
import { SubmitQuestion } from './questions-data';

interface AskData {
  /** The address of the page. */
  uri: string;
  /**
   * If this is empty, no category is required.
   */
  categories: readonly string[];
}

/** What proves who is asking, once the service wants to know. */
interface Proof {
  one_time_code?: string;
  captcha?: string;
}

/**
 * The form for a question to the public. Members without a confirmed email address confirm it here. Returns the
 * question.
 */
@Component({
  selector: 'ques-ov',
  imports: [CodeField, pageParts, Recaptcha],
  templateUrl: 'ques-ov.html',
  styleUrl: 'ques-ov.scss',
})
export class QuesOv extends OverlayContent<AskData, QuestionRecord> {
  private readonly _destroy = inject(DestroyRef);
  protected readonly asked = draft({
    start: () => ({ question: '', details: '', category: '' }),
    keep: () => `question on ${this.data().uri}`,
    check: ({ question, category }) => {
      // Three characters over the limit give 3, and exactly at the limit gives 0, which is no
      // error. Spaces at the ends count here, although a question made only of spaces is treated
      // as missing.
      const excess = question.length - longestQuestion;
      return {
        question: !question.trim()
          ? 'Please write your question.'
          : excess > 0
            ? `Please make it ${counted(excess, 'character')} shorter.`
            : '',
        category: category || !this.data().categories.length ? '' : 'Please choose what it is about.',
      };
    },
    send: async ({ category, ...text }, once, proof: Proof): ReturnType<typeof SubmitQuestion> => {
      // An unchosen category is an empty string in the draft and goes out as undefined.
      const data = { ...text, category: category || undefined, uri: this.data().uri, ...proof };
      const answer = await SubmitQuestion(data, once);
      // An answer without a question still needs the code, but the form to enter it is gone.
      // Throwing turns this into a failure with a message, where it would otherwise pass as sent.
      if (!answer.question && this._destroy.destroyed)
        throw new HttpFailure(200, { data: answer, message: 'Please ask again, and confirm your email address.' });
      return answer;
    },
    unfinished: ({ question }) => !question,
    says: () => ['your question', 'was sent'],
    // Sets both flags on each refusal, so a wrong code is no longer marked when the next refusal
    // asks for a captcha instead.
    refused: ({ data, message }) => {
      const { redirect, wrong_code = false } = data as { redirect?: string; wrong_code?: boolean };
      if (redirect) askSignIn('question-submit-login', redirect);
      this.wrong_code.set(wrong_code);
      this.needs_captcha.set(message.startsWith('captcha'));
      return Boolean(redirect) || wrong_code || this.needs_captcha() || {};
    },
  });
  protected readonly longestQuestion = longestQuestion;

  /** The address that the code was sent to; empty until the second step. */
  protected readonly code_sent_to = signal('');
  protected readonly one_time_code = signal('');
  protected readonly wrong_code = signal(false);
  protected readonly needs_captcha = signal(false);

  protected SetCategory(category: string): void {
    this.asked.patch({ category });
  }

  /** `captcha` is a token, once the service has asked for one. */
  protected async Submit(captcha?: string): Promise<void> {
    this.wrong_code.set(false);
    this.needs_captcha.set(false);
    // The code is left out until one has been typed, so the first attempt carries no proof.
    const answer = await this.asked.send({ one_time_code: this.one_time_code() || undefined, captcha });
    if (!answer) return;
    this.code_sent_to.set(answer.code_sent_to ?? '');
    if (answer.question) this.closeDialog?.(answer.question);
  }

  protected ResendCode(): Promise<void> {
    // `Submit` sends whatever code is set, so the old one has to be cleared or it would go along
    // again.
    this.one_time_code.set('');
    return this.Submit();
  }
}
