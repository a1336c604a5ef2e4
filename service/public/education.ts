/*
 * Builds the data for the education pages from the seeded articles: the landing page, paged lists
 * by kind and single articles. These views filter the same `articles` array without sorting it, so
 * its order decides what stands on which page and which articles are neighbours. Addresses made by
 * `addressOf` go into tiles, links and the lookup of questions, while pictures are found by the
 * bare slug. `hotelPrograms` stands apart and ranks a small fixed table by yearly spending.
 */
import type { EduArticle, EduLanding, EduLink, EduListing, EduTile, HotelPrograms } from '../../contract/education.ts';
import type { EduPerson } from '../../contract/experts.ts';
import { cardById, cardRecord } from '../offers/cards.ts';
import { showDay } from '../core/clock.ts';
import { official } from '../seed/education-guides.ts';
import { questionsPage } from './questions.ts';
import type { SeedArticle } from '../seed/education-article.ts';
import { articles, checkers, iconOf, pictureOf, popular } from './articles.ts';
import { authors } from '../seed/profiles.ts';
import type { Reader } from './membership.ts';

export const addressOf = ({ slug }: SeedArticle): string => `/edu/${slug}`;
const linkOf = (article: SeedArticle): EduLink => ({ url: addressOf(article), label: article.title });
/**
 * The `slug` of a tile holds the whole address, such as `/edu/some-article`, not the bare slug of
 * the seed.
 */
const tileOf = (article: SeedArticle): EduTile => ({
  slug: addressOf(article),
  title: article.title,
  image: pictureOf(article.slug),
});

/**
 * The keys must equal the `kind` of the articles, because `listing` filters by them. Guides have
 * no entry, so they have no list of their own here.
 */
const lists = {
  studies: { title: 'Studies', url: '/latest-studies' },
  reviews: { title: 'Editors’ Reviews', url: '/latest-reviews' },
  aw: { title: 'Answers', url: '/answers' },
};
const related: EduLink[] = [
  ...Object.values(lists).map(({ title, url }) => ({ url, label: title })),
  { url: '/edu', label: 'All articles' },
];
const related_cat_title = 'More to Read';

export function landing(): EduLanding {
  const of = (kind: SeedArticle['kind']) => articles.filter((article) => article.kind === kind);
  return {
    studies: of('studies').map(tileOf),
    rw: of('reviews').map(tileOf),
    guides: of('guides').map(tileOf),
    aw: of('aw').map(({ slug, title }) => ({ slug: `/edu/${slug}`, title })),
    bp: official,
  };
}

/** Links to pages where readers can use what they have read about. */
const tools = [
  { link: '/credit-report', icon: iconOf('M7 27a13 13 0 0 1 26 0M20 27l6-8'), alt: 'Your credit report' },
  { link: '/budget', icon: iconOf('M10 29V19M20 29V11M30 29v-6'), alt: 'Your budget' },
  { link: '/goals', icon: iconOf('M12 32V9h17l-5 6 5 6H12'), alt: 'Your goals' },
];

const page_length = 2;

/**
 * Pages count from 1. A page past the end has no posts and no older link, but still a newer one.
 * Popular articles follow the order of `popular`, and a slug without an article drops out.
 */
export function listing(kind: keyof typeof lists, page: number): EduListing {
  const { title, url } = lists[kind];
  const all = articles.filter((article) => article.kind === kind);
  // With five articles, page 2 starts at index 2 and shows 2 and 3. As 4 < 5, it links to page 3
  // as older, and its newer link is the plain address without `?page=1`. Page 3 starts at 4 and
  // has no older link.
  const from = (page - 1) * page_length;
  return {
    title,
    thumbnail: pictureOf(kind),
    posts: all.slice(from, from + page_length).map((article) => ({
      slug: addressOf(article),
      title: article.title,
      content: `<p>${article.sub_title ?? article.parts[0]?.[0] ?? ''}</p>${/^<p>.*?<\/p>/.exec(article.parts[0]?.[1] ?? '')?.[0] ?? ''}`,
    })),
    ...(from + page_length < all.length && { pagination_older: `${url}?page=${page + 1}` }),
    ...(page > 1 && { pagination_newer: page > 2 ? `${url}?page=${page - 1}` : url }),
    popularArticles: popular.flatMap((slug) => articles.filter((article) => article.slug === slug)).map(linkOf),
    related_cat_title,
    relatedCategories: related.filter((link) => link.url !== url),
    icon_links: tools,
  };
}

/**
 * Names are matched exactly. The profile link joins the simplified name and the id, so "Jane Doe"
 * with id 7 gets `/profile/jane-doe-7i`.
 */
