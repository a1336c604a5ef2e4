/*
 * Sends the calls for questions and answers. The two that read use GET and check that the expected
 * array has arrived, so callers can go through it without a check of their own. Those that write
 * pass on the `Once` of their caller.
 */
import type { Fields } from '../../../../contract/calls.ts';
import type { AnswerRecord, QuestionSort, QuestionsPage } from '../../../../contract/questions.ts';
import { API, type Once } from '../../api/api';
import { ajaxUrl } from '../../core/addresses';
import { accepted } from '../../data/data-module';

/**
 * None of these calls demands a session by itself. `QnAComp` checks for one before it opens the
 * form for a question or a reply.
 */
const open = { needs_session: false, events: false } as const;

interface QuestionsRequest {
  uri: string;
  p?: number;
  sort_by?: QuestionSort;
  rpp?: number;
  answer?: string;
}

/** Loads questions. A new call cancels one that is still running. */
export async function FetchQuestions(request: QuestionsRequest): Promise<QuestionsPage> {
  const data = { action: 'Answers.GetForPage', ...request } as const;
  // The fixed `id` ties these calls together. A cancelled one rejects, which `QnAComp` ignores if
  // it is an `HttpAborted`.
  const page = accepted(await API.fetch({ ...open, url: ajaxUrl(), method: 'GET', id: 'qna-load-initial', data }));
  if (!Array.isArray(page.questions)) throw new Error('Required `question` Array is not part of response');
  return page;
}

/**
 * `answers` is the number already received from the service, without the member's own new ones, as
 * `OwnPosts.reached` counts them.
 */
export async function FetchAnswers(qid: string, answers: number): Promise<{ answers: AnswerRecord[]; left: number }> {
  const data = { action: 'Answers.GetMoreAnswers', qid, answers, v: 2 } as const;
  const next = accepted(await API.fetch({ ...open, url: ajaxUrl(), method: 'GET', data }));
  if (!Array.isArray(next.answers)) throw new Error('Required `answers` Array is not part of response');
  return next;
}

/** With an `id`, the text replaces that answer. */
export const SubmitAnswer = (data: { qid: string; id?: string; txt: string }, once: Once) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Answers.SubmitAnswer', ...data }, ...once });

export async function DeleteAnswer(id: string, once: Once): Promise<void> {
  await API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Answers.DeleteAnswer', id }, ...once });
}

export const SubmitQuestion = (data: Fields<'Answers.AskQuestion'>, once: Once) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Answers.AskQuestion', ...data }, ...once });
