/*
 * Finds whatever public profile belongs to an id and builds it in the form of its type.
 * `findProfile` is the entry: it searches institutions, companies, authors, sample members and
 * finally the members in the state, and hands the first match to its builder. Banks, credit unions
 * and professionals share `reviewed`, while shops and members' own companies start from
 * `nothingKnown`. The reader travels along, because reviews, questions and eligibility depend on
 * who is looking.
 */
import type { Eligibility } from '../../contract/institutions.ts';
import type {
  AnyProfile,
  AuthorProfile,
  CompanyProfile,
  ContactRecord,
  Link,
  OpeningHours,
  Profession,
  ProfileQuery,
  ProfessionalProfile,
  Recommendation,
  ReviewedProfile,
  UserProfile,
} from '../../contract/profiles.ts';
import { membershipOf } from '../../contract/public-info.ts';
import { bestPagesOf } from '../offers/best-of.ts';
import { departmentsOf } from './departments.ts';
import { trailOf } from './directories.ts';
import { findInstitution, productsOf, slugOf, specialitiesOf } from './institutions.ts';
import { mayJoin } from './membership.ts';
import { asMarkup, publicName } from './posts.ts';
import { canJoin, publicDetails } from './public-details.ts';
import { questionsPage } from './questions.ts';
import { reviewsPage } from './reviews.ts';
import { type Institution, institutions, isPerson } from '../seed/institutions.ts';
import { type Company, companies } from '../seed/merchants.ts';
import { authors, careers, noCareer, publicMembers } from '../seed/profiles.ts';
import { type Member, state } from '../state.ts';

/** The person who reads the profile, and what they have said about themselves. */
export interface Reader {
  /**
   * All three are optional. Without `eligibility`, a credit union's `eligible` is null instead of
   * a guess.
   */
  member?: Member;
  eligibility?: Eligibility;
  query?: ProfileQuery;
}

const profileAddress = (institution: Institution): string => `/profile/${slugOf(institution)}`;
/**
 * Accepts undefined, so that callers can pass a neighbour or parent that may not exist.
 */
const linkTo = (institution?: Institution): Link | undefined =>
  institution && { name: institution.name, href: profileAddress(institution) };

/** Nine to five in New York, in winter time. */
const office: OpeningHours[] = [
  { days: 'Monday to Friday', start_time_utc: '02:00 PM', end_time_utc: '10:00 PM' },
  { days: 'Saturday', start_time_utc: '02:00 PM', end_time_utc: '05:30 PM' },
  { days: 'Sunday' },
];

/** A bank without branches is always open. */
const isOnline = ({ kind, branches }: Institution): boolean => kind === 'bk' && !branches.length;

/**
 * A person has a single number. Companies get two more, derived from the first by replacing its
 * last digits: 555-0123 also gives 555-0120 and 555-0199. An online bank is marked as always open
 * and therefore lists no hours. Branches are stored as city names, which serve both as label and
 * as city.
 */
function contactOf(institution: Institution): ContactRecord {
  const { name, phone, email, website, street, city, zip, branches } = institution;
  return {
    phones: isPerson(institution)
      ? [{ number: phone }]
      : [
          { label: 'Customer service', number: phone },
          { label: 'Lost cards and claims', number: phone.replace(/.$/, '0') },
          { label: 'From abroad', number: phone.replace(/..$/, '99') },
        ],
    email,
    url: website,
    always_open: isOnline(institution) ? 'Y' : 'N',
    openhours: isOnline(institution) ? [] : office,
    addresses: [
      { name, street, city: `${city.name}, ${city.state} ${zip}` },
      ...branches.map((branch) => ({ name: `${branch} branch`, street: '1 Main Street', city: branch })),
    ],
    has_branches: branches.length > 0,
  };
}

/** Reviews and questions about this profile. What the address asks for comes first. */
const postsAbout = (id: string, { member, query = {} }: Reader): Pick<ReviewedProfile, 'reviews' | 'qna'> => ({
  reviews: reviewsPage(id, member, { first: query.review }),
  qna: questionsPage(`/profile/${id}i`, member, {
    upTo: Math.max(1, Number(query.p) || 1),
    question: query.question_id,
    answer: query.answer_id,
  }),
});

