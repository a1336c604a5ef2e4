import { Component, computed, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { MatButton } from '@angular/material/button';
import { HttpFailure } from '../../shared/api/api';
import { ToolTipComponent } from '../../shared/display/tool-tip';
import { focusWrong } from '../../shared/goals/focus-wrong';
import { AppData } from '../../shared/http/app-data';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { QuestionList } from './question-list';
import { type Answer, type Answers, problemsOf, type Question } from './questions';

/** What a form asks, what it begins with, and what becomes of it. */
export interface Editor {
  /** They can depend on what was answered so far. */
  questions: (answers: Answers) => readonly Question[];
  answers: Answers;
  /** What follows from the answer to `name`. */
  follow?: (answers: Answers, name: string) => Answers;
  /** Said above the button, and changes with the answers. */
  note?: (answers: Answers) => string;
  /** Explains it. */
  note_tip?: string;
  save: (answers: Answers) => Promise<unknown>;
  remove?: {
    /** Asked before. */
    question: string;
    run: () => Promise<unknown>;
    /** Why it can't be removed now. */
    refused?: string;
  };
}

/** One form of the score, with its buttons. It says itself what is wrong, and tells when something was saved or removed. */
@Component({
  selector: 'answer-form',
  imports: [MatButton, ngModalDialog, QuestionList, ToolTipComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); SaveInput()">
      <question-list
        [questions]="questions()"
        [answers]="answers()"
        [problems]="problems()"
        (answered)="InputSet($event.value, $event.name)"
      />
      <ng-content />
      @if (note(); as text) {
        <p class="qf-support qf-muted" aria-live="polite">
          {{ text }}
          @if (editor().note_tip; as tip) {
            <tool-tip [popupcontent]="tip" />
          }
        </p>
      }
      <div role="alert">
        @if (failed()) {
          <p class="qf-message bad">{{ failed() }}</p>
        }
      </div>
      <button matButton="filled" [class.loadactive]="busy() === 'save'" [attr.aria-busy]="busy() === 'save'">
        {{ submit_txt() }}
      </button>
      @if (editor().remove) {
        <button
          class="remove"
          matButton
          type="button"
          [class.loadactive]="busy() === 'remove'"
          [attr.aria-busy]="busy() === 'remove'"
          (click)="DeleteInput()"
        >
          Remove
        </button>
      }
    </form>
    <modal-dialog />
  `,
  styleUrl: 'form.scss',
  styles: `
    .remove {
      margin-top: -8px;
      --mat-button-text-label-text-color: var(--qf-bad);
    }
  `,
  host: { '(click)': 'Keep($event)' },
})
export class AnswerForm {
  readonly editor = input.required<Editor>();
  readonly submit_txt = input('Save');
  readonly saved = output();

  private readonly _router = inject(Router);
  private readonly _typed = this._Typed();
  protected readonly answers = linkedSignal<Editor, Answers>({
    source: this.editor,
    computation: ({ answers }, before) => (before ? answers : { ...answers, ...this._typed }),
  });
  protected readonly questions = computed(() => this.editor().questions(this.answers()));
  protected readonly note = computed(() => this.editor().note?.(this.answers()) ?? '');
  /** Nothing is said of what is still being typed for the first time. */
  private readonly _checked = signal(false);
  protected readonly problems = computed(() => (this._checked() ? problemsOf(this.questions(), this.answers()) : {}));
  protected readonly busy = signal<'save' | 'remove' | null>(null);
  protected readonly failed = signal('');

  private readonly _FocusWrong = focusWrong();
  private readonly _dialog = viewChild.required(ngModalDialog);

  /** Links in a form lead to what it counts with: who comes back goes on where they were. */
  protected Keep({ target }: Event): void {
    if (!(target as Element).closest('a')) return;
    AppData.group('quillmark:/typed', { address: this._router.url, answers: this.answers() });
  }

  private _Typed(): object | undefined {
    const typed = AppData.group('quillmark:/typed');
    if (typed?.address !== this._router.url) return undefined;
    AppData.clearGroup('quillmark:/typed');
    return typed.answers;
  }

  protected InputSet(value: Answer, name: string): void {
    const { follow } = this.editor();
    this.answers.update((before) => {
      const answers = { ...before, [name]: value };
      return follow ? follow(answers, name) : answers;
    });
  }

  protected async SaveInput(): Promise<void> {
    this._checked.set(true);
    if (Object.keys(this.problems()).length) return this._FocusWrong();
    await this._Run('save', () => this.editor().save(this.answers()));
  }

  protected async DeleteInput(): Promise<void> {
    const { remove } = this.editor();
    if (!remove || this.busy()) return;
    if (remove.refused) return this.failed.set(remove.refused);
    const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
    const confirmed = await this._dialog().Ask(DeleteConfirmOv, {
      title: remove.question,
      deleteBtnText: 'Remove it',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    if (confirmed) await this._Run('remove', remove.run);
  }

  private async _Run(what: 'save' | 'remove', run: () => Promise<unknown>): Promise<void> {
    if (this.busy()) return;
    this.busy.set(what);
    this.failed.set('');
    try {
      await run();
      AppData.clearGroup('quillmark:/typed');
      this.saved.emit();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      // The app has already said that the member may only look.
      if (failure.data !== 'noaccess') this.failed.set(failure.message);
    } finally {
      this.busy.set(null);
    }
  }
}
