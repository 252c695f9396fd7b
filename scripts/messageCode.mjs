// Writes the TypeScript of the message definitions, as a plugin of `buf generate`: types, enumerations and
// services, and of each message the table from which src/base/message.ts reads and writes it.
import { readFileSync } from 'node:fs';
import { create, createFileRegistry, fromBinary, ScalarType, toBinary } from '@bufbuild/protobuf';
import {
  CodeGeneratorRequestSchema,
  CodeGeneratorResponse_Feature,
  CodeGeneratorResponseSchema,
  FileDescriptorSetSchema,
} from '@bufbuild/protobuf/wkt';

/** Of all other scalars: a number, 0 at first. */
const scalars = {
  [ScalarType.STRING]: { type: 'string', initial: "''" },
  [ScalarType.BOOL]: { type: 'boolean', initial: 'false' },
  [ScalarType.BYTES]: { type: 'Uint8Array', initial: 'new Uint8Array(0)' },
};

/** Nested types carry their parents' names: Outer_Inner. */
const nameOf = (type) => (type.parent ? `${nameOf(type.parent)}_${type.name}` : type.name);

/** "optional" of the older syntax says nothing: there, all fields have it. */
const isOptional = (field) => field.oneof !== undefined || field.proto.proto3Optional;

/**
 * Called for each field while its table entry is written, so one unsupported field stops the run
 * before any output.
 */
function refuseUnknown(field) {
  // Enumerations and booleans count as numbers here.
  const isNumber =
    field.enum || (field.scalar && field.scalar !== ScalarType.STRING && field.scalar !== ScalarType.BYTES);
  if (field.fieldKind === 'list' && isNumber && !field.packed)
    throw new Error(`${field}: src/base/message.ts sends lists of numbers packed only`);
  if (field.fieldKind === 'map' && field.mapKey !== ScalarType.STRING)
    throw new Error(`${field}: src/base/message.ts knows maps with text keys only`);
}

function property(field) {
  const type = field.message ?? field.enum;
  // Scalars without an entry in the table become number, 64-bit integers included.
  const value = type ? nameOf(type) : (scalars[field.scalar]?.type ?? 'number');
  const name = field.localName;
  if (field.fieldKind === 'list') return `${name}: ${value}[]`;
  if (field.fieldKind === 'map') return `${name}: { [key: string]: ${value} }`;
  if (isOptional(field)) return `${name}?: ${value} | undefined`;
  // A single message always has its key but may hold undefined, whereas an optional field may lack
  // the key altogether.
  return `${name}: ${value}${field.message ? ' | undefined' : ''}`;
}

/** What a field holds in an empty record; a list or a map is also recognised by it. */
function initialValue(field) {
  if (field.fieldKind === 'list') return '[]';
  if (field.fieldKind === 'map') return '{}';
  if (field.message || isOptional(field)) return 'undefined';
  // A declared default wins, then an enumeration's first value. Otherwise
  // JSON.stringify(undefined) gives undefined, not text, and the chain goes on to the scalar's
  // initial value or '0'.
  const declared = field.getDefaultValue() ?? field.enum?.values[0].number;
  return JSON.stringify(declared) ?? scalars[field.scalar]?.initial ?? '0';
}

function tableEntry(field) {
  refuseUnknown(field);
  // Enumerations travel as int32. ScalarType maps numbers back to names, so a string field
  // numbered 3 becomes [3, 'string'], while a message field names its constant without quotes.
  const type = field.enum ? 'int32' : ScalarType[field.scalar]?.toLowerCase();
  return `[${field.number}, ${field.message ? nameOf(field.message) : `'${type}'`}]`;
}

function messageCode(message) {
  const name = nameOf(message);
  const { fields } = message;
  // The interface and the constant can share a name because TypeScript keeps types and values
  // apart, so one import brings both. Table entries carry no field names: the record and the table
  // are mapped from the same fields, and their common order is what ties a name to its number.
  // Both are wrapped in functions so that a message can refer to itself or to one declared further
  // down.
  return `export interface ${name} {
${fields.map((field) => `  ${property(field)};\n`).join('')}}

export const ${name}: Message<${name}> = new Message(
  () => ({ ${fields.map((field) => `${field.localName}: ${initialValue(field)}`).join(', ')} }),
  () => [${fields.map(tableEntry).join(', ')}],
);
`;
}

function enumCode(type) {
  return `export enum ${nameOf(type)} {
${type.values.map(({ name, number }) => `  ${name} = ${number},\n`).join('')}}
`;
}

function methodCode({ name, input, output, methodKind }) {
  // The key starts in lower case while `name` keeps the declared spelling: GetUser is found under
  // getUser. A bidirectional method sets both stream flags.
  return `    ${name[0].toLowerCase()}${name.slice(1)}: {
      name: '${name}',
      requestType: ${nameOf(input)},
      requestStream: ${methodKind === 'client_streaming' || methodKind === 'bidi_streaming'},
      responseType: ${nameOf(output)},
      responseStream: ${methodKind === 'server_streaming' || methodKind === 'bidi_streaming'},
    },
`;
}

function serviceCode(service) {
  return `export const ${service.name}Definition = {
  fullName: '${service.typeName}',
  methods: {
${service.methods.map(methodCode).join('')}  },
} as const;
`;
}

/**
 * Parents come before their nested messages, at any depth: Outer, Outer_Inner, Outer_Inner_Deep.
 */
const withNested = (message) => [message, ...message.nestedMessages.flatMap(withNested)];

function fileCode(file) {
  const messages = file.messages.flatMap(withNested);
  const enums = [...file.enums, ...messages.flatMap((message) => message.nestedEnums)];
  // Types that fields and methods refer to, once each. Scalar fields add undefined, which the
  // `type?.file` below passes over.
  const used = new Set([
    ...messages.flatMap(({ fields }) => fields.map((field) => field.message ?? field.enum)),
    ...file.services.flatMap(({ methods }) => methods.flatMap(({ input, output }) => [input, output])),
  ]);
  const imports = file.dependencies.map((dependency) => {
    // Compares the file descriptors themselves, so types declared in this same file are not
    // imported.
    const names = [...used].filter((type) => type?.file === dependency).map(nameOf);
    return `import { ${names.join(', ')} } from '#/proto/${dependency.name}';\n`;
  });
  // Messages have to stand above the services, whose definitions read the message constants as
  // soon as the written module loads.
  return `// Written by scripts/messageCode.mjs from ${file.name}.proto.
import { Message } from '#/base/message';
${imports.join('')}
export type { DeepPartial } from '#/base/message';

${[...enums.map(enumCode), ...messages.map(messageCode), ...file.services.map(serviceCode)].join('\n')}`;
}

/**
 * Descriptor 0 is standard input, where the generator passes its request in binary form.
 */
const { protoFile } = fromBinary(CodeGeneratorRequestSchema, readFileSync(0));
const { files } = createFileRegistry(create(FileDescriptorSetSchema, { file: protoFile }));
/**
 * Writes a module for each file in the registry, imported ones included, so the imports between
 * written modules have a target. The feature flag declares that optional fields of proto3 are
 * understood.
 */
const response = create(CodeGeneratorResponseSchema, {
  supportedFeatures: BigInt(CodeGeneratorResponse_Feature.PROTO3_OPTIONAL),
  file: [...files].map((file) => ({ name: `${file.name}.ts`, content: fileCode(file) })),
});
// Standard output carries the binary response, so anything else printed there would corrupt it.
process.stdout.write(toBinary(CodeGeneratorResponseSchema, response));
