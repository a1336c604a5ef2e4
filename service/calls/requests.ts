import { createHash, randomUUID } from 'node:crypto';
import { readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import type ts from 'typescript';
import type { CallName } from '../../contract/calls.ts';
import { HttpError } from '../core/errors.ts';
import { mapField } from '../state.ts';

/** A type of the contract as plain data, so that it can be stored. A shape can contain itself. */
export type Shape =
  | { is: 'anything' | 'text' | 'number' | 'missing' }
  | { is: 'exactly'; value: string | number | boolean | null }
  | { is: 'list'; items: Shape }
  | { is: 'either'; shapes: Shape[] }
  /** `others` is what all further fields contain. Without it, there are none. */
  | { is: 'record'; fields: Map<string, Shape>; others?: Shape };

const contract = join(import.meta.dirname, '../../contract');
const kept = join(import.meta.dirname, '../../.sample/requests');

/** What each call's fields must look like. Reading the types takes seconds, so the result is kept until they change. */
export const shapes: ReadonlyMap<string, Shape> = await (async () => {
  const hash = createHash('sha256').update(readFileSync(import.meta.filename));
  for (const name of readdirSync(contract).sort()) hash.update(readFileSync(join(contract, name)));
  const version = hash.digest('hex');
  try {
    const before = deserialize(readFileSync(kept));
    if (before.version === version) return before.shapes;
  } catch {
    // It is the first start.
  }
  const shapes = readTypes((await import('typescript')).default);
  // Several services can start at the same time.
  const own = `${kept}-${randomUUID()}`;
  writeFileSync(own, serialize({ version, shapes }));
  renameSync(own, kept);
  return shapes;
})();

function readTypes({ createProgram, isInterfaceDeclaration, ModuleKind, TypeFlags }: typeof ts): Map<string, Shape> {
  const file = join(contract, 'calls.ts');
  const options = { strict: true, noEmit: true, allowImportingTsExtensions: true, module: ModuleKind.NodeNext };
  const program = createProgram([file], options);
  const checker = program.getTypeChecker();
  const known = new Map<ts.Type, Shape>();

  function shapeOf(type: ts.Type): Shape {
    const before = known.get(type);
    if (before) return before;
    const shape = {} as Shape;
    known.set(type, shape);
    return Object.assign(shape, read(type));
  }

  function read(type: ts.Type): Shape {
    const { flags } = type;
    if (flags & TypeFlags.Never) return { is: 'either', shapes: [] };
    if (type.isUnion()) return { is: 'either', shapes: type.types.map(shapeOf) };
    if (type.isStringLiteral() || type.isNumberLiteral()) return { is: 'exactly', value: type.value };
    if (flags & TypeFlags.BooleanLiteral) return { is: 'exactly', value: checker.typeToString(type) === 'true' };
    if (flags & TypeFlags.Null) return { is: 'exactly', value: null };
    if (flags & TypeFlags.Undefined) return { is: 'missing' };
    if (flags & TypeFlags.StringLike) return { is: 'text' };
    if (flags & TypeFlags.NumberLike) return { is: 'number' };
    if (flags & TypeFlags.Unknown) return { is: 'anything' };
    if (flags & TypeFlags.NonPrimitive) return { is: 'record', fields: new Map(), others: { is: 'anything' } };
    if (checker.isArrayType(type)) {
      const [items] = checker.getTypeArguments(type as ts.TypeReference);
      if (items) return { is: 'list', items: shapeOf(items) };
    }
    if (!(flags & (TypeFlags.Object | TypeFlags.Intersection)) || checker.isTupleType(type))
      throw new Error(`A request can't be parseRequest for "${checker.typeToString(type)}"`);
    const fields = type.getProperties().map((field) => [field.name, shapeOf(checker.getTypeOfSymbol(field))] as const);
    const others = type.getStringIndexType();
    return { is: 'record', fields: new Map(fields), ...(others && { others: shapeOf(others) }) };
  }

  const calls = program
    .getSourceFile(file)
    ?.statements.find((statement) => isInterfaceDeclaration(statement) && statement.name.text === 'Calls');
  if (!calls) throw new Error('The contract has no calls');
  return new Map(
    checker
      .getTypeAtLocation(calls)
      .getProperties()
      .map((call) => {
        const data = checker.getTypeOfSymbol(call).getProperty('data');
        return [call.name, data ? shapeOf(checker.getTypeOfSymbol(data)) : { is: 'record', fields: new Map() }];
      }),
  );
}

/** The fields of a request that the contract names, in the types that it gives them. Refuses everything else. */
export function parseRequest(call: CallName, fields: object): object {
  const shape = shapes.get(call);
  const data = shape ? parse(shape, fields) : invalid;
  if (data === invalid) throw new HttpError(400, `These aren't the fields of "${call}"`);
  return data as object;
}

const invalid = Symbol('misfit');

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Only free fields can have this name. The saved state would turn what is in it into a map. */
const hasMap = (value: unknown): boolean => JSON.stringify(value)?.includes(`"${mapField}":`);

function parse(shape: Shape, value: unknown): unknown {
  switch (shape.is) {
    case 'anything':
      return hasMap(value) ? invalid : value;
    case 'missing':
      return value === undefined ? value : invalid;
    case 'text':
      return typeof value === 'string' ? value : invalid;
    // Addresses and forms contain only texts, also for numbers and booleans.
    case 'number': {
      const number = typeof value === 'string' && value.trim() ? Number(value) : value;
      return Number.isFinite(number) ? number : invalid;
    }
    case 'exactly':
      return value === shape.value || value === String(shape.value) ? shape.value : invalid;
    case 'list': {
      const items = Array.isArray(value) ? value.map((item) => parse(shape.items, item)) : [invalid];
      return items.includes(invalid) ? invalid : items;
    }
    case 'either': {
      const fits = shape.shapes.map((either) => parse(either, value)).filter((fit) => fit !== invalid);
      if (!fits.length) return invalid;
      // A text stays a text if it may. A record keeps the fields of all the types that it fits.
      if (fits.includes(value)) return value;
      return fits.every(isRecord) ? Object.assign({}, ...fits) : fits[0];
    }
    case 'record': {
      const record = typeof value === 'string' ? fromJson(value) : value;
      return isRecord(record) ? parseRecord(shape, record) : invalid;
    }
  }
}

/** In forms, records are texts as well. */
function fromJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return invalid;
  }
}

function parseRecord({ fields, others }: Shape & { is: 'record' }, value: Record<string, unknown>): unknown {
  if (others && hasMap(value)) return invalid;
  const names = others ? new Set([...fields.keys(), ...Object.keys(value)]) : fields.keys();
  const entries: [name: string, field: unknown][] = [];
  for (const name of names) {
    const shape = fields.get(name) ?? others;
    const field = shape && parse(shape, value[name]);
    if (field === invalid) return invalid;
    if (field !== undefined) entries.push([name, field]);
  }
  return Object.fromEntries(entries);
}