function reviewed(institution: Institution, reader: Reader): Omit<ReviewedProfile, 'type'> {
  // The previous and the next profile are of the same kind.
  const peers = institutions.filter(({ profile }) => profile === institution.profile);
  // The institution must be the object from `institutions` itself, as `indexOf` compares by
  // identity. The first and last of their kind have a neighbour on one side only, since the index
  // beyond the end gives undefined.
  const place = peers.indexOf(institution);
  // Policies show the products, and the names of the specialities only if there are no products.
  const offered = productsOf(institution);
  return {
    id: String(institution.id),
    name: institution.name,
    city: institution.city.name,
    state: institution.city.state,
    userdesc: institution.description,
    contact: contactOf(institution),
    discontinued: institution.closed ?? false,
    ...postsAbout(String(institution.id), reader),
    pagination: { prev: linkTo(peers[place - 1]), next: linkTo(peers[place + 1]) },
    breadcrumb: trailOf(institution),
    policies: offered.length ? offered : specialitiesOf(institution).map(({ name }) => name),
    best_award_type: institution.award,
  };
}

/**
 * `eligible` exists only for credit unions. There, null means that the reader hasn't said anything
 * yet, which differs from false, when the facts they gave don't fit.
 */
const companyProfile = (institution: Institution, reader: Reader): CompanyProfile => ({
  ...reviewed(institution, reader),
  type: institution.profile === 'bank' ? 'bank' : 'financial',
  pdt_type: institution.pdt_type,
  departments: departmentsOf(institution),
  best_pages: bestPagesOf(institution),
  ...(institution.kind === 'cu' && { eligible: reader.eligibility ? mayJoin(institution, reader.eligibility) : null }),
});

/**
 * Expects an institution for which `isPerson` holds, as `findProfile` checks; the cast of `type`
 * relies on it.
 */
function professionalProfile(institution: Institution, reader: Reader): ProfessionalProfile {
  // The defaults come first, so a professional without an entry in `careers` still has every field
  // of `noCareer`.
  const career = { ...noCareer, ...careers[institution.name] };
  const parent = institutions.find(({ name }) => name === career.parent_company?.name);
  // The order matters: `parent_company` from the career is only a name to search for, and the link
  // must replace it. If no institution has that name, the field becomes undefined.
  return {
    ...reviewed(institution, reader),
    ...career,
    type: institution.profile as Profession,
    job_title: institution.title ?? '',
    parent_company: linkTo(parent),
  };
}

/** The parts of a company's profile that we have no facts for, because we don't compare such companies. */
const nothingKnown = (id: string, reader: Reader) => ({
  ...postsAbout(id, reader),
  discontinued: false,
  pagination: {},
  breadcrumb: [],
  policies: [],
  departments: {},
  best_pages: [],
});

/** The profile of a shop or another company that members pay. We know little more than its address. */
const shopProfile = ({ uid, name, website, phone, street, city_state }: Company, reader: Reader): CompanyProfile => {
  // "Austin, TX" gives Austin and TX. Without a comma, the whole text is the city and the region
  // stays empty.
  const [city = '', region = ''] = city_state.split(', ');
  return {
    ...nothingKnown(String(uid), reader),
    type: 'financial',
    id: String(uid),
    name,
    city,
    state: region,
    userdesc: null,
    contact: {
      phones: [{ number: phone }],
      url: website,
      always_open: 'N',
      openhours: [],
      addresses: [{ street, city: city_state }],
    },
  };
};

/**
 * The email is taken out of the author so that it appears only under `contact`. The other editors
 * are all authors except this one.
 */
function authorProfile({ email, ...author }: (typeof authors)[number]): AuthorProfile {
  return {
    ...author,
    type: 'author',
    contact: { phones: [], email, always_open: 'N', openhours: [], addresses: [] },
    top_editors: authors
      .filter(({ id }) => id !== author.id)
      .map(({ id, name, avatar, job_title }) => ({ profile_url: `/profile/${id}i`, avatar, name, title: job_title })),
  };
}

const recommendations = (names: readonly string[]): Recommendation[] =>
  names.flatMap((name) => {
    // Names are matched exactly, and one that belongs to no institution is left out instead of
    // becoming a dead link.
    const match = institutions.find((institution) => institution.name === name);
    if (!match) return [];
    return {
      name,
      href: profileAddress(match),
      person_name: isPerson(match) ? name : undefined,
      title: match.title ?? match.pdt_type ?? '',
    };
  });

/**
 * These members are matched to their answers by author name, whereas `ownProfile` counts by
 * private id, so a member who changes their name there keeps their count.
 */
