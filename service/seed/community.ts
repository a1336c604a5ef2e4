/*
 * Builds the questions and answers that the pages start with. The lists are templates without ids,
 * days or addresses; `seedCommunity` runs them through one inner helper, which adds those and
 * appends to two flat arrays. It goes through the institutions first, then the directory and rate
 * pages, then one article. Ids come from a running count, so the order of these steps and the
 * length of each list decide which question gets which id. Days are counted back from today.
 */
import type { DirectoryName, Eligibility } from '../../contract/institutions.ts';
import { dayFromNow } from '../core/clock.ts';
import { institutions, isPerson } from './institutions.ts';

/** Something that was written in public. `member` is the private id of the member who can change it. */
export interface StoredPost {
  id: string;
  author: string;
  /**
   * Left out on everything seeded here, so no seeded post has a member who can change it.
   */
  member?: string;
  /** The text exactly as it was typed. */
  text: string;
  day: string;
}

export interface StoredComment extends StoredPost {
  /** The id of the post that this comment is below. */
  below: string;
}

/**
 * In an answer, the inherited `below` holds the id of a question: `q1` for the answer `q1a2`.
 */
export interface StoredAnswer extends StoredComment {
  title?: string;
}

export interface StoredQuestion extends StoredPost {
  /** The address of the page on which the question was asked. */
  uri: string;
  details?: string;
  category?: string;
}

/** What members and visitors say in public, except for the reviews, which are stored with each member. */
export interface Community {
  comments: StoredComment[];
  questions: StoredQuestion[];
  /**
   * Kept flat beside the questions, not nested in them. The answers to a question are those whose
   * `below` equals its id.
   */
  answers: StoredAnswer[];
  /** What visitors and members said about themselves to find out which credit unions they can join. */
  eligibility: Record<string, Eligibility>;
}

/**
 * A question before it has an id, a day, an author or an address. One such object serves many
 * pages, so `seedCommunity` copies its fields into a new record for each page instead of storing
 * the object itself.
 */
interface SeededQuestion {
  text: string;
  details?: string;
  category?: string;
  /**
   * All three parts are strings, so the compiler won't notice when two are swapped.
   * `seedCommunity` takes them apart in this order.
   */
  answers: [author: string, title: string, text: string][];
}

/**
 * The position in a list sets the age: each entry is dated 31 days before the one above it, so the
 * newest goes first. These four come out as 9, 40, 71 and 102 days ago.
 */
const bank_questions: SeededQuestion[] = [
  {
    text: 'How long does a transfer to another bank take?',
    category: 'Accounts',
    answers: [
      [
        'Priya Lindgren',
        'Family Financial Planner',
        'One to two business days.\nAnything sent after the evening cut-off, or on a Friday, goes out on the next business day.',
      ],
      [
        'Ruben H.',
        '',
        'Mine was there the next morning. The first one took a day longer, while they checked the account.',
      ],
      ['Ada M.', '', 'Ask for a wire if it has to be today. It costs a fee.'],
      ['Colm D.', '', 'Two days here, both times.'],
    ],
  },
  {
    text: 'Can I open a joint account online?',
    details: 'My wife is out of the country until spring.',
    category: 'Accounts',
    answers: [
      [
        'Marcus Oyelaran',
        'Investment Advisor',
        'Yes. Each of you signs on your own phone, on different days if need be.',
      ],
    ],
  },
  {
    text: 'Is my money insured if I hold more than $250,000?',
    category: 'Safety',
    answers: [
      [
        'Nora Silverwood',
        'Fee-Only Financial Planner',
        'Up to $250,000 for each owner and kind of account. A joint account of two people is covered up to $500,000.',
      ],
    ],
  },
  { text: 'Do they charge a fee for using ATMs abroad?', category: 'Fees', answers: [] },
];

/**
 * Each insurer takes two ids from the running count, where a bank takes four.
 */
