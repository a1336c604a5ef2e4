import type { AnswerRecord, QuestionRecord, QuestionSort, QuestionsPage } from '../../contract/questions.ts';
import type { Period } from '../../contract/periods.ts';
import { showDay } from '../core/clock.ts';
import { findInstitution } from './institutions.ts';
import { asMarkup, postRecord } from './posts.ts';
import type { StoredAnswer, StoredQuestion } from '../seed/community.ts';
import { type Member, state } from '../state.ts';

const answersAtFirst = 3;
const perPage = 3;

export const answersTo = (question: string): StoredAnswer[] =>
  state.community.answers.filter(({ below }) => below === question);

export function answerRecord(answer: StoredAnswer, reader?: Member): AnswerRecord {
  const post = postRecord(answer, reader);
  return { ...post, user_fullname: post.author, user_title: answer.title };
}

/** A question with its first answers, and with all answers up to `answer` if that is given. */
export function questionRecord(question: StoredQuestion, reader?: Member, answer?: string): QuestionRecord {
  const answers = answersTo(question.id);
  const shown = Math.max(answersAtFirst, answers.findIndex(({ id }) => id === answer) + 1);
  return {
    id: question.id,
    ques_title: asMarkup(question.text),
    ques_text: question.details && asMarkup(question.details),
    datetime_txt: showDay(question.day),
    answers: answers.slice(0, shown).map((reply) => answerRecord(reply, reader)),
    total_answers: answers.length,
  };
}

/** What a question is about, by the ids of `communityTopics`: the words that it or the address of its page contains. */
const topicWords: Record<number, RegExp> = {
  1: /credit cards?\b|^ d /,
  2: /mortgage|home loan|real estate/,
  3: /car loan/,
  4: /student loan/,
  5: /private loan|payday|consolidation/,
  6: /\bdebt|collection/,
  7: /credit (score|report|utilization|limit|freeze|lock)|\bmy score/,
  8: /saving|certificate|\bcds?\b|money market|^ b /,
  9: /budget|emergency fund|financial advisor/,
  10: /\btax/,
  11: /\binvest|financial advisor/,
  12: /health insurance/,
  13: /home(owners?)? insurance/,
  14: /life insurance/,
  15: /car insurance/,
  16: /insurances|insurance (companies|agents)|(renters|disability) insurance/,
  580: /small business/,
  597: /quillfin|^ search /,
  606: /home equity/,
  607: /personal loan/,
  608: /checking|debit|\bbanks?\b|\batms?\b|^ b /,
};

/** The questions of some days about the member's topics, without those that they have asked or answered themselves. */
export function questionsFor({ privateId, community }: Member, { from, to }: Period): StoredQuestion[] {
  const topics = community.notification_answers_topics;
  const isAbout = ({ uri, text, details = '' }: StoredQuestion): boolean => {
    // A profile only has a number in its address.
    const profile = findInstitution(Number(/^\/profile\/(\d+)i$/.exec(uri)?.[1]));
    const words = `${profile ? `/${profile.directory}` : uri} ${text} ${details}`
      .toLowerCase()
      .replace(/[^a-z]+/g, ' ');
    return topics.some((topic) => topicWords[topic]?.test(words));
  };
  return state.community.questions.filter(
    (question) =>
      question.day >= from &&
      question.day <= to &&
      question.member !== privateId &&
      !answersTo(question.id).some(({ member }) => member === privateId) &&
      isAbout(question),
  );
}

interface Wanted {
  page?: number;
  /** Returns all pages up to this one, instead of only `page`. */
  upTo?: number;
  sort?: QuestionSort;
  /** The number of questions on a page. */
  rpp?: number;
  /** The id of a question that comes first. With `answer`, the question with that answer comes first. */
  question?: string;
  answer?: string;
}

/** `uri` is the address of the page on which the questions were asked. */
export function questionsPage(
  uri: string,
  reader?: Member,
  { upTo, page = upTo ?? 1, sort = 'Newest', rpp = perPage, question, answer }: Wanted = {},
): QuestionsPage {
  const all = state.community.questions
    .filter((entry) => entry.uri === uri)
    .sort((a, b) => b.day.localeCompare(a.day))
    .map((entry) => questionRecord(entry, reader, answer));
  if (sort === 'Most answers') all.sort((a, b) => b.total_answers - a.total_answers);
  const shown = new Set([
    ...all.filter(({ id, answers }) => id === question || answers.some((reply) => reply.id === answer)),
    ...all.slice(upTo ? 0 : (page - 1) * rpp, page * rpp),
  ]);
  return {
    questions: [...shown],
    pages: Math.max(1, Math.ceil(all.length / rpp)),
    current_page: page,
    total_questions: all.length,
    categories: ['Accounts', 'Fees', 'First steps', 'Safety', 'Something else'],
  };
}