const memberProfile = ({ url, ...member }: (typeof publicMembers)[number]): UserProfile => ({
  ...member,
  type: 'user',
  userdesc: null,
  contact: { phones: [], url, always_open: 'N', openhours: [], addresses: [] },
  answers_total: state.community.answers.filter(({ author }) => author === member.name).length,
  recommended: recommendations(member.recommended),
  not_recommended: recommendations(member.not_recommended),
});

/** The public profile of a member, or of their company, as they filled it in. */
function ownProfile(member: Member, reader: Reader): UserProfile | CompanyProfile {
  // `own` holds what both forms share. Each bio is escaped by `asMarkup` before the two are
  // joined, so the line breaks between them stay markup while typed tags show as text. If both are
  // empty, the description is null.
  const { publicInfo: info, signon, privateId } = member;
  const own = {
    id: signon.id,
    avatar: signon.pp || undefined,
    city: '',
    state: '',
    userdesc: [info.short_bio, info.bio].filter(Boolean).map(asMarkup).join('<br><br>') || null,
    details: publicDetails(info),
    contact: {
      phones: (info.phones ?? [])
        .map(({ label, number, ext }) => {
          // Everything but digits goes, and the first ten are the number. "(212) 555-0123 45"
          // becomes 2125550123 with extension 45. An extension stored separately wins over digits
          // at the end.
          const digits = number.replace(/\D/g, '');
          // Older records have the extension at the end of the number.
          const extension = ext || digits.slice(10);
          // The extension becomes part of the label, as in "Office, extension 45". An entry
          // without digits is filtered out below.
          return {
            label: [label, extension && `extension ${extension}`].filter(Boolean).join(', '),
            number: digits.slice(0, 10),
          };
        })
        .filter(({ number }) => number),
      email: info.email || undefined,
      url: info.website || undefined,
      always_open: 'N',
      openhours: [],
      addresses: (info.addresses ?? [])
        .filter(({ CITY }) => CITY)
        .map(({ ADDR, CITY, STATE, ZIP }) => ({ street: ADDR, city: `${CITY}, ${STATE} ${ZIP}` })),
    } satisfies ContactRecord,
  };
  if (info.is_company) {
    // Both fields are lists separated by commas. Joining them before the split treats them as one,
    // and blank entries disappear.
    const policies = `${info.products},${info.specialties}`
      .split(',')
      .map((text) => text.trim())
      .filter(Boolean);
    const { company_name: name = '', company_type: pdt_type } = info;
    // Later parts win, so the empty `policies` of `nothingKnown` must come before the real ones.
    // Reviews and questions come from there too, under the member's sign-on id.
    const company = { ...nothingKnown(signon.id, reader), ...own, name, pdt_type, policies };
    return info.is_credit_union
      ? { ...company, type: 'bank', eligible: canJoin(membershipOf(info), reader.eligibility) }
      : { ...company, type: 'financial' };
  }
  // Empty parts leave no double spaces. If the member filled in none of them, `publicName`
  // supplies the short form, such as a first name with an initial.
  const name = [info.first_name, info.middle_name, info.last_name, info.suffix].filter(Boolean).join(' ');
  return {
    ...own,
    type: 'user',
    name: name || publicName(member),
    job_title: info.job,
    education: [],
    credentials: [],
    languages: [],
    answers_total: state.community.answers.filter(({ member }) => member === privateId).length,
    useful: 0,
    recommended: [],
    not_recommended: [],
  };
}

/**
 * The order is the rule for ids that occur twice: an institution hides a company, author or member
 * with the same id. An id that isn't numeric becomes NaN, matches no institution, and the search
 * goes on.
 */
export function findProfile(id: string, reader: Reader): AnyProfile | undefined {
  const institution = findInstitution(Number(id));
  if (institution)
    return isPerson(institution) ? professionalProfile(institution, reader) : companyProfile(institution, reader);
  const shop = [...companies.values()].find(({ uid }) => String(uid) === id);
  if (shop) return shopProfile(shop, reader);
  const author = authors.find((candidate) => candidate.id === id);
  if (author) return authorProfile(author);
  const public_member = publicMembers.find((candidate) => candidate.id === id);
  if (public_member) return memberProfile(public_member);
  // A member is found only while their public profile is active. Otherwise the result is
  // undefined, just as for an unknown id, so the caller can't tell the two apart.
  const member = state.members.find(({ signon, publicInfo }) => signon.id === id && publicInfo.active);
  return member && ownProfile(member, reader);
}
