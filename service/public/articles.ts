import type { SeedArticle } from '../seed/education-article.ts';
import { answers, guides } from '../seed/education-guides.ts';
import { reviews, studies } from './studies.ts';

/** The people who check articles before they appear, and what they do. Authors have profiles instead. */
export const checkers: Record<string, string> = {
  'Odette Varga': 'Teaches household finance',
  'Leland Oakes': 'Former bank examiner',
  'Wilhelmina Park': 'Teaches accounting',
};

/** The newest first. */
export const articles: SeedArticle[] = [...guides, ...answers, ...studies, ...reviews].sort((a, b) =>
  b.day.localeCompare(a.day),
);

/** The articles that readers open most. */
export const popular = ['credit-utilization', 'freeze-or-fraud-alert', 'fifty-dollars-more', 'is-my-money-insured'];

const ink = ['#1b275f', '#24357e', '#2b3b88'];
const blades = ['#4f67c0', '#8198e8', '#a3bcfc', '#ffdcc5', '#fab688', '#f49f6c'];

const imageOf = (svg: string): string => `data:image/svg+xml,${encodeURIComponent(svg)}`;

/** A line drawing on a tile of 40 by 40. */
export const iconOf = (path: string): string =>
  imageOf(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><path d="M0 0h40v40H0z" fill="${ink[0]}"/>` +
      `<path d="${path}" fill="none" stroke="${blades[4]}" stroke-width="2.5" stroke-linecap="round" stroke-linejoin="round"/></svg>`,
  );

/** A picture for an article: the feather, each time from another side. */
export function pictureOf(slug: string): string {
  const seed = [...slug].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 9973, 7);
  const [turn, flip, count] = [(seed % 34) - 8, seed % 2 ? 1 : -1, 4 + (seed % 3)];
  const strokes = Array.from({ length: count }, (_, i) => {
    const [x, y, wide] = [250 + 22 * i - (seed % 5) * 12, 150 - 34 * i, 9 + i * 2.5];
    const path = `M-20 190Q${x * 0.5} ${200 - 12 * i} ${x} ${y}q${wide} ${-wide * 0.4} ${wide * 0.5} ${wide}Q${x * 0.54} ${208 - 8 * i}-20 190Z`;
    return `<path d="${path}" fill="${blades[(i + seed) % blades.length]}"/>`;
  });
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180"><path d="M0 0h320v180H0z" fill="${ink[seed % 3]}"/>` +
    `<g transform="translate(160 90)scale(${flip} 1)rotate(${turn})translate(-160 -90)">${strokes.join('')}</g></svg>`;
  return imageOf(svg);
}
