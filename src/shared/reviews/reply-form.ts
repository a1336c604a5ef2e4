/*
 * Lets a member type, send or abandon a comment, and keeps the typed text in a map that outlives
 * the component. Each input goes to both the `text` signal and the map. Submitting runs the `send`
 * function that the parent passes in, and the map entry is dropped on success or on Cancel. Both
 * of these emit `closed`, whereas a failed attempt leaves the form open and returns the focus to
 * the text box.
 */
import { Component, type ElementRef, input, linkedSignal, output, viewChild } from '@angular/core';
import { change, type Once } from '../change/change';
import { onForget } from '../core/forget';
import { Busy } from '../directives/busy';
import { ngFocus } from '../directives/focus';
import { returnFocus } from '../page/return-focus';
import { FieldMessage } from '../forms/field-message';
import { uniqid } from '../util/uniqid';
import { askSignIn } from './reviews-data';

/** Texts that weren't sent yet, by the id of the post that they answer or change. They are filled in again next time. */
const unsent = new Map<string, string>();
// The map belongs to the module, so destroying a form doesn't empty it.
onForget(() => unsent.clear());

/** The form to answer another member's post, or to change one's own. */
@Component({
  selector: 'reply-form',
  imports: [Busy, FieldMessage, ngFocus],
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
          (input)="Type(box.value)"
        ></textarea>
      </div>
      <div role="alert" [id]="id + '-problem'">
        @if (problem()) {
          <field-message [text]="problem()" />
        }
      </div>
      <div class="buttons">
        <button class="qf-button" [busy]="busy()">Send</button>
        <button class="qf-button tonal" type="button" (click)="Cancel()">Cancel</button>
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
  /** The id of the post that the text answers or changes. */
  readonly about = input.required<string>();
  readonly initial = input('');
  readonly login = input.required<'review-login' | 'answer-submit-login'>();
  readonly send = input.required<(txt: string, once: Once) => Promise<object>>();
  readonly closed = output();

  protected readonly id = uniqid('reply-');
  /**
   * A kept text wins over `initial`, even an empty one: `??` passes over undefined only, so a
   * member who cleared the box finds it empty again. If `about` changes, the text is looked up
   * anew for that post.
   */
  protected readonly text = linkedSignal(() => unsent.get(this.about()) ?? this.initial());
  private readonly _reply = change({
    send: async (txt: string, once) => {
      // Read before the wait, because the input may point to another post by the time the answer
      // arrives, and that post's text must not be dropped.
      const about = this.about();
      const answer = await this.send()(txt, once);
      // Reached only when sending succeeded. If it throws, the text stays in the map.
      unsent.delete(about);
      return answer;
    },
    says: () => ['your text', 'was published'],
    refused: ({ data }) => {
      const { redirect } = data as { redirect?: string };
      if (redirect) askSignIn(this.login(), redirect);
      return Boolean(redirect);
    },
  });
  protected readonly busy = this._reply.busy;
  protected readonly problem = this._reply.problem;
  private readonly _box = viewChild.required<ElementRef<HTMLTextAreaElement>>('box');

  /**
   * The signal updates this form, the map the next one for the same post, so both have to be set.
   */
  protected Type(text: string): void {
    this.text.set(text);
    unsent.set(this.about(), text);
  }

  protected Cancel(): void {
    unsent.delete(this.about());
    this.closed.emit();
  }

  protected async Submit(): Promise<void> {
    if (await this._reply.run(this.text())) this.closed.emit();
    else returnFocus(this._box().nativeElement);
  }
}
