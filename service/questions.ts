/*
 * Turns the community's kept questions and answers into the records of one page. questionsPage
 * picks the questions by address, has questionRecord join each with its answers, and only then
 * sorts and cuts, as sorting by answers needs their totals. The state is read on each call and
 * left as it is.
 */
import type { AnswerRecord, QuestionRecord, QuestionSort, QuestionsPage } from '../contract/questions.ts';
import { showDay } from './clock.ts';
import { asMarkup, postRecord } from './posts.ts';
import type { KeptAnswer, KeptQuestion } from './seed/community.ts';
import { type Member, state } from './state.ts';

const answersAtFirst = 3;
const perPage = 3;

export const answersTo = (question: string): KeptAnswer[] =>
  state.community.answers.filter(({ below }) => below === question);

export const answerRecord = (answer: KeptAnswer, reading?: Member): AnswerRecord => ({
  ...postRecord(answer, reading),
  user_fullname: answer.author,
  user_title: answer.title,
});

export function questionRecord(question: KeptQuestion, reading?: Member): QuestionRecord {
  const answers = answersTo(question.id);
  // With five answers, the first three are sent and total_answers is 5.
  return {
    id: question.id,
    ques_title: asMarkup(question.text),
    ques_text: question.details && asMarkup(question.details),
    datetime_txt: showDay(question.day),
    answers: answers.slice(0, answersAtFirst).map((answer) => answerRecord(answer, reading)),
    total_answers: answers.length,
  };
}

interface Wanted {
  page?: number;
  sort?: QuestionSort;
  /** Questions on a page. */
  rpp?: number;
}

/** `uri` is the address of the page on which they were asked. */
export function questionsPage(
  uri: string,
  reading?: Member,
  { page = 1, sort = 'Newest', rpp = perPage }: Wanted = {},
): QuestionsPage {
  const all = state.community.questions
    .filter((one) => one.uri === uri)
    .sort((a, b) => b.day.localeCompare(a.day))
    .map((question) => questionRecord(question, reading));
  // The sort is stable, so questions with equally many answers stay newest first.
  if (sort === 'Most answers') all.sort((a, b) => b.total_answers - a.total_answers);
  // Seven questions at three a page make three pages, the last from slice(6, 9) with one question.
  // Without questions there is still one page.
  return {
    questions: all.slice((page - 1) * rpp, page * rpp),
    pages: Math.max(1, Math.ceil(all.length / rpp)),
    current_page: page,
    total_questions: all.length,
    categories: ['Accounts', 'Fees', 'First steps', 'Safety', 'Something else'],
  };
}
