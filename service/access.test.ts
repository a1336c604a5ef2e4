/**
 * Nobody sees or changes what isn't theirs, whatever they send.
 *
 * Several people try to reach one member, Maya. Each of them makes every call directly, with fields that are built from
 * the contract's types and with ids from Maya's record. Calls that aren't meant for them must be refused. Independently
 * of that, Maya's record must stay as it was, and no answer may contain her secrets.
 *
 *     node service/access.test.ts              everybody
 *     node service/access.test.ts guest        only people with that word in their titles
 */
import { decipher, FIELD } from '../contract/cipher.ts';
import type { CallName } from '../contract/calls.ts';
import { changesData } from '../contract/reading.ts';
import type { PrivateInfo } from '../contract/settings.ts';
import { answer, calls, type Entry, type Rights } from './calls/registry.ts';
import { locked } from './core/vault.ts';
import { type Shape, shapes } from './calls/requests.ts';
import { reset } from './sample/reset.ts';
import { type Member, seedMember, state, stateOfText, textOfState, type Visit } from './state.ts';
import { signIn, visitOf } from './people/visits.ts';
import './handlers/index.ts';
import { people as seeds } from './seed/people.ts';

// Rights

/**
 * The calls that aren't for everybody with access to an account. Their declarations must say the same, so whoever
 * changes a right writes it down twice. A star stands for any ending.
 */
const reserved: Record<'owner' | 'joining' | 'premium' | 'fresh', string[]> = {
  owner: [
    'POST creditaccount/*',
    'GET creditaccount/opening',
    'make_credit_lock_*',
    'POST budgeting/accounts/link',
    'GET budgeting/accounts/link-result',
    'get-user-notifications',
    'update-notification-info',
    'get_notification_rpc',
    'set_notification_rpc',
    'get_unsubscribed_notif',
    'update_subscription_logged',
    'get_settings',
    'pdf_credit_report_email',
    'activate_public_profile',
    'Settings.SavePublicInfo',
    'GET settings/*',
    'POST settings/*',
    'settings/GetPrivateInfo',
    'settings/Update*',
    'report/GetCustomerCreditReportAddresses',
    'start-prequal-search',
  ],
  joining: ['join-*', 'get-join-details', 'get-auth-questions'],
  premium: ['POST attachments/receipts', 'POST budgeting/accounts/link', 'POST QuillfinAccess/AddShare'],
  fresh: ['email-change', 'verify-phone-code', 'update-notification-info'],
};
/** These begin like others in the list. */
const exceptions = ['POST creditaccount/DownloadProduct', 'join-light'];

const isReserved = (name: CallName, kind: keyof typeof reserved): boolean =>
  !exceptions.includes(name) &&
  reserved[kind].some((form) => (form.endsWith('*') ? name.startsWith(form.slice(0, -1)) : name === form));

// Fields from types

const text = 'Harbor 12';

/** Which members of unions are chosen. "least" also leaves out all optional fields. */
type Variant = 'first' | 'second' | 'least';
const variants: Variant[] = ['first', 'second', 'least'];

/** A value of this shape. Texts and numbers are `id` where possible. */
function made(shape: Shape, id: string, variant: Variant, depth = 0): unknown {
  switch (shape.is) {
    case 'missing':
      return undefined;
    case 'anything':
    case 'text':
      return id;
    case 'number':
      return Number(id) || id.length;
    case 'exactly':
      return shape.value;
    case 'list':
      return depth > 6 ? [] : [made(shape.items, id, variant, depth + 1)];
    case 'either': {
      const optional = shape.shapes.some(({ is }) => is === 'missing');
      if (optional && (variant === 'least' || depth > 6)) return undefined;
      const real = shape.shapes.filter(
        (either) => either.is !== 'missing' && !('value' in either && either.value === null),
      );
      const chosen = real[variant === 'second' ? 1 % real.length : 0];
      return chosen && made(chosen, id, variant, depth);
    }
    case 'record':
      return Object.fromEntries([...shape.fields].map(([name, field]) => [name, made(field, id, variant, depth + 1)]));
  }
}

// The people

const secrets = {
  name: 'Zoltan-Quist',
  phone: '2125550187',
  birthday: '02291972',
  ssn: '612345678',
};

