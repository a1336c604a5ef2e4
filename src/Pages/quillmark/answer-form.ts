import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import { change, type Once } from '../../shared/change/change';
import { draft } from '../../shared/change/draft';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { mayEdit } from '../../shared/session/user-session';
import { QuestionList } from './question-list';
import { type Answer, type Answers, problemsOf, type Question, withFields } from './questions';

/** The questions of a form, the initial answers, and what saving does. */
export interface Editor {
  /** The questions can depend on earlier answers. */
  questions: (answers: Answers) => readonly Question[];
  answers: Answers;
  /** Adjusts other answers after the member has changed one. */
  follow?: (now: Answers, before: Answers) => Answers;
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

/**
 * A form for data that the score uses. It shows its own errors, and emits an event after saving or removing. Members who
 * leave the address find what they typed when they come back.
 */
@Component({
  selector: 'answer-form',
  imports: [pageParts, QuestionList],
  template: `
    <form [formRoot]="answers.fields" (submit)="SaveInput()">
      <fieldset [disabled]="!may_edit">
        <question-list [questions]="questions()" [form]="answers" (answered)="InputSet($event.value, $event.name)" />
      </fieldset>
      <ng-content />
      @if (failed(); as text) {
        <field-message role="alert" [text]="text" />
      } @else if (note(); as text) {
        <p class="qf-support qf-muted" aria-live="polite">
          {{ text }}
          @if (editor().note_tip; as tip) {
            <tool-tip [popupcontent]="tip" />
          }
        </p>
      }
      @if (may_edit) {
        <button class="qf-button" [busy]="answers.busy()">{{ submit_txt() }}</button>
      }
      @if (may_edit && editor().remove) {
        <button class="qf-button quiet remove" type="button" [busy]="removal.busy()" (click)="DeleteInput()">
          Remove
        </button>
      }
    </form>
  `,
  styleUrl: 'form.scss',
  styles: `
    .remove {
      margin-top: -8px;
      --qf-on-fill: var(--qf-bad);
    }
  `,
})
export class AnswerForm {
  readonly editor = input.required<Editor>();
  readonly submit_txt = input('Save');
  readonly saved = output();

  protected readonly may_edit = mayEdit();
  /** Without `ts`, which only asks for a new page. */
  private readonly _address = inject(Router).url.replace(/[?&]ts=\d+/, '');
  protected readonly answers = draft({
    start: () => this._WithFields(this.editor().answers),
    follow: (now, before) => this._WithFields(this.editor().follow?.(now, before) ?? now),
    check: (answers) => problemsOf(this.editor().questions(answers), answers),
    keep: () => this._address,
    send: (answers, once): Promise<unknown> => this.editor().save(answers, once, this.answers.before()),
    says: () => ['your answers', 'were saved'],
  });
  protected readonly questions = computed(() => this.editor().questions(this.answers()));
  protected readonly note = computed(() => this.editor().note?.(this.answers()) ?? '');
  protected readonly removal = change({
    send: ({ run }: NonNullable<Editor['remove']>, once) => run(once),
    says: () => ['this', 'was removed'],
  });
  private readonly _refused = signal('');
  protected readonly failed = (): string => this._refused() || this.answers.problem() || this.removal.problem();

  private readonly _dialog = dialogHost();

  Discard(): void {
    this.answers.reset();
  }

  protected InputSet(value: Answer, name: string): void {
    this.answers.patch({ [name]: value });
  }

  protected async SaveInput(): Promise<void> {
    this._refused.set('');
    if (await this.answers.send()) this.saved.emit();
  }

  protected async DeleteInput(): Promise<void> {
    const { remove } = this.editor();
    if (!remove || this.answers.busy()) return;
    this._refused.set(remove.refused ?? '');
    if (remove.refused) return;
    const { DeleteConfirmOv } = await import('../../shared/overlay/delete-confirm-ov');
    const confirmed = await this._dialog.Ask(DeleteConfirmOv, {
      title: remove.question,
      deleteBtnText: 'Remove it',
      keepBtnText: 'Keep it',
      deleteBtnOrder: 1,
    });
    if (!confirmed || !(await this.removal.run(remove))) return;
    this.Discard();
    this.saved.emit();
  }

  private _WithFields(answers: Answers): Answers {
    return withFields(this.editor().questions(answers), answers);
  }
}
