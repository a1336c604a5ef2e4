import type { AuthorProfile } from '../../../contract/profiles.ts';

const atLeast = 7;

export interface Sample {
  permalink: string;
  text: string;
}

/** All articles. If there are fewer than seven, answers fill the gap. */
export const workSample = ({
  articles,
  answers_pages,
}: Pick<AuthorProfile, 'articles' | 'answers_pages'>): Sample[] => [
  ...articles.map(({ permalink, title }) => ({ permalink, text: title })),
  ...answers_pages
    .slice(0, Math.max(0, atLeast - articles.length))
    .map(({ permalink, question }) => ({ permalink, text: question })),
];

/** The writer's first name. If the name begins with a space, all of it is used. */
export const writerName = (name: string): string => name.split(' ')[0] || name;

/** The possessive: "Edith Marlowe’s", "James’". */
export const nameWithS = (name: string): string => `${name}’${name.endsWith('s') ? '' : 's'}`;
