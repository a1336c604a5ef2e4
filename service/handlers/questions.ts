/*
 * Lets visitors read the questions and answers of a page, and lets members write them. A new post
 * needs an author from writer and a text that has passed through publishable before it joins
 * state.community. An answer is tied to its question by the id in below. Asking can take two
 * calls, since an unconfirmed primary address first needs a mailed code.
 */
import type { AnswerRecord, QuestionRecord, QuestionsPage } from '../../contract/questions.ts';
import { longestQuestion } from '../../contract/questions.ts';
import { isCode, sendCode } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { confirmEmail, emailsOf, isTaken } from '../people/members.ts';
import { newPost, publishable, writer } from '../public/posts.ts';
import { tellOfReply } from '../public/replies.ts';
import { answersTo, answerRecord, questionRecord, questionsPage } from '../public/questions.ts';
import { on } from '../calls/registry.ts';
import { type Member, state } from '../state.ts';
import type { StoredAnswer } from '../seed/community.ts';
import { goOn } from './joining.ts';

on('Answers.GetForPage', 'visitor', ({ self, data: { uri, p, sort_by, rpp, answer } }): QuestionsPage =>
  questionsPage(uri, self, { page: Number(p) || 1, sort: sort_by, rpp: Number(rpp) || undefined, answer }),
);

on('Answers.GetMoreAnswers', 'visitor', ({ self, data: { qid, answers } }) => {
  // The number in answers says how many the page already has. With 12 answers and 5 on the page,
  // this sends the next 5 and reports 2 left.
  const after = answersTo(qid).slice(Number(answers));
  const next: AnswerRecord[] = after.slice(0, 5).map((answer) => answerRecord(answer, self));
  return { answers: next, left: after.length - next.length };
});

/**
 * The same refusal covers an unknown id and somebody else's answer, so editing and deleting need
 * no ownership check of their own.
 */
const ownAnswer = (member: Member, id: string): StoredAnswer =>
  state.community.answers.find((answer) => answer.id === id && answer.member === member.privateId) ??
  refuse('This answer no longer exists.');

on('Answers.SubmitAnswer', 'visitor', ({ self, data: { qid, id, txt } }) => {
  const member = writer(self);
  if (id) {
    const own = ownAnswer(member, id);
    own.text = publishable(txt);
    return { answer: answerRecord(own, member) };
  }
  const question = state.community.questions.find(({ id }) => id === qid) ?? refuse('This question no longer exists.');
  const answer = { ...newPost(member, `a${crypto.randomUUID()}`, publishable(txt)), below: qid };
  // The answer joins the community only after this call, so the thread passed here consists of
  // earlier posts.
  tellOfReply(answer, [question, ...answersTo(qid)], `${question.uri}?answer_id=${answer.id}`);
  state.community.answers.push(answer);
  return { answer: answerRecord(answer, member) };
});

on('Answers.DeleteAnswer', 'visitor', ({ self, data: { id } }) => {
  const { community } = state;
  const own = ownAnswer(writer(self), id);
  community.answers = community.answers.filter((answer) => answer !== own);
});

on(
  'Answers.AskQuestion',
  'visitor',
  ({
    self,
    visit,
    data: { uri, question, details, category, one_time_code },
  }): { question?: QuestionRecord; code_sent_to?: string } => {
    const member = writer(self);
    // Emails link to this page.
    if (!/^\/(?![/\\])/.test(uri)) refuse('This page no longer exists.');
    const text = publishable(question);
    if (text.length > longestQuestion) refuse(`Please ask in at most ${longestQuestion} characters.`);
    // Blank details skip publishable, and the post then stores undefined for them.
    const more = details.trim() && publishable(details);

    const [address] = emailsOf(member).filter(({ primary }) => primary);
    if (address && !address.confirmed) {
      // Without a code, the question isn't stored: the app has to send the whole request again,
      // together with the code that was mailed.
      if (!one_time_code) {
        sendCode(visit, 'mail', address.value);
        return { code_sent_to: address.value };
      }
      if (!isCode(visit, address.value, one_time_code, { last: true })) refuse('wrong code', { wrong_code: true });
      // Meanwhile, somebody else may have confirmed it.
      if (!isTaken(address.value, member)) {
        confirmEmail(member, address.value);
        goOn(member, 'emailverify', 'name');
      }
    }
    const post = { ...newPost(member, `q${crypto.randomUUID()}`, text), uri, details: more || undefined, category };
    state.community.questions.push(post);
    return { question: questionRecord(post, member) };
  },
);
