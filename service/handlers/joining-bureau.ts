import type { IdentityData, JoinAddress, NextStep, QuestionSet } from '../../contract/joining.ts';
import { captchaProblem } from '../core/captcha.ts';
import { codes } from '../core/codes.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../core/registry.ts';
import { type Member, state } from '../core/state.ts';
import { goOn } from './joining.ts';

const joining = { by: 'joining', plan: 'basic' } as const;

/** The credit bureau's answers to the sample SSNs from 987-65-4321 on. All other SSNs match. */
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
export const bureauAnswer = ({ ssn }: Member): string => answers[ssn.slice(-4)] ?? 'match';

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

on(
  'join-ssn',
  ({ self, data: { ssn, allow_report } }) => {
    if (!allow_report)
      refuse('validation error', { errors: [{ message: 'Please allow us to get your credit report.' }] });
    if (!/^\d{9}$/.test(ssn))
      refuse('validation error', { errors: [{ parameterName: 'SSN', message: 'Please enter all 9 digits' }] });
    self.ssn = ssn;
    // With another SSN, the bureau has to check the person again, even if they had already passed.
    if (!self.signon.full) self.registrationStatus = 'ssn';
    const answer = bureauAnswer(self);
    if (answer === 'thin file') {
      goOn(self, 'income');
      return { next: 'addtlq' };
    }
    return goOn(self, answer in sets ? 'authques' : 'income');
  },
  joining,
);

on(
  'get-auth-questions',
  ({ self, data }) => {
    if (data.ssn) self.ssn = data.ssn;
    if (!self.ssn) refuse('ssn needed');
    return sets[bureauAnswer(self)] ?? refuse('no questions');
  },
  joining,
);

on(
  'join-authques',
  ({ self, data: { questions, key } }): NextStep & Partial<QuestionSet> => {
    const [first] = questions;
    if (key === sets['passcode']?.key) return sets['typed'] ?? {};
    if (first?.userInputAnswer === 'NEWPIN') return {};
    const right =
      key === sets['typed']?.key
        ? first?.userInputAnswer === codes.passcode
        : questions.every(({ answerChoiceId }) => answerChoiceId === '1');
    if (right) {
      state.bureauTries[self.privateId] = 0;
      return goOn(self, 'income');
    }
    // The tries are counted here, because the client's own count can't be trusted.
    const tries = (state.bureauTries[self.privateId] ?? 0) + 1;
    state.bureauTries[self.privateId] = tries;
    if (tries < 5) return refuse(key === sets['typed']?.key ? 'invalid passcode' : 'wrong answers');
    self.registrationStatus = 'duplicate';
    return { next: 'notice', data: { type: 'too_many_authentication_tries' } };
  },
  joining,
);

/** In the sample, apartment numbers have at most three characters. Members can insist on another one. */
export function checkApartment({ aptno, addrbypass }: JoinAddress): void {
  if (aptno && !addrbypass && !/^#?\w{1,3}$/.test(aptno)) refuse('invalid apartment');
}

const again = (self: Member, data: IdentityData): NextStep => {
  checkApartment(data);
  const { ssn } = data;
  self.ssn = ssn;
  self.registrationStatus = 'authques';
  // In the sample, the corrected data always matches. The member then has to answer the bureau's questions.
  if (!(bureauAnswer(self) in sets)) self.ssn = `${ssn.slice(0, -4)}4321`;
  return { next: 'authques' };
};
on('join-reverify', ({ self, data }) => again(self, data), joining);
on('join-revalidate', ({ self, data }) => again(self, data), joining);

on(
  'join-security-check',
  ({ self, data }) => {
    const problem = captchaProblem(data.captcha);
    return problem ? refuse(problem) : goOn(self, 'name');
  },
  joining,
);
