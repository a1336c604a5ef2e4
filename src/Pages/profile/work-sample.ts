import type { AuthorProfile } from '../../../contract/profiles.ts';

const atLeast = 7;

export interface Sample {
  permalink: string;
  text: string;
}

/** All articles, and answers where there are fewer than seven of them. */
export const workSample = ({
  articles,
  answers_pages,
}: Pick<AuthorProfile, 'articles' | 'answers_pages'>): Sample[] => [
  ...articles.map(({ permalink, title }) => ({ permalink, text: title })),
  ...answers_pages
    .slice(0, Math.max(0, atLeast - articles.length))
    .map(({ permalink, question }) => ({ permalink, text: question })),
];

/** By the first name; a name that begins with a blank is used whole. */
export const writerName = (name: string): string => name.split(' ')[0] || name;

/** "Edith Marlowe’s", "James’". */
export const nameWithS = (name: string): string => `${name}’${name.endsWith('s') ? '' : 's'}`;
