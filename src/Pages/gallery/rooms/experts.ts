/*
 * Shows experts and their answers from one made-up set. Six answers are generated from a list of
 * subjects, and each expert borrows one of them, while the question samples get the whole list.
 */
import { Component } from '@angular/core';
import type { ExpertAnswer, ExpertEntry } from '../../../../contract/experts.ts';
import { ExpertAnswersComponent, PopularQuestion } from '../../../shared/experts/expert-answers';
import { ExpertsGalleryComponent } from '../../../shared/experts/experts-gallery';
import type { GalleryEntry } from '../gallery-entry';

const answers: ExpertAnswer[] = ['a card', 'a loan', 'a mortgage', 'an account', 'a transfer', 'a report'].map(
  (what) => ({
    QUESTION: `When do I need ${what}?`,
    ANSWER: '<p>When you have compared, and know what it <b>costs</b>.</p>',
  }),
);
const names = ['Odette Varga', 'Marcus Thornbury', 'Priya Nandakumar'];
/**
 * slice makes a list of one, so the second expert gets the question about a loan. A seventh expert
 * would get an empty list.
 */
const experts: ExpertEntry[] = names.map((AUTHOR, i) => ({
  AUTHOR,
  HASHTAG: `expert-${i}`,
  TITLE: 'Financial coach',
  ANSWERS: answers.slice(i, i + 1),
}));

/**
 * There are three experts but max-experts is 2, so the limit has something to act on.
 */
@Component({
  imports: [ExpertsGalleryComponent],
  template: '<experts-gallery max-experts="2" no-scroll-all [data]="experts" />',
})
class Gallery {
  protected readonly experts = experts;
}

@Component({ imports: [ExpertAnswersComponent], template: '<expert-answers [data]="answers" />' })
class Questions {
  protected readonly answers = answers;
}

/**
 * The second element gets no data, only the asyncdata flag.
 */
@Component({
  imports: [PopularQuestion],
  template: '<popular-question [data]="answers" /><popular-question asyncdata />',
  styles: 'popular-question + popular-question { margin-top: 20px }',
})
class Popular {
  protected readonly answers = answers;
}

export const entries: GalleryEntry[] = [
  { name: 'Experts', component: Gallery },
  { name: 'Questions', component: Questions },
  { name: 'Popular question', component: Popular },
];
