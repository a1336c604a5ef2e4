/*
 * Supplies the sample news: the feed, the articles about a security and each member's news
 * settings. `articlesOf` turns the short lists into dated articles, some of them repeated in later
 * rounds, and `recordOf` completes each one with its address and the ids derived from it. Pictures
 * are drawn in code, so the feed needs no image files.
 */
import { createHash } from 'node:crypto';
import type { NewsItemRecord } from '../../contract/news.ts';
import { articlesOf } from '../core/press.ts';
import type { AccountSeed } from './people.ts';
import { reports, type Security } from './stocks.ts';

export interface NewsSeed {
  news: {
    /** The keys of items that the member has hidden. */
    removed: string[];
    /**
     * Ticker symbols, as in the keys of `stockNames`.
     */
    stocks: string[];
    sources: string[];
    tags: string[];
    showPaywalled: boolean;
  };
}

/** Whoever has just signed up hasn't chosen anything yet. */
export const seedNews = ({ signon }: AccountSeed): NewsSeed => ({
  news: {
    removed: [],
    stocks: signon.full ? ['PLVR', 'OAKV'] : [],
    sources: signon.full ? ['Bargain Bell'] : [],
    tags: [],
    showPaywalled: true,
  },
});

/** Some publishers have a paywall. */
export const publishers: Record<string, { paywall?: true }> = {
  'The Harbor Ledger': { paywall: true },
  'Coin & Compass': {},
  'Morning Tally': {},
  'Plain Money': {},
  'Bargain Bell': {},
};

/** The stocks that the articles are about. */
export const stockNames: Record<string, string> = {
  PLVR: 'Pelverton Software',
  OAKV: 'Oakvale Home Stores',
  HRBL: 'Harborlight Energy',
  MRDG: 'Meridian & Ridge Rail',
  BCNR: 'Beaconridge Foods',
};

/**
 * The last element is present only for videos. `allNews` reads its absence as false.
 */
type Story = [hoursAgo: number, source: string, headline: string, tags: string[], is_video?: true];

/**
 * The sources are keys of `publishers`, and tags in capitals are keys of `stockNames`, so a new
 * one has to be added there too. A story's position decides its picture: inserting one changes the
 * pictures of those after it.
 */
const stories: Story[] = [
  [1, 'Morning Tally', 'Five small habits that make the first budget last', ['Budgeting']],
  [2, 'Coin & Compass', 'Pelverton Software opens a second home in Duluth', ['PLVR', 'Stocks']],
  [3, 'Plain Money', 'How a credit score is made, in four minutes', ['Credit Score'], true],
  [5, 'The Harbor Ledger', 'Why two neighbors pay different mortgage rates', ['Mortgages', 'Credit Score']],
  [7, 'Bargain Bell', 'Eleven things that you should never buy new', ['Shopping']],
  [9, 'Coin & Compass', 'Oakvale Home Stores will take back old paint for free', ['OAKV', 'Stocks']],
  [12, 'Plain Money', 'Snowball or avalanche? Two families paid off their cards', ['Debt']],
  [16, 'The Harbor Ledger', 'Meridian & Ridge Rail puts night trains back on the map', ['MRDG', 'Stocks']],
  [20, 'Morning Tally', 'A rainy-day fund, one grocery trip at a time', ['Savings', 'Budgeting']],
  [24, 'Coin & Compass', 'What changes when you refinance, and what doesn’t', ['Mortgages']],
  [27, 'Plain Money', 'A first retirement account without the jargon', ['Retirement'], true],
  [31, 'The Harbor Ledger', 'Pelverton Software names a new head of research', ['PLVR', 'Stocks']],
  [36, 'Bargain Bell', 'The great coupon drawer clean-up', ['Shopping']],
  [42, 'Morning Tally', 'Before you sign: seven lines of a car loan to read twice', ['Car Loans', 'Debt']],
  [48, 'Coin & Compass', 'Harborlight Energy lets customers choose their due date', ['HRBL', 'Stocks']],
  [55, 'Plain Money', 'What lenders see when they look at your report', ['Credit Score']],
  [63, 'The Harbor Ledger', 'Retiring at 60: three couples show their numbers', ['Retirement']],
  [72, 'Morning Tally', 'How to share a household budget and stay friends', ['Budgeting']],
  [80, 'Coin & Compass', 'Beaconridge Foods brings back the paper bag', ['BCNR', 'Stocks']],
  [95, 'Plain Money', 'Frozen credit, and how to thaw it for a day', ['Identity', 'Credit Score']],
  [110, 'The Harbor Ledger', 'Oakvale Home Stores trains a thousand apprentices', ['OAKV', 'Stocks']],
  [130, 'Morning Tally', 'Student loans: the letter that you should answer first', ['Student Loans', 'Debt']],
  [150, 'Coin & Compass', 'Certificates or savings accounts? It depends on the day', ['Savings']],
  [170, 'Plain Money', 'The phone call that wasn’t from your bank', ['Identity']],
];

