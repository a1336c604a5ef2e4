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
import { join } from 'node:path';
import ts from 'typescript';
import { decipher, FIELD } from '../contract/cipher.ts';
import { answer, calls, type Rights } from './core/registry.ts';
import { type Member, reset, seedMember, state, stateOfText, textOfState, type Visit } from './core/state.ts';
import { signIn, visitOf } from './core/visits.ts';
import './handlers/index.ts';
import { people as seeds } from './seed/people.ts';

// Fields from types

const contract = join(import.meta.dirname, '../contract/calls.ts');
const options = { strict: true, noEmit: true, allowImportingTsExtensions: true, module: ts.ModuleKind.NodeNext };
const program = ts.createProgram([contract], options);
const checker = program.getTypeChecker();

function typesOfCalls(): Map<string, ts.Type> {
  const source = program.getSourceFile(contract);
  const calls = source?.statements.find(
    (statement) => ts.isInterfaceDeclaration(statement) && statement.name.text === 'Calls',
  );
  if (!calls) throw new Error('The contract has no calls');
  const type = checker.getTypeAtLocation(calls);
  return new Map(
    type.getProperties().map((property) => [property.name, checker.getTypeOfSymbolAtLocation(property, calls)]),
  );
}

const text = 'Harbor 12';

/** A value of this type. Texts and numbers are `id` where possible, and `variant` chooses a member of a union. */
function made(type: ts.Type, id: string, variant: number, depth = 0): unknown {
  if (depth > 6) return undefined;
  if (type.isUnion()) {
    const types = type.types.filter(({ flags }) => !(flags & (ts.TypeFlags.Undefined | ts.TypeFlags.Null)));
    const chosen = types[variant % types.length];
    return chosen && made(chosen, id, variant, depth);
  }
  if (type.isStringLiteral() || type.isNumberLiteral()) return type.value;
  if (type.flags & ts.TypeFlags.BooleanLiteral) return checker.typeToString(type) === 'true';
  if (type.flags & ts.TypeFlags.StringLike) return id;
  if (type.flags & ts.TypeFlags.NumberLike) return Number(id) || 12;
  if (checker.isArrayType(type)) {
    const [item] = checker.getTypeArguments(type as ts.TypeReference);
    return item ? [made(item, id, variant, depth + 1)] : [];
  }
  if (!(type.flags & (ts.TypeFlags.Object | ts.TypeFlags.Intersection))) return undefined;
  return Object.fromEntries(
    type
      .getProperties()
      .map((property) => [property.name, made(checker.getTypeOfSymbol(property), id, variant, depth + 1)]),
  );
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
  /** The calls that they may make, by what those declare. Others are refused. */
  may: Rights['by'][];
  /** The access that Maya gave them. */
  share?: 'see' | 'edit';
  /** What they may read about Maya. */
  sees?: (keyof typeof secrets)[];
  /** The parts of Maya's record that they may change. */
  changes?: (keyof Member)[];
}

const everyday: (keyof Member)[] = ['money', 'events', 'dashboards', 'quillmark', 'report', 'programme'];

const people: Record<string, Person> = {
  'a visitor': { may: ['visitor'] },
  'another member': { email: 'twostep@quill.test', may: ['visitor', 'self', 'owner', 'editor', 'viewer'] },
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
        ? { ...person, lastName, birthday, ssn, phone: { number, verified: true } }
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
const types = typesOfCalls();

function tryEverything(title: string, { email, acts = false, may, share, sees = [], changes = [] }: Person): void {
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
    const headers = {
      sessionid: visit.session?.id ?? '',
      privateid: acts ? her.privateId : self.privateId,
      ...(acts && { actinguserprivateid: self.privateId }),
    };
    return [visit, headers, idsOf(her)];
  };
  const closed = (): string =>
    JSON.stringify(Object.entries(owner()).filter(([key]) => !changes.includes(key as keyof Member)));

  let [visit, headers, ids] = start();
  for (const entry of calls()) {
    const type = types.get(entry.name);
    const data = type?.getProperty('data');
    const tellsOf = new Set<string>();
    let answered = false;
    const makeAll = (): void => {
      for (const id of ids)
        for (const variant of [0, 1]) {
          const called = entry.name.replace(/:\w+/g, encodeURIComponent(id));
          const fields = (data && made(checker.getTypeOfSymbol(data), id, variant)) ?? {};
          try {
            const { body, status } = answer(
              entry,
              called,
              { ...fields, requestId: undefined },
              { visit, header: (name) => headers[name] },
            );
            answered ||= status === 200 && !isRefusal(body);
            const reply = readable(body, visit);
            for (const [name, secret] of Object.entries(secrets))
              if (!sees.includes(name as keyof typeof secrets) && reply.includes(secret)) tellsOf.add(name);
          } catch {
            // The fields make no sense to this call. Only the record matters.
          }
        }
    };
    // Some records are created when somebody first asks for them.
    makeAll();
    const before = closed();
    makeAll();
    const after = closed();
    if (answered && !may.includes(entry.by)) problems.push(`${title} gets an answer to "${entry.name}"`);
    if (before !== after) problems.push(`${title} changes her record with "${entry.name}"`);
    if (tellsOf.size) problems.push(`${title} learns her ${[...tellsOf].join(', ')} from "${entry.name}"`);
    if (before !== after || changes.length || !visit.session === Boolean(email)) [visit, headers, ids] = start();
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