const insurer_questions: SeededQuestion[] = [
  {
    text: 'How long does it take to get a claim paid?',
    details: 'A branch fell on my car.',
    category: 'Something else',
    answers: [
      [
        'Rosalind Baker',
        'Independent Insurance Agent',
        'Usually one to three weeks.\nTake pictures before anything is moved, and keep the receipts: missing paperwork is what takes the longest.',
      ],
      ['Ruben H.', '', 'Nine days from the first call to the check.'],
    ],
  },
  {
    text: 'Do I pay less if I insure my home and my car with the same company?',
    category: 'Fees',
    answers: [
      [
        'Emeka Strand',
        'Insurance Agent, Strand Agency',
        'Most companies give a discount on both. Still, compare the total with that of two separate policies.',
      ],
    ],
  },
];

/**
 * The second entry has an empty list of answers: it is stored as a question and adds nothing to
 * `answers`.
 */
const lender_questions: SeededQuestion[] = [
  {
    text: 'How long is the rate they offered me good for?',
    category: 'First steps',
    answers: [
      [
        'Priya Lindgren',
        'Family Financial Planner',
        'Only until the next morning, unless you lock it. Most lenders lock a rate for 30 to 60 days.',
      ],
      ['Ada M.', '', 'Mine was locked for 45 days. Ask what it costs to extend that if the closing is delayed.'],
    ],
  },
  { text: 'Can I pay the loan off early without a fee?', category: 'Fees', answers: [] },
];

/** People ask each kind of company something else. */
const company_questions: Partial<Record<DirectoryName, SeededQuestion[]>> = {
  banks: bank_questions,
  insurances: insurer_questions,
  mortgages: lender_questions,
};

/**
 * Used for whoever `isPerson` accepts, whatever their directory, because that test comes before
 * the lookup by directory.
 */
const person_questions: SeededQuestion[] = [
  {
    text: 'What should I bring to the first meeting?',
    category: 'First steps',
    answers: [
      [
        'Dario Pennington',
        'Debt Counselor',
        'Your last two pay stubs and a list of what you owe. The rest can follow.',
      ],
      ['Lena F.', '', 'I came with nothing but questions, and that was fine too.'],
    ],
  },
  {
    text: 'Is the first conversation free?',
    category: 'Fees',
    answers: [['Ruben H.', '', 'It was for me. They told me beforehand what would cost something, and how much.']],
  },
];

/** In the directories, people ask how to choose. */
const directory_questions: Record<string, SeededQuestion[]> = {
  banks: [
    {
      text: 'What is the difference between a bank and a credit union?',
      category: 'Basics',
      answers: [
        [
          'Nora Silverwood',
          'Fee-Only Financial Planner',
          'A credit union belongs to its members, and only takes the people it was founded for. Loans often cost a little less there, while banks tend to have more branches.',
        ],
      ],
    },
  ],
  'financial-advisors': [
    {
      text: 'What does “fee-only” mean?',
      category: 'Fees',
      answers: [
        [
          'Priya Lindgren',
          'Family Financial Planner',
          'That only you pay the advisor. Nobody else pays them, whatever you buy afterwards.',
        ],
      ],
    },
  ],
  attorneys: [
    {
      text: 'Does the first call cost anything?',
      category: 'Fees',
      answers: [
        ['Lena F.', '', 'It didn’t with mine. Ask when you make the appointment, and ask how they bill the rest.'],
      ],
    },
  ],
};
/** Below lists of rates, people ask what the figures mean. */
const rate_questions: Record<string, SeededQuestion[]> = {
  'savings-accounts': [
    {
      text: 'Can the bank lower the rate after I have opened the account?',
      category: 'Rates',
      answers: [
        [
          'Nora Silverwood',
          'Fee-Only Financial Planner',
          'Yes, on any day. Only a certificate of deposit keeps its rate, for as long as you leave the money there.',
        ],
      ],
    },
  ],
  'checking-accounts': [
    {
      text: 'How do I avoid the monthly fee?',
      category: 'Fees',
      answers: [['Ada M.', '', 'Mine is waived as long as my pay goes there. Others ask for a minimum balance.']],
    },
  ],
  'mortgage-rates': [
    {
      text: 'Why is the APR higher than the rate?',
      category: 'Rates',
      answers: [
        [
          'Priya Lindgren',
          'Family Financial Planner',
          'It includes what the lender charges for the loan. That makes it the better figure to compare offers with.',
        ],
      ],
    },
  ],
  'home-equity-loans': [
    {
      text: 'What is the difference between the loan and the line of credit?',
      category: 'Basics',
      answers: [
        [
          'Marcus Oyelaran',
          'Investment Advisor',
          'The loan comes all at once, at a fixed rate. From the line you take what you need, when you need it, and its rate can change.',
        ],
      ],
    },
  ],
  'car-loans': [
    {
      text: 'Is the dealer’s loan worse than the bank’s?',
      category: 'Basics',
      answers: [['Colm D.', '', 'Not always. I went there with an offer from my credit union, and they beat it.']],
    },
  ],
  'personal-loans': [
    {
      text: 'Does it hurt my score to compare offers?',
      category: 'Credit',
      answers: [
        [
          'Dario Pennington',
          'Debt Counselor',
          'Not as long as you only ask for your rate. The application itself costs a few points for some months.',
        ],
      ],
    },
  ],
};
/**
 * Without a category here, the stored question has no such key at all.
 */
