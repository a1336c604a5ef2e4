import type { NeedsSignIn, PostRecord } from '../../contract/ratings.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import type { StoredPost } from '../seed/community.ts';
import { publicMembers } from '../seed/profiles.ts';
import type { Member } from '../state.ts';
import { memberById } from '../people/visits.ts';

/** Posts that everybody can read and members write. */

export function writer(self: Member | undefined): Member {
  return self ?? refuse('Please log in first.', { redirect: '/applogin' } satisfies NeedsSignIn);
}

/**
 * In public, members appear with their first name and the first letter of their last name. With a public profile, these
 * are the names that they have chosen there. Light members may not have told us any.
 */
export function publicName({ firstName, lastName, publicInfo }: Member): string {
  const { active, company_name, first_name, last_name } = publicInfo;
  if (active && company_name) return company_name;
  const has_name = active && (first_name || last_name);
  const [first, last] = has_name ? [first_name, last_name] : [firstName, lastName];
  return [first, last && `${last.slice(0, 1)}.`].filter(Boolean).join(' ') || 'Quillfin Member';
}

/** Turns typed text into markup that shows exactly what was typed and can't run anything. */
export const asMarkup = (text: string): string =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;').replace(/\r?\n/g, '<br>');

/**
 * The author's name today, and the address of their public profile, if there is one. Some members of the sample exist
 * only as authors.
 */
function authorOf({ author, member }: StoredPost): Pick<PostRecord, 'author' | 'author_url'> {
  const own = memberById(member);
  const id = own ? own.publicInfo.active && own.signon.id : publicMembers.find(({ name }) => name === author)?.id;
  return { author: own ? publicName(own) : author, author_url: id ? `/profile/${id}i` : undefined };
}

export const postRecord = (post: StoredPost, reader?: Member): PostRecord => ({
  id: post.id,
  ...authorOf(post),
  content: asMarkup(post.text),
  datetime: post.day,
  datetime_txt: showDay(post.day),
  is_owned_by_loggedin_user: post.member !== undefined && post.member === reader?.privateId,
});

const longest = 5000;
const rude = /\b(damn|crap|bastards?|idiots?|stupid)\b/i;
/** The first word that isn't allowed in public, if there is one. */
export const rudeWord = (text: string): string | undefined => rude.exec(text)?.[0];

const misspelt: Record<string, string> = {
  teh: 'the',
  recieve: 'receive',
  recieved: 'received',
  definately: 'definitely',
  seperate: 'separate',
  alot: 'a lot',
  i: 'I',
};
const misspelt_words = new RegExp(`(?<![\\w’'.-])(${Object.keys(misspelt).join('|')})(?![\\w.-])`, 'gi');
const corrected = (word: string): string => {
  const right = misspelt[word.toLowerCase()] ?? word;
  return /^[A-Z]/.test(word) ? right.slice(0, 1).toUpperCase() + right.slice(1) : right;
};

/** The text as it is stored. Refused if it isn't allowed in public. */
export function publishable(typed: string): string {
  const text = typed.trim();
  if (!text) refuse('Please write something first.');
  if (text.length > longest) refuse(`Please write at most ${longest.toLocaleString('en-US')} characters.`);
  const word = rudeWord(text);
  if (word) refuse(`Please say it without "${word}".`);
  return text;
}

/** Corrects spelling and punctuation, as far as that is possible without knowing what was meant. */
export const reworded = (text: string): string =>
  text
    .replace(/([!?])\1+/g, '$1')
    .replace(/[ \t]+/g, ' ')
    .replace(misspelt_words, corrected)
    // A period after a short word may belong to an abbreviation.
    .replace(/(^|[!?]\s+|[a-z]{4}\.\s+)([a-z])/g, (_, before: string, letter: string) => before + letter.toUpperCase());

export const newPost = (member: Member, id: string, text: string): StoredPost => ({
  id,
  author: publicName(member),
  member: member.privateId,
  text,
  day: dayFromNow(0),
});
