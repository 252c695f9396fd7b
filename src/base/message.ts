import { BinaryReader, BinaryWriter } from '@bufbuild/protobuf/wire';

export type DeepPartial<T> = T extends Uint8Array | string | number | boolean | undefined
  ? T
  : T extends (infer Item)[]
    ? DeepPartial<Item>[]
    : { [K in keyof T]?: DeepPartial<T[K]> };

/** How values of one type are read, written and completed. */
interface ValueType<V> {
  readonly wire: number;
  read(reader: BinaryReader, depth: number): V;
  write(writer: BinaryWriter, value: V): void;
  /** The whole value for one given in part. Scalars also tell their zero: for none given. */
  complete(given?: unknown): V;
}

// Forms of values on the wire.
const VARINT = 0;
const BIT64 = 1;
const DELIMITED = 2;
const END_GROUP = 4;
const BIT32 = 5;

const DEEPEST_NESTING = 100;

const bytesOf = (given: unknown = new Uint8Array(0)) => given as Uint8Array;

type Scalars = { string: string; bytes: Uint8Array; bool: boolean } & Record<
  'int32' | 'uint32' | 'int64' | 'uint64' | 'float' | 'double',
  number
>;

/** Enumerations are int32. Integers above 2^53 are rounded. */
const scalars: { [Kind in keyof Scalars]: ValueType<Scalars[Kind]> } = {
  string: { wire: DELIMITED, complete: String, read: (r) => r.string(), write: (w, v) => w.string(v) },
  bytes: { wire: DELIMITED, complete: bytesOf, read: (r) => r.bytes(), write: (w, v) => w.bytes(v) },
  bool: { wire: VARINT, complete: Boolean, read: (r) => r.bool(), write: (w, v) => w.bool(v) },
  int32: { wire: VARINT, complete: Number, read: (r) => r.int32(), write: (w, v) => w.int32(v) },
  uint32: { wire: VARINT, complete: Number, read: (r) => r.uint32(), write: (w, v) => w.uint32(v) },
  int64: { wire: VARINT, complete: Number, read: (r) => Number(r.int64()), write: (w, v) => w.int64(v) },
  uint64: { wire: VARINT, complete: Number, read: (r) => Number(r.uint64()), write: (w, v) => w.uint64(v) },
  float: { wire: BIT32, complete: Number, read: (r) => r.float(), write: (w, v) => w.float(v) },
  double: { wire: BIT64, complete: Number, read: (r) => r.double(), write: (w, v) => w.double(v) },
};

type FieldType = keyof typeof scalars | Message<unknown>;
type Values = Record<string, unknown>;

/** On the wire, a map is a list of these. */
interface MapEntry {
  key: string;
  value: unknown;
}

function mapEntry(type: FieldType): Message<MapEntry> {
  const value = typeof type === 'string' ? scalars[type].complete() : undefined;
  return new Message<MapEntry>(
    () => ({ key: '', value }),
    () => [
      [1, 'string'],
      [2, type],
    ],
  );
}

/** A pair without a value counts as absent; the key "__proto__" would replace the map's prototype. */
function addEntry(map: Values, { key, value }: MapEntry) {
  if (value !== undefined && key !== '__proto__') map[key] = value;
}

/** How a field stands in a record. Lists of numbers are "packed": sent in one piece, though read singly as well. */
type Shape = 'single' | 'bytes' | 'list' | 'packed' | 'map';

function shapeOf(initial: unknown, { wire }: ValueType<unknown>): Shape {
  if (Array.isArray(initial)) return wire === DELIMITED ? 'list' : 'packed';
  if (initial instanceof Uint8Array) return 'bytes';
  return typeof initial === 'object' ? 'map' : 'single';
}

class Field {
  private readonly type: ValueType<unknown>;
  private readonly shape: Shape;
  /** What follows a tag: the values of a map come in pairs with their keys. */
  private readonly item: ValueType<unknown>;
  private readonly tag: number;

  constructor(
    readonly name: string,
    private readonly initial: unknown,
    number: number,
    type: FieldType,
  ) {
    this.type = typeof type === 'string' ? scalars[type] : type;
    this.shape = shapeOf(initial, this.type);
    this.item = this.shape === 'map' ? mapEntry(type) : this.type;
    this.tag = number * 8 + (this.shape === 'packed' ? DELIMITED : this.item.wire);
  }

