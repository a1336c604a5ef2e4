/*
 * Shows a page's questions and lets members ask, reply, edit and delete. The list lives in
 * `schquestions`, its page numbers and total in `_pages`; both begin with the `initial` input and
 * are then changed by loads and by the member's own posts. `_Load` replaces or extends the list,
 * while `_Change` puts a changed copy of one question in its place. Loaded and submitted answers
 * go through `formatted` before they enter the list. `_own` keeps the member's new answers out of
 * the count that is sent when more answers are requested.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import type { AnswerRecord, QuestionRecord, QuestionSort, QuestionsPage } from '../../../../contract/questions.ts';
import { questionSorts } from '../../../../contract/questions.ts';
import { change, type Once } from '../../change/change';
import { ngFocus } from '../../directives/focus';
import { TouchGestures } from '../../directives/touch-gestures';
import { ngTruncate } from '../../display/truncate/ng-truncate';
import { pageParts } from '../../forms/page-parts';
import { HttpAborted } from '../../http/failure';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import { dialogHost } from '../../overlay/modal-dialog';
import { focusInside } from '../../page/focus-inside';
import { hasSession } from '../../session/user-session';
import { counted } from '../../util/numbers';
import { toggleItem } from '../../util/objects';
import { askedPost } from '../asked-post';
import { asTyped } from '../as-typed';
import { OwnPosts } from '../own-posts';
import { Post } from '../post';
import { ReplyForm } from '../reply-form';
import { askSignIn } from '../reviews-data';
import { FormatAnswer } from './format-answer';
import { openAtFirst } from './presentation';
import { QuesOv } from './ques-ov';
import { DeleteAnswer, FetchAnswers, FetchQuestions, SubmitAnswer } from './questions-data';

/**
 * Used while no page was given. Page 1 of 1 means that there is nothing more to load, and a total
 * of 0 leaves the count empty.
 */
const nothing: QuestionsPage = { questions: [], pages: 1, current_page: 1, total_questions: 0 };

/**
 * The questions that people have asked on a page, with their answers. They come with the page's data, or are loaded
 * here.
 *
 *     <qna-comp product-referer="/profile/7i" section-title="Harbor Bank Q&A" [product-questions]="data().qna" />
 */
@Component({
  selector: 'qna-comp',
  imports: [ngFocus, ngTruncate, pageParts, Post, ReplyForm, TouchGestures],
  templateUrl: 'qna-comp.html',
  styleUrl: 'qna-comp.scss',
})
export class QnAComp implements OnInit {
  /** The address of the page, by which the service finds its questions. */
  readonly referer = input.required<string>({ alias: 'product-referer' });
  /**
   * If this is set, nothing is loaded at the start, except when the address asks for an answer
   * that these questions lack.
   */
  readonly initial = input<QuestionsPage>(undefined, { alias: 'product-questions' });
  readonly section_title = input('Questions & Answers', { alias: 'section-title' });
  readonly presentation = input('');
  /**
   * Only matters if `presentation` is a phrase for which `openAtFirst` has no fixed number. With
   * the empty default phrase one question is open, even if this is 4.
   */
  readonly full_qna = input(1, { alias: 'full-qna' });
  readonly questions_count = input<number>(undefined, { alias: 'questions-count' });
  /** A text above the questions. It may contain markup. */
  readonly intro = input<string | null>(null, { alias: 'use-intro' });
  /** Longer texts above the questions are cut off, and open on demand. */
  readonly intro_truncate = input(true, { alias: 'intro-truncate' });
  /** How long to wait before loading questions that didn't come with the page, in milliseconds. */
  readonly startup_delay = input(0, { alias: 'startup-delay' });

  /**
   * Emitted by `_SetPages`, so after a load or a new question, but not for questions that came
   * with the page.
   */
  readonly total_questions = output<number>({ alias: 'total-questions' });
  readonly onIntroExpand = output<boolean>();