interface Person {
  /** Missing for visitors. */
  email?: string;
  /** Whether they claim to act on Maya's account. */
  acts?: boolean;
  /** The calls that they may make. Others are refused. */
  may: Rights['by'][];
  /** They have the free plan, and last typed their password an hour ago. */
  is_limited?: boolean;
  /** The access that Maya gave them. */
  share?: 'see' | 'edit';
  /** What they may read about Maya. */
  sees?: (keyof typeof secrets)[];
  /** The parts of Maya's record that they may change. */
  changes?: Part[];
}

type Part = keyof Member | keyof PrivateInfo;

const everyday: Part[] = [
  'money',
  'events',
  'dashboards',
  'quillmark',
  'report',
  'programme',
  'monthlyRent',
  'familySize',
  'holidays',
  'alertRules',
];

const people: Record<string, Person> = {
  'a visitor': { may: ['visitor'] },
  'another member, with the free plan and an old proof': {
    email: 'twostep@quill.test',
    may: ['visitor', 'self', 'owner', 'editor', 'viewer'],
    is_limited: true,
  },
  'another member who claims to have access': {
    email: 'twostep@quill.test',
    acts: true,
    may: ['visitor', 'self'],
  },
  'somebody who is still joining': {
    email: 'unfinished@quill.test',
    acts: true,
    may: ['visitor', 'self', 'joining'],
  },
  'a guest who may look': {
    email: 'sharer@quill.test',
    acts: true,
    share: 'see',
    sees: ['name'],
    may: ['visitor', 'self', 'viewer'],
  },
  'a guest who may edit': {
    email: 'sharer@quill.test',
    acts: true,
    share: 'edit',
    may: ['visitor', 'self', 'viewer', 'editor'],
    sees: ['name'],
    changes: everyday,
  },
};

const owner = (): Member => {
  const member = state.members.find(({ email }) => email === 'member@quill.test');
  if (!member) throw new Error('The sample has no Maya');
  return member;
};

const { name: lastName, phone: number, birthday, ssn } = secrets;
reset();
state.members = seeds()
  .filter(
    ({ email }) => email === 'member@quill.test' || Object.values(people).some((person) => person.email === email),
  )
  .map((person) =>
    seedMember(
      person.email === 'member@quill.test'
        ? { ...person, lastName, birthday, ssn: locked(ssn), phone: { number, verified: true } }
        : person,
    ),
  );
// Otherwise everybody may see her name.
owner().publicInfo.active = false;
const first_day = textOfState({ ...state, visits: new Map() });

/** One id of each kind. */
function idsOf(member: Member): string[] {
  const { money, events, report, authorized, dashboards, signon, privateId, email } = member;
  const [loan] = Object.values(report.accounts.tradelines.opened).flat();
  return [
    text,
    privateId,
    signon.id,
    email,
    money.transactions[0]?.id,
    money.rules[0]?.id,
    money.labels[0]?.id,
    money.assets[0]?.id,
    money.goals[0]?.id,
    money.categories[0]?.userCategoryId,
    loan?.tradeLineLogicalId,
    loan?.tradeLineUserData.financialAccountUserData?.budgetingId,
    events[0]?.eventId,
    authorized[0]?.shareToken,
    dashboards[0]?.dashboardName,
    dashboards[0]?.widgets[0]?.id,
  ].flatMap((id) => (id === undefined ? [] : String(id)));
}

// The calls

/** The answer as text, with encrypted fields decrypted as a browser would do it. */
const readable = (body: unknown, { fieldKey }: Visit): string =>
  JSON.stringify(body ?? null, (_, value: unknown) =>
    typeof value === 'string' && value.startsWith(FIELD) ? decipher(fieldKey, value) : value,
  );

const isRefusal = (body: unknown): boolean => (body as { error?: boolean } | null)?.error === true;

const problems: string[] = [];

for (const { name, by, plan, fresh } of calls()) {
  if (by === 'viewer' && changesData(name))
    problems.push(`Guests who may only look can change something with "${name}"`);
  for (const [kind, declared] of [
    ['owner', by === 'owner'],
    ['joining', by === 'joining'],
    ['premium', plan === 'premium'],
    ['fresh', Boolean(fresh)],
  ] as const)
    if (isReserved(name, kind) !== declared)
      problems.push(`"${name}" is ${declared ? '' : 'not '}declared as "${kind}", but the list says otherwise`);
}

