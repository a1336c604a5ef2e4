import { Component, type ElementRef, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import type { Refused } from '../../../contract/calls.ts';
import { ngFocus } from '../directives/focus';
import { FieldMessage } from '../forms/field-message';
import { uniqid } from '../util/uniqid';
import { askSignIn } from './reviews-data';

type Outcome = { error?: undefined } | (Refused & { redirect?: string });

/** The form to answer another member's post. The text stays until the service has accepted it. */
@Component({
  selector: 'reply-form',
  imports: [FieldMessage, ngFocus],
  template: `
    <form novalidate (submit)="$event.preventDefault(); Submit()">
      <label class="qf-label" [for]="id">{{ label() }}</label>
      <div class="qf-field" [class.bad]="problem()">
        <textarea
          #box
          focus-when="true"
          rows="3"
          [id]="id"
          [value]="text()"
          [readOnly]="busy()"
          [attr.aria-invalid]="problem() ? true : null"
          [attr.aria-describedby]="id + '-problem'"
          (input)="text.set(box.value)"
        ></textarea>
      </div>
      <div role="alert" [id]="id + '-problem'">
        @if (problem()) {
          <field-message [text]="problem()" />
        }
      </div>
      <div class="buttons">
        <button class="qf-button" [class.loadactive]="busy()" [attr.aria-busy]="busy()">Send</button>
        <button class="qf-button tonal" type="button" (click)="closed.emit()">Cancel</button>
      </div>
    </form>
  `,
  styles: `
    form {
      margin-top: 12px;
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-top: 12px;
    }
    .qf-button {
      min-height: 44px;
    }
  `,
})
export class ReplyForm {
  readonly label = input.required<string>();
  readonly initial = input('');
  readonly login = input.required<'review-login' | 'answer-submit-login'>();
  /** Sends the text. The same text keeps its `requestId`, so that it can't be posted twice. */
  readonly send = input.required<(txt: string, requestId: string) => Promise<Outcome>>();
  readonly closed = output();

  protected readonly id = uniqid('reply-');
  protected readonly text = linkedSignal(() => this.initial());
  protected readonly busy = signal(false);
  protected readonly problem = signal('');
  private readonly _request_id = linkedSignal({ source: this.text, computation: () => crypto.randomUUID() });
  private readonly _box = viewChild.required<ElementRef<HTMLTextAreaElement>>('box');

  protected async Submit(): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    this.problem.set('');
    try {
      const answer = await this.send()(this.text(), this._request_id());
      if (!answer.error) return this.closed.emit();
      if (answer.redirect) return askSignIn(this.login(), answer.redirect);
      this.problem.set(answer.message ?? '');
      this._box().nativeElement.focus();
    } catch (failure) {
      this.problem.set((failure as Error).message);
    } finally {
      this.busy.set(false);
    }
  }
}
