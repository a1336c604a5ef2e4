/*
 * Builds three lists of short expert answers, for cards, accounts and loans, by passing a name, a
 * title, a question and an answer to `expert`. The lists are made once on import, and each begins
 * with the same question.
 */
import { expert } from './education-guides.ts';

/**
 * Shared, so that a new wording reaches all three lists at once.
 */
const first = 'What should I look at first?';

/** What experts say about choosing a card, an account and a loan. */
export const cardExperts = [
  expert(
    'Inés Calderwood',
    'Researches consumer credit',
    first,
    'Whether you pay in full each month. If you do, the interest doesn’t matter, and the rewards do. If you don’t, it is the other way around.',
  ),
  expert(
    'Marcus Thornbury',
    'Credit counselor',
    'Does it hurt my score to apply?',
    'By a few points for some months. Two or three applications in one week look worse than one, so choose before you apply.',
  ),
  expert(
    'Priya Nandakumar',
    'Financial coach',
    'When is an annual fee worth it?',
    'When you would buy what the card gives you anyway. Take last year’s statements, and count.',
  ),
];

/**
 * The figures in the first answer belong together: $5 a month is $60 a year, and 4% of $1,500 is
 * $60 too. Change one, and the others have to follow.
 */
export const accountExperts = [
  expert(
    'Leland Oakes',
    'Former bank examiner',
    first,
    'The fees, then the rate. A fee of $5 a month eats the interest of $1,500 at 4%.',
  ),
  expert(
    'Wilhelmina Park',
    'Teaches accounting',
    'How much should be in it?',
    'In a checking account, a month of what you spend. Anything more earns something in savings.',
  ),
];

/**
 * The same two people as in `accountExperts`, with their names and titles written out again, so a
 * change to either has to be made in both lists.
 */
export const loanExperts = [
  expert(
    'Leland Oakes',
    'Former bank examiner',
    first,
    'The APR, because it includes the fees. Then what you pay in total, and only then what you pay each month.',
  ),
  expert(
    'Wilhelmina Park',
    'Teaches accounting',
    'How long should it run?',
    'As short as you can afford. Each further year makes the payment smaller, and the loan more expensive.',
  ),
];
