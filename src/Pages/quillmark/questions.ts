import { globalName, globalNameMessage } from '../../shared/util/validators';

export type Answer = string | number | boolean | readonly string[] | null | undefined;
export type Answers = Readonly<Record<string, Answer>>;
type Option = readonly [value: string, text: string];

interface Common {
  name: string;
  text: string;
  /** A text below the field. */
  hint?: string;
  /** The name of an answer that becomes true when the member wants to change what the hint describes. */
  edit?: string;
  optional?: boolean;
}

/** A "switch" shows all of its options at once, a "choice" opens a list. */
export type Question = Common &
  (
    | { kind: 'switch'; options: readonly (Option | readonly [value: boolean, text: string])[] }
    | { kind: 'choice'; options: readonly Option[]; disabled?: boolean }
    | { kind: 'several'; options: readonly Option[]; counted: string }
    /** Suggestions that contain the typed text are offered. */
    | { kind: 'text'; example?: string; suggested?: readonly string[] }
    | { kind: 'dollars' | 'number' | 'percent'; max: number; min?: number; low?: string }
  );

export const yes_no = [
  [true, 'Yes'],
  [false, 'No'],
] as const;

const missing: Record<Question['kind'], string> = {
  switch: 'Please select an option',
  choice: 'Please select an option',
  several: 'Please select an option',
  text: 'Please enter a name.',
  dollars: 'Please enter an amount.',
  number: 'Please enter a number.',
  percent: 'Please enter a number.',
};

const isEmpty = (answer: Answer): boolean =>
  answer === undefined || answer === null || (typeof answer === 'string' && !answer.trim());

function problemOf(question: Question, answer: Answer): string {
  if (isEmpty(answer)) return question.optional ? '' : missing[question.kind];
  if (question.kind === 'text' && !globalName.test(String(answer))) return globalNameMessage;
  const lowest = 'min' in question ? question.min : undefined;
  return lowest !== undefined && Number(answer) < lowest
    ? ('low' in question && question.low) || `Please enter ${lowest} or more.`
    : '';
}

/** The errors by the question's name, in the order of the questions. */
export const problemsOf = (questions: readonly Question[], answers: Answers): Record<string, string> =>
  Object.fromEntries(
    questions.flatMap((question) => {
      const problem = problemOf(question, answers[question.name]);
      return problem ? [[question.name, problem]] : [];
    }),
  );

/**
 * The answers, with a value for each question: a form has no field for undefined. Texts begin empty, because an input
 * that begins with null gives numbers.
 */
export const withFields = (questions: readonly Question[], answers: Answers): Answers => ({
  ...answers,
  ...Object.fromEntries(questions.map(({ kind, name }) => [name, answers[name] ?? (kind === 'text' ? '' : null)])),
});
