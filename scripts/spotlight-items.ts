/*
 * Turns the service's seed data and a few lists kept here into one JSON file. Each source is
 * mapped to entries of the same shape, mostly through page(), and coreItems gathers them before
 * the last statement writes the file. All of it runs once, from top to bottom, when the script
 * starts. The result is a snapshot: after a change to the seeds, the script has to run again.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { cardRecord } from '../service/offers/cards.ts';
import { ratingsOf } from '../service/public/institutions.ts';
import { bestOfPages } from '../service/seed/best-of.ts';
import { calculatorGroups } from '../service/seed/calculators.ts';
import { cardSeeds } from '../service/seed/cards.ts';
import { institutions, slugOf } from '../service/seed/institutions.ts';

/** Writes the list of pages that the phone's own search can find: `node scripts/spotlight-items.ts`. */
interface Item {
  /**
   * Entries in items carry a type; those in itemspages come straight from page() and have none.
   */
  type?: 'CUSTOM URI' | 'CARD' | 'BEST' | 'PROFILE' | 'GEO SEARCH';
  title: string;
  description: string;
  /** A path on the content host, or empty. */
  image: string;
  keywords: string[];
  uri: string;
  /** The rating of an institution: "3.9". */
  rating?: string;
}

const directories = [
  'Financial Advisors',
  'Checking Accounts',
  'Insurance Agents',
  'Personal Loans',
  'Credit Cards',
  'Savings Accounts',
  'Real Estate Agents',
];

/**
 * Semicolons separate the entries, and a comma stands between city and state. Trimming removes the
 * line breaks, which would otherwise end up in titles and keywords. A semicolon after the last
 * entry would add an empty city.
 */
const cities = `New York,New York;Los Angeles,California;Chicago,Illinois;Houston,Texas;Phoenix,Arizona;
Philadelphia,Pennsylvania;San Antonio,Texas;San Diego,California;Dallas,Texas;Jacksonville,Florida;Austin,Texas;
Fort Worth,Texas;San Jose,California;Columbus,Ohio;Charlotte,North Carolina;Indianapolis,Indiana;San Francisco,California;
Seattle,Washington;Denver,Colorado;Oklahoma City,Oklahoma;Nashville,Tennessee;Washington,District of Columbia;El Paso,Texas;
Las Vegas,Nevada;Boston,Massachusetts;Detroit,Michigan;Portland,Oregon;Louisville,Kentucky;Memphis,Tennessee;
Baltimore,Maryland;Milwaukee,Wisconsin;Albuquerque,New Mexico;Tucson,Arizona;Fresno,California;Sacramento,California;
Mesa,Arizona;Atlanta,Georgia;Kansas City,Missouri;Colorado Springs,Colorado;Omaha,Nebraska;Raleigh,North Carolina;
Miami,Florida;Virginia Beach,Virginia;Long Beach,California;Oakland,California;Minneapolis,Minnesota;Bakersfield,California;
Tulsa,Oklahoma;Tampa,Florida;Arlington,Texas;Wichita,Kansas;Aurora,Colorado;New Orleans,Louisiana;Cleveland,Ohio;
Honolulu,Hawaii;Anaheim,California;Lexington,Kentucky;Newark,New Jersey;Cincinnati,Ohio;Orlando,Florida;Pittsburgh,Pennsylvania;
St. Louis,Missouri;Greensboro,North Carolina;Lincoln,Nebraska;Anchorage,Alaska;Plano,Texas;Boise,Idaho`
  .split(';')
  .map((city) => city.trim());

/**
 * Each run of other characters becomes one hyphen, so "St. Louis,Missouri" gives
 * "st-louis-missouri". Only a hyphen at the end is removed, not one at the start.
 */
const slug = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/-$/, '');

/**
 * Pairs every directory with every city, so one more city adds an entry per directory. "Personal
 * Loans" and "Austin,Texas" give the keyword "personal loans austin,texas" and the uri
 * "/personal-loans/austin-texas".
 */
const geo = directories.flatMap((directory) =>
  cities.map((city): Item => {
    const name = directory.toLowerCase();
    return {
      type: 'GEO SEARCH',
      title: `${directory} in ${city}`,
      description: `Quillfin makes it easy to find the best ${name} online.`,
      image: '',
      keywords: [`${name} ${city.toLowerCase()}`],
      uri: `/${slug(directory)}/${slug(city)}`,
    };
  }),
);

/**
 * Whatever follows the title is a keyword. The description isn't listed, because coreItems derives
 * it from the title.
 */