  private readonly _dialog = dialogHost();
  private readonly _destroy = inject(DestroyRef);
  /**
   * One instance serves the answers of all questions, so it relies on answer ids that differ
   * between questions too.
   */
  private readonly _own = new OwnPosts();

  protected readonly icon = caret;
  protected readonly sorts = questionSorts;
  protected readonly sortingparam = signal<QuestionSort>('Newest');
  /**
   * Can be written to, but goes back to the questions of the input whenever the input changes.
   * Anything loaded or added since is then dropped.
   */
  protected readonly schquestions = linkedSignal(() => this._Formatted(this.initial() ?? nothing).questions);
  private readonly _pages = linkedSignal(() => this.initial() ?? nothing);
  protected readonly schq_count = computed(() => {
    const { total_questions } = this._pages();
    return total_questions ? counted(total_questions, 'question') : '';
  });
  protected readonly has_more_ques = computed(() => this._pages().current_page < this._pages().pages);

  protected readonly load_startup = signal(false);
  protected readonly load_startup_fail = signal(false);
  protected readonly questions_more = signal(false);
  /** The page of the list that was requested last. */
  protected requested_page = 1;
  /** The ids of the questions whose answers are visible. */
  protected readonly opened = linkedSignal(
    () =>
      new Set(
        (this.initial()?.questions ?? [])
          .slice(0, openAtFirst(this.presentation(), this.full_qna()))
          .map(({ id }) => id),
      ),
  );
  /** The ids of the questions that show more than one answer. */
  protected readonly question_more_answers = signal<ReadonlySet<string>>(new Set());
  /**
   * The id of the question whose answers are being loaded. It also blocks a second load, for
   * whichever question.
   */
  protected readonly answersmore = signal<string | null>(null);
  /**
   * The id of the question whose reply form is open. `SubmitReply` takes its target from here.
   */
  protected readonly replyboxshow = signal<string | null>(null);
  /** The member's own answer that is being changed, with the id of its question. */
  protected readonly edited = signal<{ qid: string; id: string; text: string } | null>(null);
  private readonly _deletion = change({ send: DeleteAnswer, says: () => ['your answer', 'was deleted'] });
  /** The id of the first answer that was just loaded. It gets the focus. */
  protected readonly focused = signal<string | null>(null);
  protected readonly live_status = signal('');
  private readonly _focus = focusInside();
  private readonly _asked = askedPost('answer_id');

  /**
   * Inputs have no values in the constructor yet, so the choice is made here. An answer named in
   * the address comes first, then the page's own data, and only then a delayed load.
   */
  ngOnInit(): void {
    if (this._asked.id) return void this._ShowAsked(this._asked.id);
    if (this.initial()) return;
    // Set before the timer starts, so that the delay already counts as loading.
    this.load_startup.set(true);
    const timer = setTimeout(() => void this.RetryLoadData(), this.startup_delay());
    // Without this, a component that is removed during the delay would still send its request.
    this._destroy.onDestroy(() => clearTimeout(timer));
  }

  /** Opens the form for a question, and then shows where it is. The page's own button calls this too. */
  async AskQuestion(): Promise<void> {
    if (!hasSession()) return askSignIn('question-submit-login');
    const { categories = [] } = this._pages();
    const question = await this._dialog.Ask(QuesOv, { uri: this.referer(), categories });
    if (!question) return;
    // The new question goes to the top whatever the sort order is. Filtering by id keeps it from
    // appearing twice if the list has it already.
    this.schquestions.update((all) => [question, ...all.filter(({ id }) => id !== question.id)]);
    this._SetPages({ ...this._pages(), total_questions: this._pages().total_questions + 1 });
    this._asked.show(question.id);
  }

  /**
   * The sort must be set first, because `_Load` reads it from the signal. Loading page 1 then
   * replaces the whole list.
   */
  protected ChangeSort(sort: QuestionSort): Promise<void> {
    this.sortingparam.set(sort);
    return this._Load(1);
  }