export function personOf(name: string): EduPerson {
  const writer = authors.find((author) => author.name === name);
  // Somebody who isn't an author gets no link, only the title listed in `checkers`.
  if (!writer) return { name, title: checkers[name] };
  return {
    name,
    title: writer.job_title,
    link: `/profile/${name.toLowerCase().replace(/\W+/g, '-')}-${writer.id}i`,
    about: writer.userdesc ?? undefined,
  };
}

/**
 * Both the contents list and the headings take their anchors from here, so the two match. "Fees &
 * Costs" gives `fees-costs`. Headings of one article must differ after this, or their links lead
 * to the same anchor.
 */
const nameOf = (heading: string): string => heading.toLowerCase().replace(/\W+/g, '-');

/** The content, with links to its parts if there are several. */
function contentOf({ parts }: SeedArticle): string {
  const list = parts.map(
    ([heading]) => `<li><a href="#${nameOf(heading)}" data-jump-to="${nameOf(heading)}">${heading}</a></li>`,
  );
  const text = parts.map(
    ([heading, markup]) =>
      `<a name="${nameOf(heading)}"></a><h2 data-name="${nameOf(heading)}" tabindex="-1">${heading}</h2>${markup}`,
  );
  // The list of contents appears from three parts on. An article with two parts has only its text.
  return (parts.length > 2 ? `<ul class="contents">${list.join('')}</ul>` : '') + text.join('');
}

export function articleOf(slug: string, reader: Reader): EduArticle | null {
  const article = articles.find((other) => other.slug === slug);
  if (!article) return null;
  const siblings = articles.filter(({ kind }) => kind === article.kind);
  const at = siblings.indexOf(article);
  // An earlier place in the array counts as newer, as in `listing`. At either end the index falls
  // outside the array, and the link is left out.
  const [next, previous] = [siblings[at - 1], siblings[at + 1]];
  const { review, experts, checker } = article;
  const card = review && cardById(review.card);
  return {
    slug: addressOf(article),
    title: article.title,
    sub_title: article.sub_title,
    template: 'v2',
    thumbnail: pictureOf(slug),
    author: personOf(article.author),
    ...(checker && { fact_checker: personOf(checker) }),
    date: showDay(article.day),
    lng_date: new Date(article.day).toLocaleDateString('en-US', { dateStyle: 'long', timeZone: 'UTC' }),
    content: contentOf(article),
    tablesearchdata: article.tables,
    horizontal_charts: article.charts,
    state_maps: article.maps,
    ...(experts && { experts: { back_link_text: 'All Experts', more_text: 'See More Experts', list: experts } }),
    ...(review && {
      is_card_review: true,
      card: card && cardRecord(card, reader),
      crd_rev_ed_rat: card?.editors,
      crd_rev_pros: review.pros,
      crd_rev_cons: review.cons,
    }),
    proddisclosure: article.disclosure,
    qna_header: 'Questions & Answers',
    qnadata: questionsPage(addressOf(article), reader.self),
    pagination: { ...(previous && { previous: linkOf(previous) }), ...(next && { next: linkOf(next) }) },
    related_cat_title,
    relatedCategories: related,
  };
}

/**
 * For each program: the cents that it gives back for each dollar, and the yearly spending from which it adds free
 * nights, with their worth.
 */
const programs = [
  { name: 'Alder Inns Club', back: 5, from: 0, perks: 0 },
  { name: 'Marlowe Rewards', back: 4, from: 1_500, perks: 60 },
  { name: 'Seabright Circle', back: 3.5, from: 4_000, perks: 240 },
];

/** A program's score is the part of the spending that comes back: 10% gives 100. */
export function hotelPrograms(spending: number): HotelPrograms {
  // Sorting is stable, so programs with equal scores keep the order of the table. Spending 2,000
  // gives scores of 50, 70 and 35, so Marlowe Rewards wins before Alder Inns Club.
  const [best, second] = programs
    .map(({ name, back, from, perks }) => {
      // The threshold itself counts: at 1,500, Marlowe Rewards gives 60 back plus 60 in perks, a
      // score of 80, but at 1,499 only 40.
      const value = (spending * back) / 100 + (spending >= from ? perks : 0);
      // Spending must be above zero, because 0 / 0 is NaN and would pass through `Math.min`.
      return { name, score: Math.min(100, Math.round((value / spending) * 1_000)) };
    })
    .sort((a, b) => b.score - a.score);
  if (!best || !second) throw new Error('There must be at least two programs');
  return {
    best_program: best.name,
    best_program_score: best.score,
    runn_program: second.name,
    runn_program_score: second.score,
  };
}
