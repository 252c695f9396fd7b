type Path = readonly (string | number)[];

/** One run of a test: where it stands, and what it found. */
interface Test {
  readonly path: (string | number)[];
  readonly errors: string[];
}

type Check = (value: unknown, test: Test) => boolean;
type Report = (path: string, message: string) => void;

function pathText(path: Path): string {
  return path.reduce<string>(
    (text, key) => (typeof key === 'number' ? `${text}[${key}]` : `${text}.${key}`),
    '$',
  );
}

function fail(test: Test, expected: string): false {
  test.errors.push(`${pathText(test.path)}: expected ${expected}`);
  return false;
}

/** A declared shape. A test stops at its first error. */
class Schema<T> {
  private lastErrors: string[] = [];

  constructor(readonly check: Check) {}

  /** Starts a new error list for this schema. */
  validate(value: unknown): value is T {
    this.lastErrors = [];
    return this.check(value, { path: [], errors: this.lastErrors });
  }

  /** The errors of the latest test; read them before this schema tests anything else. */
  getLastErrors(): string[] {
    return this.lastErrors;
  }

  parse(value: unknown): T {
    if (!this.validate(value)) throw new Error(this.lastErrors.join(', '));
    return value;
  }

  parseString(text: string): T {
    this.lastErrors = [];
    try {
      return this.parse(JSON.parse(text));
    } catch (error) {
      if (error instanceof SyntaxError) this.lastErrors = [`$: expected JSON (${error.message})`];
      throw error;
    }
  }
}

export type { Schema };
export type Infer<S> = S extends Schema<infer T> ? T : never;

type Members = Readonly<Record<string, Schema<unknown>>>;
type Flat<T> = { [K in keyof T]: T[K] };
/** Members whose schema accepts absence may be left out. */
type AbsentKeys<M> = { [K in keyof M]: undefined extends Infer<M[K]> ? K : never }[keyof M];
type ObjectOf<Required, Optional> = Flat<
  { [K in Exclude<keyof Required, AbsentKeys<Required>>]: Infer<Required[K]> } & {
    [K in AbsentKeys<Required>]?: Infer<Required[K]>;
  } & { [K in keyof Optional]?: Infer<Optional[K]> }
>;

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function checkMember(schema: Schema<unknown>, value: unknown, key: string | number, test: Test): boolean {
  test.path.push(key);
  const passes = schema.check(value, test);
  test.path.pop();
  return passes;
}

function typeCheck<T>(type: 'string' | 'number' | 'boolean'): Schema<T> {
  return new Schema<T>((value, test) => typeof value === type || fail(test, `a ${type}`));
}

/** Records, since taking pairs apart costs as much as the tests themselves where code is interpreted. */
const toMembers = (members: Members) => Object.entries(members).map(([key, schema]) => ({ key, schema }));

function object<R extends Members, O extends Members = Record<never, never>>(
  required: R,
  optional?: O,
): Schema<ObjectOf<R, O>> {
  const requiredMembers = toMembers(required);
  const optionalMembers = toMembers(optional ?? {});
  return new Schema((value, test) => {
    if (!isRecord(value)) return fail(test, 'an object');
    for (const { key, schema } of requiredMembers) {
      if (!checkMember(schema, value[key], key, test)) return false;
    }
    for (const { key, schema } of optionalMembers) {
      if (value[key] !== undefined && !checkMember(schema, value[key], key, test)) return false;
    }
    return true;
  });
}

function array<T>(element: Schema<T>): Schema<T[]> {
  return new Schema((value, test) => {
    if (!Array.isArray(value)) return fail(test, 'a list');
    return value.every((item, index) => checkMember(element, item, index, test));
  });
}

function map<T>(member: Schema<T>): Schema<Record<string, T>> {
  return new Schema((value, test) => {
    if (!isRecord(value)) return fail(test, 'an object');
    return Object.keys(value).every((key) => checkMember(member, value[key], key, test));
  });
}

/**
 * The values of an enumeration, never its member names. Naming the unspecified member accepts it, and a value that is
 * missing in its place, as a decoder leaves it.
 */
function enumeration<E extends Readonly<Record<string, string | number>>>(members: E): Schema<E[keyof E]>;
function enumeration<E extends Readonly<Record<string, string | number>>>(
  members: E,
  unspecified: E[keyof E],
): Schema<E[keyof E] | undefined>;
function enumeration(members: Readonly<Record<string, string | number>>, unspecified?: string | number) {
  // A numeric enumeration also maps its numbers back to names.
  const values = new Set<unknown>(
    Object.values(members).filter((value) => typeof value === 'number' || typeof members[value] !== 'number'),
  );
  if (unspecified !== undefined) values.add(unspecified).add(undefined);
  return new Schema((value, test) => values.has(value) || fail(test, `one of ${[...values].join(', ')}`));
}

function optional<T>(schema: Schema<T>): Schema<T | undefined> {
  return new Schema((value, test) => value === undefined || schema.check(value, test));
}

function nullable<T>(schema: Schema<T>): Schema<T | null> {
  return new Schema((value, test) => value === null || schema.check(value, test));
}

function union2<A, B>(first: Schema<A>, second: Schema<B>): Schema<A | B> {
  return new Schema((value, test) => {
    const errorCount = test.errors.length;
    if (!first.check(value, test) && !second.check(value, test)) return false;
    test.errors.length = errorCount;
    return true;
  });
}

/** The predicate may report why a value fails; else a plain error is recorded. */
function custom<T>(predicate: (value: unknown, path: string, report: Report) => boolean): Schema<T> {
  return new Schema((value, test) => {
    const errorCount = test.errors.length;
    const report: Report = (path, message) => test.errors.push(`${path}: ${message}`);
    if (predicate(value, pathText(test.path), report)) return true;
    return test.errors.length > errorCount ? false : fail(test, 'another value');
  });
}

export const t = {
  string: typeCheck<string>('string'),
  number: typeCheck<number>('number'),
  boolean: typeCheck<boolean>('boolean'),
  anyObject: new Schema<Record<string, unknown>>((value, test) => isRecord(value) || fail(test, 'an object')),
  object,
  array,
  map,
  enum: enumeration,
  optional,
  nullable,
  union2,
  custom,
};
