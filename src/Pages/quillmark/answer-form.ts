import { Component, computed, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { MatButton } from '@angular/material/button';
import { HttpFailure } from '../../shared/api/api';
import { ToolTipComponent } from '../../shared/display/tool-tip';
import { focusWrong } from '../../shared/forms/focus-wrong';
import { AppData } from '../../shared/http/app-data';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { QuestionList } from './question-list';
import { type Answer, type Answers, problemsOf, type Question } from './questions';

/** The questions of a form, the initial answers, and what saving does. */
export interface Editor {
  /** The questions can depend on earlier answers. */
  questions: (answers: Answers) => readonly Question[];
  answers: Answers;
  /** Adjusts other answers after the answer to `name` has changed. */
  follow?: (answers: Answers, name: string) => Answers;
  /** A note above the button. It changes with the answers. */
  note?: (answers: Answers) => string;
  /** Explains the note. */
  note_tip?: string;
  save: (answers: Answers) => Promise<unknown>;
  remove?: {
    /** The question that the member confirms before removing. */
    question: string;
    run: () => Promise<unknown>;
    /** The reason why removing isn't possible at the moment. */
    refused?: string;
  };
}

/** A form for data that the score uses. It shows its own errors, and emits an event after saving or removing. */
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
  /** Errors only appear after the first attempt to save, not while the member is still typing. */
  private readonly _checked = signal(false);
  protected readonly problems = computed(() => (this._checked() ? problemsOf(this.questions(), this.answers()) : {}));
  protected readonly busy = signal<'save' | 'remove' | null>(null);
  protected readonly failed = signal('');

  private readonly _FocusWrong = focusWrong();
  private readonly _dialog = viewChild.required(ngModalDialog);

  /** Links in a form lead to the data that it uses. The answers are stored, so that members who return can continue. */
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
      // The app has already explained that the member can only view this account.
      if (failure.data !== 'noaccess') this.failed.set(failure.message);
    } finally {
      this.busy.set(null);
    }
  }
}
