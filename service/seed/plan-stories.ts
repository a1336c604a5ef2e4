/*
 * Holds the fixed texts with which the paid plans are presented: a rating, reviews, questions, a
 * comparison with two groups of other apps, and answers by experts. Everything is one constant
 * that is built once, when the module loads. Its comparison rows go through `compared`, which
 * turns a single word into the two flags of a row. Most row names are read from `planFeatures`, so
 * a feature that is renamed there changes here too. Some answers contain HTML tags, so new texts
 * have to escape characters such as < and &.
 */
import { planFeatures } from '../../contract/plan-features.ts';
import type { PlanStories } from '../../contract/plans.ts';

/**
 * A row says only which of the others have the feature, and has no flag for our own plans. The
 * letters are the keys of `competitors` below: 'b' gives competitor_a false and competitor_b true,
 * so only "Other paid apps" have it, and 'none' gives false twice.
 */
const compared = (feature: string, who: 'both' | 'a' | 'b' | 'none'): PlanStories['companyCompares'][number] => ({
  feature,
  competitor_a: who === 'both' || who === 'a',
  competitor_b: who === 'both' || who === 'b',
});

/**
 * The names in `companyCompares` are looked up while this object is built, so a key that is no
 * longer in `planFeatures` would throw on import, not when the texts are shown. "Investments" is
 * written out and doesn't follow a change there. Rows, reviews and questions keep the order in
 * which they stand here.
 */
export const planStories: PlanStories = {
  rating: { stars: 4.7, as_of: 'As of Sept 2024' },
  reviews: [
    {
      rating: 5,
      heading: 'Found $38 a month in a week',
      review:
        'Two subscriptions that I had forgotten, and a gym that I left last spring. The list of recurring payments alone has paid for the plan until next year.',
      reviewer: 'Odile R.',
    },
    {
      rating: 4.5,
      heading: 'One place for both of us',
      review:
        'My partner sees the same budget that I do, and nobody has to ask who paid the electricity. I would like a few more colors for the categories.',
      reviewer: 'Kofi A.',
    },
    {
      rating: 5,
      heading: 'The rent counts at last',
      review:
        'I have paid my rent on time for nine years and had nothing to show for it. Now it is on my TransUnion report.',
      reviewer: 'Marisol P.',
    },
  ],
  questions: [
    {
      question: 'What is free, and what isn’t?',
      answer:
        'Your score, your report, budget, goals, net worth and the list of your subscriptions are free. Premium adds accounts that sync automatically, identity monitoring and the credit builder.',
    },
    {
      question: 'Can I cancel?',
      answer: 'At any time, in your billing settings. You keep all features until the end of what you have paid for.',
    },
    {
      question: 'Is my bank login safe?',
      answer:
        'We never see it. You sign in with your bank, and your bank gives us <b>the right to read</b>. Money only moves if you schedule a payment or turn on autopay.',
    },
    {
      question: 'What is the difference between Premium and Premium+?',
      answer:
        'Premium+ has all of Premium, text messages about new names, new bank accounts and court records, and priority support.',
    },
  ],
  competitors: { a: 'Other free apps', b: 'Other paid apps' },
  companyCompares: [
    compared(planFeatures['credit-score'].name, 'a'),
    compared(planFeatures.budget.name, 'both'),
    compared(planFeatures['automatic-sync'].name, 'both'),
    compared(planFeatures.recurring.name, 'b'),
    compared(planFeatures['net-worth'].name, 'b'),
    compared('Investments', 'b'),
    compared(planFeatures['credit-lock'].name, 'none'),
    compared(planFeatures['credit-builder'].name, 'none'),
    compared(planFeatures['dark-web-monitoring'].name, 'none'),
    compared(planFeatures['account-sharing'].name, 'b'),
  ],
  experts: [
    {
      HASHTAG: 'ines-moreau',
      AUTHOR: 'Ines Moreau',
      TITLE: 'Financial Counselor',
      ANSWERS: [
        {
          QUESTION: 'What should somebody look at first?',
          ANSWER:
            '<p>What leaves the account automatically. Most people are surprised by one subscription in three, and it takes ten minutes.</p>',
        },
      ],
    },
    {
      HASHTAG: 'dev-raman',
      AUTHOR: 'Dev Raman',
      TITLE: 'Identity Theft Investigator',
      ANSWERS: [
        {
          QUESTION: 'How do I notice that my data was stolen?',
          ANSWER:
            '<p>Usually by a small thing: a letter that doesn’t come, an inquiry you don’t recognize. If you find out on the same day, you lose far less.</p>',
        },
      ],
    },
  ],
};
