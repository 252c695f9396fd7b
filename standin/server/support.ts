/*
 * Answers GraphQL posts that report a player. It finds the mutation in the query's text, checks
 * that the input holds exactly the expected fields, and hands the report to world.grievances. An
 * unknown mutation gets a GraphQL errors answer, while unfit input throws a Refusal.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { json, type Route } from './plainAnswers';
import type { Grievance } from './world/grievances';
import { Refusal } from './world/refusal';
import type { World } from './world/world';

/** The mutations of the report service, with what else than these their input holds. */
const INPUT_FIELDS = ['pd', 'category', 'locale'];
const mutations = [
  { field: 'playerDisplayNameReportCreate', subject: 'name', ownField: 'contentSource' },
  { field: 'chatReportCreate', subject: 'chat', ownField: 'chatId' },
  { field: 'playerAvatarReportCreate', subject: 'avatar', ownField: undefined },
] as const;

/** Takes reports of players, as GraphQL mutations. */
export const supportAnswers = (world: World): readonly Route[] => [
  [
    'POST',
    /^\/graphql$/,
    async ({ readBody, identify }) => {
      const from = identify();
      const { query, variables } = (await readBody()) as {
        query: string;
        variables: { input: Record<string, string> };
      };
      // The query is not parsed: it must contain text such as 'chatReportCreate(input: $input)',
      // spacing included.
      const mutation = mutations.find(({ field }) => query.includes(`${field}(input: $input)`));
      if (!mutation) return json({ errors: [{ message: `Cannot query: ${query}` }] });
      const { field, subject, ownField } = mutation;
      requireFields(variables.input, ownField ? [...INPUT_FIELDS, ownField] : INPUT_FIELDS);
      // The locale is required but not passed on; contentSource or chatId is undefined for
      // subjects that do not carry it.
      const { pd: about, category, contentSource, chatId } = variables.input;
      world.grievances.take({ from, about, subject, category, contentSource, chatId } as Grievance);
      return json({ data: { [field]: { success: true } } });
    },
  ],
];

function requireFields(input: Record<string, unknown>, names: readonly string[]): void {
  // Each name needs a non-empty string, and the equal count then rules out extra fields: a chat
  // report with contentSource besides its four fields has five and is refused.
  const isComplete = names.every((name) => typeof input[name] === 'string' && input[name] !== '');
  if (!isComplete || Object.keys(input).length !== names.length)
    throw new Refusal(
      GrpcStatus.INVALID_ARGUMENT,
      `The input holds ${Object.keys(input).join()}, not ${names.join()}`,
    );
}