/** A picture of our own for each article: three strokes over a sky, in changing colors. */
function picture(place: number): string {
  // The colors repeat after three articles: place 4 gets the second pair.
  const [sky, stroke] =
    [
      ['#1b275f', '#fab688'],
      ['#003f42', '#ffd7f3'],
      ['#5b2f4c', '#a3bcfc'],
    ][place % 3] ?? [];
  // The place shifts where each stroke starts by 0 to 19 units: for place 3 it is 21 % 20 = 1, so
  // the first stroke starts at 41 instead of 40. The widths are 2, 5 and 8.
  const strokes = [40, 62, 84].map(
    (y, i) =>
      `<path d="M-10 ${y + ((place * 7) % 20)}C60 ${y - 30} 100 ${y + 40} 170 ${y - 24 + i * 6}" stroke-width="${2 + i * 3}"/>`,
  );
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 90"><rect width="160" height="90" fill="${sky}"/><g fill="none" stroke="${stroke}" stroke-linecap="round">${strokes.join('')}</g></svg>`;
  // The colors contain '#', which would start a fragment and cut the drawing off if it weren't
  // encoded.
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
}

/**
 * 'Coin & Compass' becomes 'coin-compass'. Each run of other characters is already a single hyphen
 * when the ends are trimmed, so removing one hyphen per end is enough.
 */
const slug = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

/** An article as the app gets it. Each time that it appears again, it has another address. */
function recordOf(
  article: Pick<NewsItemRecord, 'headline' | 'source_name' | 'tags' | 'image' | 'is_video' | 'published'>,
  round: number,
): NewsItemRecord {
  const { headline, source_name, is_video } = article;
  // The id of a video is cut to 11 characters, such as 'how-a-credi'. Two videos whose headlines
  // begin alike would share an address.
  const page = is_video
    ? `https://www.youtube.com/watch?v=${slug(headline).slice(0, 11)}`
    : `https://${slug(source_name)}.example/${slug(headline)}`;
  // Round 0 keeps the plain address, and later rounds add their number. The hash is made from this
  // address, so a repeated article also gets its own `url_sha1` and `details_url`.
  const url = round ? `${page}#${round}` : page;
  const url_sha1 = createHash('sha1').update(url).digest('hex');
  return { ...article, url, url_sha1, details_url: `/news/${url_sha1}`, author: source_name };
}

/** The newest first. */
export const allNews = (): NewsItemRecord[] =>
  articlesOf(stories, ([hoursAgo]) => hoursAgo, 3).map(({ story, round, published }) => {
    const [, source_name, headline, tags, is_video = false] = story;
    // `indexOf` compares by identity, so `articlesOf` has to hand back the very entry of
    // `stories`. A repeated article keeps its picture.
    const image = picture(stories.indexOf(story));
    return recordOf({ headline, source_name, tags, image, is_video, published }, round);
  });

/** The articles on the page of a security, the newest first. They aren't in the feed. */
export const reportsAbout = ({ name }: Security): NewsItemRecord[] =>
  articlesOf(reports, ([daysAgo]) => 24 * daysAgo + 1, 1).map(({ story, round, published }) => {
    // Here the headline is a function of the security's name, so the same reports serve different
    // securities. These articles have no picture.
    const [, source_name, headline] = story;
    return recordOf({ headline: headline(name), source_name, tags: ['Stocks'], is_video: false, published }, round);
  });
