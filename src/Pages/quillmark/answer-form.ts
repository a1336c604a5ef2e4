import { Component, computed, DestroyRef, inject, input, type OnInit, output, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { change, type Once } from '../../shared/change/change';
import { Busy } from '../../shared/directives/busy';
import { ToolTipComponent } from '../../shared/display/tool-tip';
import { formValue } from '../../shared/forms/form-value';
import { AppData } from '../../shared/http/app-data';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { mayEdit } from '../../shared/session/user-session';
import { changedFields } from '../../shared/util/diff';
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
  /** `before`: the answers that the member began to change. */
  save: (answers: Answers, once: Once, before: Answers) => Promise<unknown>;
  remove?: {
    /** The question that the member confirms before removing. */
    question: string;
    run: (once: Once) => Promise<unknown>;
    /** The reason why removing isn't possible at the moment. */
    refused?: string;
  };
}

/** A form for data that the score uses. It shows its own errors, and emits an event after saving or removing. */
@Component({
  selector: 'answer-form',
  imports: [Busy, ngModalDialog, QuestionList, ToolTipComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); SaveInput()">
      <fieldset [disabled]="!may_edit">
        <question-list
          [questions]="questions()"
          [answers]="answers()"
          [problems]="problems()"
          (answered)="InputSet($event.value, $event.name)"
        />
      </fieldset>
      <ng-content />
      @if (failed() ? '' : note(); as text) {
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
      @if (may_edit) {
        <button class="qf-button" [busy]="saving.busy()">
          {{ submit_txt() }}
        </button>
      }
      @if (may_edit && editor().remove) {
        <button class="qf-button quiet remove" type="button" [busy]="removal.busy()" (click)="DeleteInput()">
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
      --qf-on-fill: var(--qf-bad);
    }
  `,
})
export class AnswerForm implements OnInit {
  readonly editor = input.required<Editor>();
  readonly submit_txt = input('Save');
  readonly saved = output();

  protected readonly may_edit = mayEdit();
  private readonly _router = inject(Router);
  protected readonly answers = formValue<Answers>(() => this.editor().answers);
  protected readonly questions = computed(() => this.editor().questions(this.answers()));
  protected readonly note = computed(() => this.editor().note?.(this.answers()) ?? '');
  /** Errors only appear after the first attempt to save, not while the member is still typing. */
  private readonly _checked = signal(false);
  protected readonly problems = computed(() => (this._checked() ? problemsOf(this.questions(), this.answers()) : {}));
  protected readonly saving = change({
    send: async (answers: Answers, once) => void (await this.editor().save(answers, once, this.answers.before())),
    says: () => ['your answers', 'were saved'],
  });
  protected readonly removal = change({
    send: async ({ run }: NonNullable<Editor['remove']>, once) => void (await run(once)),
    says: () => ['this', 'was removed'],
  });
  private readonly _refused = signal('');
  protected readonly failed = (): string => this._refused() || this.saving.problem() || this.removal.problem();

  private readonly _dialog = viewChild.required(ngModalDialog);

  constructor() {
    const address = this._router.url;
    inject(DestroyRef).onDestroy(() => {
      if (this.answers.changed())
        AppData.group('quillmark:/typed', { address, answers: changedFields(this.answers.before(), this.answers()) });
    });
  }

  Discard(): void {
    this.answers.saved();
  }

  /** Fills in what the member had typed when they left this address. */
  ngOnInit(): void {
    const typed = AppData.group('quillmark:/typed');
    if (typed?.address !== this._router.url) return;
    AppData.clearGroup('quillmark:/typed');
    this.answers.update((before) => ({ ...before, ...typed.answers }));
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
    if (Object.keys(this.problems()).length) return;
    await this._Run(this.saving.run(this.answers()));
  }

  protected async DeleteInput(): Promise<void> {
    const { remove } = this.editor();
    if (!remove || this.saving.busy()) return;
    if (remove.refused) return this._refused.set(remove.refused);
    const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
    const confirmed = await this._dialog().Ask(DeleteConfirmOv, {
      title: remove.question,
      deleteBtnText: 'Remove it',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    if (confirmed) await this._Run(this.removal.run(remove));
  }

  private async _Run(change: Promise<true | null>): Promise<void> {
    this._refused.set('');
    if (!(await change)) return;
    this.Discard();
    this.saved.emit();
  }
}
