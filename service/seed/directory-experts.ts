/*
 * Holds the expert answers shown for choosing a bank, advisor, insurer, attorney, mortgage lender
 * or real estate agent, two for each directory. Everything is built once, when the module loads:
 * each call to `expert` turns four plain strings into a finished entry. The `Record` over
 * `DirectoryName` makes the compiler ask for a list under each directory name, so a name added to
 * the contract needs its answers here too. An expert who answers in more than one directory is
 * typed out again each time, so a changed job title has to be changed in each place, and in the
 * list of experts in the guides.
 */
import type { ExpertEntry } from '../../contract/experts.ts';
import type { DirectoryName } from '../../contract/institutions.ts';
import { expert } from './education-guides.ts';

/**
 * Opens each of the six lists, so the first question reads the same in each directory. It says
 * "one" rather than bank or attorney because the same text has to fit them all.
 */
const choose = 'How do I choose one?';
/**
 * Shared by the advisor and real estate lists, where it takes the second place. The other four ask
 * something of their own there.
 */
const warning = 'What should make me leave?';

/** What experts say about choosing well, for each directory. */
export const directoryExperts: Record<DirectoryName, ExpertEntry[]> = {
  banks: [
    expert(
      'Leland Oakes',
      'Former bank examiner',
      choose,
      'Write down what you did at your bank last month. The right one does that for free, and everything else hardly matters.',
    ),
    expert(
      'Wilhelmina Park',
      'Teaches accounting',
      'Bank or credit union?',
      'A credit union is often cheaper for loans, a bank has more ATMs. Nothing keeps you from having an account at both.',
    ),
  ],
  'financial-advisors': [
    expert(
      'Inés Calderwood',
      'Researches consumer credit',
      choose,
      'Ask who pays them. An advisor who lives on what you pay has no reason to sell you anything.',
    ),
    expert(
      'Priya Nandakumar',
      'Financial coach',
      warning,
      'A promise. Nobody knows what markets do next year, and the good ones say so.',
    ),
  ],
  insurances: [
    expert(
      'Marcus Thornbury',
      'Credit counselor',
      choose,
      'Get three quotes for the same coverage on the same day, then read what people who had a claim say.',
    ),
    expert(
      'Odette Varga',
      'Teaches household finance',
      'How high should the deductible be?',
      'As high as what you could pay tomorrow without borrowing. Above that, you are saving on the wrong thing.',
    ),
  ],
  attorneys: [
    expert(
      'Marcus Thornbury',
      'Credit counselor',
      choose,
      'Tell two of them the same story. Take the one whose questions surprise you.',
    ),
    expert(
      'Inés Calderwood',
      'Researches consumer credit',
      'What does the first talk cost?',
      'Often nothing. Ask before you go, and ask what the next hour costs.',
    ),
  ],
  mortgages: [
    expert(
      'Leland Oakes',
      'Former bank examiner',
      choose,
      'By the fees. Rates are much the same on the same day, and fees differ by thousands.',
    ),
    expert(
      'Priya Nandakumar',
      'Financial coach',
      'When do I ask for the loan?',
      'Before you look at houses. Sellers listen to people who can pay.',
    ),
  ],
  'real-estate': [
    expert(
      'Wilhelmina Park',
      'Teaches accounting',
      choose,
      'Ask for the last five houses that they sold, and look at how long each one took.',
    ),
    expert(
      'Odette Varga',
      'Teaches household finance',
      warning,
      'Haste. Somebody who wants you to sign today works for the other side, or for themselves.',
    ),
  ],
};