  /**
   * The default is the page after the last one that arrived. A failed load leaves `current_page`
   * alone, so after page 2 has failed the next call asks for page 2 again.
   */
  protected async ViewMoreQuestions(page = this._pages().current_page + 1): Promise<void> {
    // A second click would cancel the running request and ask for the same page again.
    if (this.questions_more()) return;
    this.questions_more.set(true);
    await this._Load(page);
    this.questions_more.set(false);
  }

  /**
   * Also does the first load, after the delay. `_Load` catches its failures, so the flag is reset
   * in either case.
   */
  protected async RetryLoadData(): Promise<void> {
    this.load_startup.set(true);
    await this._Load(1);
    this.load_startup.set(false);
  }

  protected QuesCollapse({ id }: QuestionRecord): void {
    // Signals compare by identity, so a new Set is needed; changing the old one would not update
    // the view.
    this.opened.update((ids) => new Set(toggleItem([...ids], id)));
  }

  /** Shows the answers that are already loaded first, and then loads more. */
  protected async ViewMoreAns({ id, answers }: QuestionRecord): Promise<void> {
    // With three answers loaded and one shown, the first call reveals the other two without a
    // request, and the next call loads more. With a single answer it loads at once.
    if (answers.length > 1 && !this.question_more_answers().has(id)) return this._Reveal(id);
    if (this.answersmore()) return;
    this.answersmore.set(id);
    this.live_status.set('Loading more answers');
    try {
      // The service needs to know how many of its own answers are here. If one of three was just
      // written by the member, 2 is sent, and no answer is skipped.
      const next = await FetchAnswers(id, this._own.reached(answers));
      // Works on the question as it is now, not on the `answers` from before the request, so an
      // answer written in the meantime is kept.
      this._Change(id, (question) => ({ answers: this._own.joined(question.answers, next.answers.map(formatted)) }));
      this._Reveal(id);
      this.focused.set(next.answers[0]?.id ?? null);
      this.live_status.set(`Loaded ${counted(next.answers.length, 'more answer')}`);
    } catch (failure) {
      this.live_status.set((failure as Error).message);
    } finally {
      // Runs after a failure too; otherwise no question could load more answers again.
      this.answersmore.set(null);
    }
  }

  protected ShowReplybox(id: string): void {
    if (!hasSession()) return askSignIn('answer-submit-login');
    this.replyboxshow.set(id);
  }

  /** After a form was closed, the button for a reply to the question gets the focus. */
  protected FocusOn(qid: string): void {
    this._focus(`[id="answers-${qid}"] > .actions > :last-child`);
  }

  /**
   * An arrow function in a field keeps its `this` when it is passed on as a value.
   */
  protected readonly SubmitReply = async (txt: string, once: Once) => {
    // Read before the request, since another reply form may be open by the time it ends.
    const qid = this.replyboxshow() ?? '';
    const reply = await SubmitAnswer({ qid, txt }, once);
    this._Change(qid, ({ answers: before, total_answers }) => {
      const answers = this._own.written(before, formatted(reply.answer));
      // The total grows by as much as the list did: from 2 to 3 answers adds 1. If the answer was
      // in the list already, `written` replaces it and the difference is 0.
      return { answers, total_answers: total_answers + answers.length - before.length };
    });
    this._Reveal(qid);
    return reply;
  };

  protected EditAnswer(qid: string, { id, content }: AnswerRecord): void {
    this.edited.set({ qid, id, text: asTyped(content) });
  }

  /**
   * The ids are read before the request, like in `SubmitReply`. The changed answer keeps its place
   * in the list, so the total stays the same.
   */
  protected readonly SubmitEdit = async (txt: string, once: Once) => {
    const { qid = '', id } = this.edited() ?? {};
    const reply = await SubmitAnswer({ qid, id, txt }, once);
    const changed = formatted(reply.answer);
    this._Change(qid, ({ answers }) => ({ answers: answers.map((answer) => (answer.id === id ? changed : answer)) }));
    return reply;
  };