  /** Reads what follows the tag into the record. Gives false if the tag isn't one of this field's. */
  read(reader: BinaryReader, tag: number, record: Values, depth: number): boolean {
    const { name, shape, item } = this;
    if (tag !== this.tag) {
      if (shape !== 'packed' || (tag & 7) !== item.wire) return false;
      (record[name] as unknown[]).push(item.read(reader, depth));
    } else if (shape === 'single' || shape === 'bytes') {
      record[name] = item.read(reader, depth);
    } else if (shape === 'list') {
      (record[name] as unknown[]).push(item.read(reader, depth));
    } else if (shape === 'map') {
      addEntry(record[name] as Values, item.read(reader, depth) as MapEntry);
    } else {
      const length = reader.uint32();
      const end = reader.pos + length;
      while (reader.pos < end) (record[name] as unknown[]).push(item.read(reader, depth));
    }
    return true;
  }

  write(writer: BinaryWriter, value: unknown): void {
    const { shape, tag, item } = this;
    if (shape === 'single') {
      if (value !== this.initial) item.write(writer.uint32(tag), value);
    } else if (shape === 'bytes') {
      if ((value as Uint8Array).length > 0) item.write(writer.uint32(tag), value);
    } else if (shape === 'list') {
      for (const one of value as unknown[]) item.write(writer.uint32(tag), one);
    } else if (shape === 'map') {
      for (const [key, one] of Object.entries(value as Values))
        item.write(writer.uint32(tag), { key, value: one });
    } else if ((value as number[]).length > 0) {
      writer.uint32(tag).fork();
      for (const one of value as number[]) item.write(writer, one);
      writer.join();
    }
  }

  complete(given: unknown): unknown {
    const { shape, type } = this;
    if (shape === 'list' || shape === 'packed') return (given as unknown[]).map((one) => type.complete(one));
    if (shape !== 'map') return type.complete(given);
    const map: Values = {};
    for (const [key, one] of Object.entries(given as Values))
      if (one !== undefined && one !== null) addEntry(map, { key, value: type.complete(one) });
    return map;
  }
}

/**
 * Reads, writes and completes the records of one type. The generated code gives an empty record, and the
 * number and type of each of its fields in the same order. Nothing is prepared before its first use.
 */
export class Message<T> implements ValueType<T> {
  readonly wire = DELIMITED;
  private readonly byNumber: (Field | undefined)[] = [];
  private preparedFields: readonly Field[] | undefined = undefined;

  constructor(
    private readonly empty: () => T,
    private readonly table: () => [number: number, type: FieldType][],
  ) {}

  encode(record: T): BinaryWriter {
    const writer = new BinaryWriter();
    this.writeFields(writer, record);
    return writer;
  }

  decode(data: Uint8Array): T {
    const reader = new BinaryReader(data);
    return this.readFields(reader, reader.len, 0);
  }

  create(partial?: DeepPartial<T>): T {
    return partial ? this.fromPartial(partial) : this.empty();
  }

  fromPartial(partial: DeepPartial<T>): T {
    const record = this.empty() as Values;
    for (const field of this.fields()) {
      const given = (partial as Values)[field.name];
      if (given !== undefined && given !== null) record[field.name] = field.complete(given);
    }
    return record as T;
  }

  read(reader: BinaryReader, depth: number): T {
    const length = reader.uint32();
    return this.readFields(reader, reader.pos + length, depth + 1);
  }

  write(writer: BinaryWriter, record: T): void {
    writer.fork();
    this.writeFields(writer, record);
    writer.join();
  }

  complete(given: unknown): T {
    return this.fromPartial(given as DeepPartial<T>);
  }

  private readFields(reader: BinaryReader, end: number, depth: number): T {
    if (depth >= DEEPEST_NESTING) throw new Error('The message is nested too deeply');
    this.fields();
    const record = this.empty() as Values;
    while (reader.pos < end) {
      const tag = reader.uint32();
      if (this.byNumber[tag >>> 3]?.read(reader, tag, record, depth)) continue;
      if ((tag & 7) === END_GROUP || tag === 0) break;
      reader.skip(tag & 7);
    }
    return record as T;
  }

  private writeFields(writer: BinaryWriter, record: T): void {
    for (const field of this.fields()) field.write(writer, (record as Values)[field.name]);
  }

  private fields(): readonly Field[] {
    return (this.preparedFields ??= this.prepare());
  }

  private prepare(): Field[] {
    const initials = Object.entries(this.empty() as Values);
    return this.table().map(([number, type], position) => {
      const [name, initial] = initials[position]!;
      return (this.byNumber[number] = new Field(name, initial, number, type));
    });
  }
}