const areas: [uri: string, title: string, ...keywords: string[]][] = [
  ['personal-loans', 'Personal Loans', 'personal loan', 'borrow money'],
  ['car-loans', 'Car Loans', 'auto loan', 'car financing'],
  ['home-equity-loans', 'Home Equity Loans', 'home equity', 'second mortgage'],
  ['mortgage-rates', 'Mortgage Rates', 'mortgage', 'home loan'],
  ['savings-accounts', 'Savings Accounts', 'savings account', 'high-yield savings'],
  ['money-market-accounts', 'Money Market Accounts', 'money market'],
  ['cd-rates', 'CD Rates', 'certificate of deposit'],
  ['checking-accounts', 'Checking Accounts', 'checking account', 'bank account'],
  ['prepaid-debit-cards', 'Prepaid Debit Cards', 'prepaid card'],
  ['credit-cards', 'Credit Cards', 'credit card', 'best credit card'],
  ['calculators', 'Calculators', 'loan calculator', 'mortgage calculator'],
];

/**
 * Leaves out type, so callers can put theirs before the spread without it being overwritten.
 */
const page = (uri: string, title: string, description: string, ...keywords: string[]): Item => ({
  title,
  description,
  image: '',
  keywords,
  uri,
});

/**
 * Removes tags but keeps the text between them: "a <b>good</b> bank" becomes "a good bank".
 * Entities such as &amp; stay as they are.
 */
const plain = (markup: string): string => markup.replace(/<[^>]*>/g, '');

const calculators = calculatorGroups().flatMap(({ links }) =>
  links.map(({ href, label }): Item => {
    // A label "Car Loan" would give the title "Car Loan Calculator" and the keywords "car loan
    // calculator" and "calculate car loan".
    const title = `${label} Calculator`;
    const keywords = [title.toLowerCase(), `calculate ${label.toLowerCase()}`];
    return { type: 'CUSTOM URI', ...page(href.replace(/^\//, ''), title, 'Work it out with Quillfin.', ...keywords) };
  }),
);

const cards = cardSeeds
  .filter(({ ended }) => !ended)
  .map((seed): Item => {
    // The whole seed is still needed below, because cardRecord derives the address of the card's
    // page from it.
    const { name, issuer, take } = seed;
    const keywords = [name, issuer, `${issuer} card`].map((word) => word.toLowerCase());
    return { type: 'CARD', ...page(`d/${cardRecord(seed).details_page}`, name, take, ...keywords) };
  });

const best = bestOfPages.map(({ name, title, about }): Item => {
  // Takes the first sentence with its mark, since the lookbehind splits at the space only: "Which
  // card? It depends." gives "Which card?". An abbreviation followed by a space would end it too
  // early. Text without such a place stays whole.
  const [first = ''] = about.split(/(?<=[.?]) /);
  return { type: 'BEST', ...page(`best-${name}`, title, first, title.toLowerCase(), `top ${name.replace(/-/g, ' ')}`) };
});

const profiles = institutions.map((institution): Item => {
  const { name, description, city } = institution;
  const keywords = [
    name.toLowerCase(),
    `${name.toLowerCase()} reviews`,
    `${name.toLowerCase()} ${city.name.toLowerCase()}`,
  ];
  // The rating becomes text with one decimal, so 4 is written as "4.0".
  return {
    type: 'PROFILE',
    ...page(`profile/${slugOf(institution)}`, name, plain(description), ...keywords),
    rating: ratingsOf(institution.id).rating.toFixed(1),
  };
});

/**
 * The date is in milliseconds and taken at each run, so the file changes even when the entries
 * don't.
 */
const coreItems = {
  lastUpdatedDate: Date.now(),
  items: [
    ...areas.map(([uri, title, ...keywords]): Item => ({
      type: 'CUSTOM URI',
      ...page(uri, title, `Compare ${title.toLowerCase()} with Quillfin.`, ...keywords),
    })),
    ...calculators,
    ...cards,
    ...best,
    ...profiles,
    ...geo,
  ],
  itemspages: [
    page('home/dashboard', 'Dashboard', 'Your money at a glance.', 'dashboard', 'net worth'),
    page('home/credit-report?timeline=true', 'Credit Monitoring', 'What changed in your report.', 'credit alerts'),
    page('home/credit-report?timeline=false', 'Credit Report', 'Your accounts as lenders see them.', 'credit report'),
    page('home/credit-analysis', 'Credit Analysis', 'What moves your score.', 'credit score', 'improve credit'),
  ],
  itemsupdates: [],
  cdnHost: 'content.quillfin.example',
};

// The path starts from the script's own folder, so the script can be run from anywhere. An
// existing file is replaced as a whole.
writeFileSync(join(import.meta.dirname, '../src/native/spotlight-items.json'), `${JSON.stringify(coreItems)}\n`);