  protected async DeleteAnswer(qid: string, { id }: AnswerRecord): Promise<void> {
    const sure = await this._dialog.Ask(DeleteConfirmOv, { title: 'Delete your answer?' });
    // The list is only touched once the member has agreed and the deletion has succeeded.
    if (!sure || !(await this._deletion.run(id))) return;
    this._Change(qid, ({ answers, total_answers }) => ({
      answers: answers.filter((answer) => answer.id !== id),
      total_answers: total_answers - 1,
    }));
    // The buttons of the deleted answer are gone, so the focus needs a new place.
    this.FocusOn(qid);
  }

  /** Loads the list with the answer that the address asks for, unless the page has brought it, and opens it. */
  private async _ShowAsked(answer: string): Promise<void> {
    // A function rather than a value, because the search is repeated after the list was loaded.
    const find = (): QuestionRecord | undefined =>
      this.schquestions().find(({ answers }) => answers.some(({ id }) => id === answer));
    if (!find()) {
      this.load_startup.set(true);
      await this._Load(1, answer);
      this.load_startup.set(false);
    }
    const question = find();
    // The load may have failed, or the service may not have sent the answer. The list then stays
    // as it is.
    if (!question) return;
    // The question has to be open, and its further answers revealed, before the answer can be
    // shown, as it need not be the first one.
    this.opened.update((ids) => new Set([...ids, question.id]));
    this._Reveal(question.id);
    this._asked.show();
  }

  /**
   * Page 1 replaces the list, later pages extend it. Failures don't reach the caller but set
   * `load_startup_fail`, so callers can reset their own flags without a `try`.
   */
  private async _Load(p: number, answer?: string): Promise<void> {
    this.load_startup_fail.set(false);
    this.requested_page = p;
    const sort_by = this.sortingparam();
    try {
      const page = this._Formatted(
        await FetchQuestions({ uri: this.referer(), p, sort_by, rpp: this.questions_count(), answer }),
      );
      // Questions asked in the meantime shift the pages. With ten per page and one new question,
      // the former tenth comes again as the first of page 2, and is left out here.
      const known = new Set(this.schquestions().map(({ id }) => id));
      const next = page.questions.filter(({ id }) => !known.has(id));
      this.schquestions.update((before) => (p > 1 ? [...before, ...next] : page.questions));
      this._SetPages(page);
      // An attribute selector also finds ids that begin with a digit, which would need escaping
      // after `#`.
      if (p > 1 && next[0]) this._focus(`[id="${next[0].id}"]`);
    } catch (failure) {
      // An aborted request was replaced by a newer one, whose result counts instead, so it is no
      // failure to show.
      if (!(failure instanceof HttpAborted)) this.load_startup_fail.set(true);
    }
  }

  private _SetPages(page: QuestionsPage): void {
    // The first categories that arrive are kept. Later pages can only fill them in if there were
    // none.
    this._pages.set({ ...page, categories: this._pages().categories ?? page.categories });
    this.total_questions.emit(page.total_questions);
  }

  private _Formatted(page: QuestionsPage): QuestionsPage {
    return {
      ...page,
      questions: page.questions.map((question) => ({ ...question, answers: question.answers.map(formatted) })),
    };
  }

  private _Reveal(id: string): void {
    this.question_more_answers.update((ids) => new Set([...ids, id]));
  }

  /**
   * `change` gets the current question and returns just the fields that differ. Only the matching
   * question is copied; an id that isn't in the list changes none of them.
   */
  private _Change(id: string, change: (question: QuestionRecord) => Partial<QuestionRecord>): void {
    this.schquestions.update((all) =>
      all.map((question) => (question.id === id ? { ...question, ...change(question) } : question)),
    );
  }
}

/**
 * Declared below the class, which works because it is only called from instances, after the module
 * has been evaluated.
 */
const formatted = <T extends { content: string }>(answer: T): T => ({
  ...answer,
  content: FormatAnswer(answer.content),
});
