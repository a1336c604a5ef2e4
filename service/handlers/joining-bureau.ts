import type { IdentityData, NextStep, QuestionSet } from '../../contract/joining.ts';
import { checkPerson } from '../core/captcha.ts';
import { dayFromNow } from '../core/clock.ts';
import { locked } from '../core/vault.ts';
import { codes } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { expensesOf, incomeOf } from '../figures/household.ts';
import { on } from '../calls/registry.ts';
import { type Member, state } from '../state.ts';
import { complete, ssnOf } from '../people/members.ts';
import { refuseField, setAddress, setBirthday, setName } from '../people/personal-details.ts';
import { hasWaited, isWaitReason } from '../people/waiting.ts';
import { goOn, letJoinLater, nextStep } from './joining.ts';

/** So many wrong answers are allowed in so many days. */
const mostTries = 5;
const daysCounted = 7;

/**
 * The credit bureau's answers to the sample SSNs from 987-65-4321 on. All other SSNs match, and so do these for people
 * who have waited.
 */
const answers: Record<string, string> = {
  4321: 'questions',
  4322: 'passcode',
  4323: 'thin file',
  4324: 'revalidate',
  4325: 'incorrect',
  4326: 'duplicate',
  4327: 'too_many_registration_attempts',
  4328: 'tu_technical_difficulty',
  4329: 'no_vantage_score',
};

export function bureauAnswer(member: Member): string {
  if (member.hasQuestions) return 'questions';
  const answer = answers[ssnOf(member).slice(-4)] ?? 'match';
  return isWaitReason(answer) && hasWaited(member, answer) ? 'match' : answer;
}

const choice = (id: string, questionText: string, ...texts: string[]) => ({
  id,
  questionText,
  answers: texts.map((answer, i) => ({ id: String(i + 1), answer })),
});

const sets: Record<string, QuestionSet> = {
  questions: {
    key: 'k1',
    questions: [
      choice('q1', 'Which of these streets have you lived on?', 'Juniper St', 'Calle Real', 'Harbor Way'),
      choice('q2', 'Which company financed your car?', 'Northway Auto Finance', 'Fenwick Bank', 'None of these'),
    ],
  },
  passcode: {
    key: 'k2',
    questions: [choice('m1', 'How would you like to receive your passcode?', 'Text Message', 'Phone Call', 'Letter')],
  },
  typed: { key: 'k3', questions: [choice('p1', 'Please enter the passcode that was sent to you.', 'Passcode')] },
};

function checkSsn(ssn: string): void {
  if (!/^\d{9}$/.test(ssn)) refuseField('SSN', 'Please enter all 9 digits');
}

/** Asks the bureau for the report, which completes the sign-up unless there is a problem. Returns the bureau's answer. */
export function askBureau(self: Member): string {
  const answer = bureauAnswer(self);
  if (isWaitReason(answer)) letJoinLater(self, answer);
  else if (answer === 'revalidate') self.registrationStatus = answer;
  else complete(self, { has_thin_file: answer === 'thin file' });
  return answer;
}

/**
 * People who ask for their report again have answered the last questions before, and may have changed their answers
 * since. They aren't asked once more.
 */
function skipAnswered(self: Member, next: NextStep): NextStep {
  const answers = [incomeOf(self), expensesOf(self).amount, self.quillmark.checkingAccount];
  if (next.next !== 'income' || answers.includes(null)) return next;
  askBureau(self);
  return nextStep(self);
}

/** With another SSN, the bureau has to check the person again, even if they had already passed. */
function enterSsn(self: Member, ssn: string): NextStep {
  checkSsn(ssn);
  if (ssn !== ssnOf(self)) Object.assign(self, { ssn: locked(ssn), registrationStatus: 'ssn', hasQuestions: false });
  return goOn(self, 'ssn', bureauAnswer(self) in sets ? 'authques' : 'income');
}

on('join-ssn', { by: 'joining', step: 'ssn' }, ({ self, data: { ssn, allow_report } }) => {
  if (!allow_report)
    refuse('validation error', { errors: [{ message: 'Please allow us to get your credit report.' }] });
  const next = skipAnswered(self, enterSsn(self, ssn));
  return bureauAnswer(self) === 'thin file' && !self.signon.full ? { next: 'addtlq' } : next;
});

on('get-auth-questions', { by: 'joining', step: 'authques' }, ({ self, data: { ssn } }) => {
  if (ssn && ssn !== ssnOf(self)) enterSsn(self, ssn);
  if (!self.ssn) refuse('ssn needed');
  return sets[bureauAnswer(self)] ?? refuse('no questions');
});

on(
  'join-authques',
  { by: 'joining', step: 'authques' },
  ({ self, data: { questions, key } }): NextStep & Partial<QuestionSet> => {
    const [first] = questions;
    const asked = sets[bureauAnswer(self)] ?? refuse('no questions');
    const by_passcode = asked === sets['passcode'];
    if (by_passcode && key === asked.key) return sets['typed'] ?? {};
    if (by_passcode && first?.userInputAnswer === 'NEWPIN') return {};
    const right = by_passcode
      ? first?.userInputAnswer === codes.passcode
      : asked.questions.every(({ id }) => questions.some((own) => own.id === id && own.answerChoiceId === '1'));
    if (right) {
      state.wrongForBureau[self.privateId] = [];
      return skipAnswered(self, goOn(self, 'authques', 'income'));
    }
    // The tries are counted here, because the client's own count can't be trusted.
    const before = state.wrongForBureau[self.privateId] ?? [];
    const wrong = [...before.filter((until) => until > dayFromNow(0)), dayFromNow(daysCounted)];
    state.wrongForBureau[self.privateId] = wrong;
    if (wrong.length < mostTries) return refuse(by_passcode ? 'invalid passcode' : 'wrong answers');
    state.wrongForBureau[self.privateId] = [];
    letJoinLater(self, 'duplicate');
    return { next: 'notice', data: { type: 'too_many_authentication_tries' } };
  },
);

const again = (self: Member, data: IdentityData): NextStep => {
  checkSsn(data.ssn);
  setBirthday(self, data.birthday);
  setAddress(self, data);
  setName(self, data.first_name, data.last_name);
  self.ssn = locked(data.ssn);
  self.registrationStatus = 'authques';
  // In the sample, the corrected data always matches. The member then has to answer the bureau's questions.
  self.hasQuestions = false;
  self.hasQuestions = !(bureauAnswer(self) in sets);
  return { next: 'authques' };
};
on('join-reverify', { by: 'joining', step: 'reverify' }, ({ self, data }) => again(self, data));
on('join-revalidate', { by: 'joining', step: 'revalidate' }, ({ self, data }) => again(self, data));

on('join-security-check', { by: 'joining', step: 'security-check' }, ({ self }) => {
  checkPerson();
  return goOn(self, 'security-check', 'name');
});