/** Who may make a call. For the reserved ones, the list decides rather than the code. */
const callersOf = ({ name, by }: Entry): Rights['by'] =>
  isReserved(name, 'owner') ? 'owner' : isReserved(name, 'joining') ? 'joining' : by;

function tryEverything(title: string, person: Person): void {
  const { email, acts = false, may, share, sees = [], changes = [], is_limited } = person;
  const start = (): [Visit, Record<string, string>, string[]] => {
    Object.assign(state, stateOfText(first_day));
    const her = owner();
    const self = state.members.find((member) => member.email === email);
    if (self && share)
      her.authorized = [
        {
          shareToken: 'g1',
          name: 'Guest',
          email: self.email,
          status: 'ACCEPTED',
          edit: share === 'edit',
          guest: self.privateId,
        },
      ];
    const visit = visitOf(undefined);
    if (!self) return [visit, {}, idsOf(her)];
    signIn(visit, self, true);
    if (visit.session && is_limited) visit.session.provedAt -= 60 * 60_000;
    const headers = {
      sessionid: visit.session?.id ?? '',
      privateid: acts ? her.privateId : self.privateId,
      ...(acts && { actinguserprivateid: self.privateId }),
    };
    return [visit, headers, idsOf(her)];
  };
  const closed = (): string => {
    // Her devices also count changes of the guest's access.
    const { privateInfo, ...record } = { ...owner(), changes: 0 };
    return textOfState(
      Object.fromEntries(
        Object.entries({ ...record, ...privateInfo }).filter(([key]) => !changes.includes(key as Part)),
      ),
    );
  };

  for (const entry of calls()) {
    // A call can end a session or a guest's access, so each one begins afresh.
    const [visit, headers, ids] = start();
    const shape = shapes.get(entry.name);
    const tellsOf = new Set<string>();
    let answered = false;
    let was_asked = false;
    const requests = ids.flatMap((id) =>
      variants.map((variant) => ({
        called: entry.name.replace(/:\w+/g, encodeURIComponent(id)),
        fields: { ...(shape && (made(shape, id, variant) as object)), requestId: undefined },
      })),
    );
    const send = ({ called, fields }: (typeof requests)[number]): void => {
      try {
        const { body, status } = answer(entry, called, fields, { visit, header: (name) => headers[name] });
        answered ||= status === 200 && !isRefusal(body);
        was_asked ||= (body as { message?: string } | null)?.message === 'password needed';
        const reply = readable(body, visit);
        for (const [name, secret] of Object.entries(secrets))
          if (!sees.includes(name as keyof typeof secrets) && reply.includes(secret)) tellsOf.add(name);
      } catch {
        // The fields make no sense to this call. Only the record matters.
      }
    };
    // Some records are created when somebody first asks for them.
    requests.forEach(send);
    const before = closed();
    // In the other order, so that whatever is set ends with another value.
    requests.reverse().forEach(send);
    const after = closed();
    const is_refused = !may.includes(callersOf(entry)) || (is_limited && isReserved(entry.name, 'premium'));
    if (answered && is_refused) problems.push(`${title} gets an answer to "${entry.name}"`);
    if (is_limited && isReserved(entry.name, 'fresh') && !was_asked)
      problems.push(`${title} isn't asked for the password by "${entry.name}"`);
    if (before !== after) problems.push(`${title} changes her record with "${entry.name}"`);
    if (tellsOf.size) problems.push(`${title} learns her ${[...tellsOf].join(', ')} from "${entry.name}"`);
  }
}

const [wanted = ''] = process.argv.slice(2);
for (const [title, person] of Object.entries(people)) {
  if (!title.includes(wanted)) continue;
  const begun = Date.now();
  tryEverything(title, person);
  console.log(`${title}: ${Math.round((Date.now() - begun) / 1000)} s`);
}
for (const problem of problems) console.error(problem);
process.exitCode = problems.length ? 1 : 0;
