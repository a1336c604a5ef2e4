import type { NeedsSignIn, PostRecord } from './ratings.ts';

export interface AnswerRecord extends PostRecord {
  user_fullname: string;
  user_title?: string;
}

export interface QuestionRecord {
  id: string;
  ques_title: string;
  /** Details that were added to the question. */
  ques_text?: string;
  datetime_txt: string;
  /** The first answers. */
  answers: AnswerRecord[];
  total_answers: number;
}

export interface QuestionsPage {
  questions: QuestionRecord[];
  pages: number;
  current_page: number;
  total_questions: number;
  /** The topics that a question can have. */
  categories?: string[];
}

export const questionSorts = ['Newest', 'Most answers'] as const;
export type QuestionSort = (typeof questionSorts)[number];

export const longestQuestion = 150;

export interface QuestionDraft {
  /** The address of the page on which the question is asked. */
  uri: string;
  question: string;
  details: string;
  category?: string;
}

/** Questions and answers that many pages show. A page finds its own by its address, `uri`. */
export interface QuestionCalls {
  /** The question with this `answer` comes first, with all answers up to it. */
  'Answers.GetForPage': {
    data: { uri: string; p?: number; sort_by?: QuestionSort; rpp?: number; answer?: string };
    answer: QuestionsPage;
  };
  /** `answers`: how many are shown already; `left`: how many remain after these. */
  'Answers.GetMoreAnswers': {
    data: { qid: string; answers: number; v: 2 };
    answer: { answers: AnswerRecord[]; left: number };
  };
  /** With an `id`, the text replaces that answer of the member. */
  'Answers.SubmitAnswer': {
    data: { qid: string; id?: string; txt: string };
    answer: { answer: AnswerRecord };
    refused: NeedsSignIn;
  };
  'Answers.DeleteAnswer': { data: { id: string }; answer: object };
  /** Members who haven't confirmed an email address yet get a code there first. `code_sent_to` is that address. */
  'Answers.AskQuestion': {
    data: QuestionDraft & { one_time_code?: string; captcha?: string };
    answer: { question?: QuestionRecord; code_sent_to?: string };
    refused: NeedsSignIn & { wrong_code: true };
  };
}