const article_questions: SeededQuestion[] = [
  {
    text: 'Does it count when I pay the card in full each month?',
    answers: [
      [
        'Priya Lindgren',
        'Family Financial Planner',
        'Yes. The bureaus usually get the balance of your statement, and they don’t see that you pay it a week later.',
      ],
    ],
  },
];

/** Every profile of one kind starts with the same questions. */
export function seedCommunity(): Community {
  // Filled by `ask` over all its calls. Its length doubles as the id counter, so nothing may be
  // removed while seeding, or an id could be given twice.
  const questions: StoredQuestion[] = [];
  const answers: StoredAnswer[] = [];
  // Turns one list into records for one address. The first question is dated 9 days ago and its
  // answers 8, 7, 6 and so on; the second question 40 days ago, with its first answer at 39.
  // Answers thus come after their question, but a ninth answer to the first question would fall on
  // today and a tenth on tomorrow.
  const ask = (uri: string, list: SeededQuestion[]): void =>
    list.forEach(({ answers: given, ...question }, i) => {
      // Has to be read before the push, which changes the length. The answers need the same value,
      // both for their own ids and for `below`.
      const id = `q${questions.length + 1}`;
      // `question` is what remains once `answers` is taken out, so the nested tuples stay out of
      // the record. It is spread last: a template field with the name of one set here would win.
      questions.push({ id, uri, author: 'Lena F.', day: dayFromNow(-9 - 31 * i), ...question });
      // Answers are numbered from 1 within their question, so ids such as `q1a1` and `q2a1` stay
      // distinct without a second counter.
      given.forEach(([author, title, text], j) =>
        answers.push({ id: `${id}a${j + 1}`, below: id, author, title, text, day: dayFromNow(-8 - 31 * i + j) }),
      );
    });
  // The ids follow the order of `institutions`. If a bank came first and a person second, they
  // would get `q1` to `q4` and `q5` to `q6`; another bank put in front would shift all of these by
  // four.
  for (const institution of institutions) {
    const asked = isPerson(institution) ? person_questions : company_questions[institution.directory];
    // A company whose directory has no list gives undefined above. The empty list then adds no
    // questions and uses up no ids.
    ask(`/profile/${institution.id}i`, asked ?? []);
  }
  // The records are merged by key, so a page named in both would keep only its rate questions, not
  // the two lists joined. No key is shared at present.
  for (const [base, list] of Object.entries({ ...directory_questions, ...rate_questions })) ask(`/${base}`, list);
  ask('/edu/credit-utilization', article_questions);
  return { comments: [], questions, answers, eligibility: {} };
}
