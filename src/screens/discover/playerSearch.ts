/*
 * Turns a typed phrase into players of other accounts. usePlayerSearch runs searchPlayers through
 * useQuery with playerSearchCache as its cache, and playerSearchList derives from that cache the
 * players who can be shown as their cards arrive. toPlayer alone decides which personas count: the
 * filter in searchPlayers and the transform of the response both go through it, so they agree on
 * who is a player.
 */
import { useCallback } from 'react';
import { WARN_INTERNAL } from '#/base/logging';
import type { PlayerSearchService } from '#/bridge/services';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { queryResultToFragmentProps } from '#/data/fragments/fragmentResults';
import { fragmentsPromise } from '#/data/fragments/fragmentWaits';
import { PlayerNetworkId, toAccountPlayerId, toTovakPlayerId } from '#/data/playerIdentity';
import { playerInfoFragmentStoreState } from '#/data/players/playerInfoState';
import { getPlayersWithCards } from '#/data/players/playersWithCards';
import type { QueryResult } from '#/data/runQuery';
import { useQuery } from '#/data/useQuery';
import { useUserId } from '#/data/user/userState';
import { type Infer, t } from '#/schema/t';
import { type Tolva, tolvaComputed, tolvaState, untrackedContext, useTolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';
import { useVeskClient } from '#/telemetry/veskClientState';

interface SearchResultPlayer {
  /**
   * Made by toTovakPlayerId from the two fields below, so it stands for an account on one network.
   */
  tovakPlayerId: string;
  orvelPlayerId: string;
  playerNetworkId: PlayerNetworkId;
}

interface PlayerSearchResult {
  /**
   * The phrase after trimming. It is empty for a blank search, which is how report knows to skip
   * it.
   */
  searchPhrase: string;
  players: readonly SearchResultPlayer[];
}

/** The last search. Editing the search field resets it. */
export const playerSearchCache = tolvaState<QueryResult<PlayerSearchResult>>({
  debugName: 'playerSearchCache',
  default: { loading: false, skipped: true },
  equals: Object.is,
  userBound: true,
});

/** The last search with the players who can be shown by now. */
export const playerSearchList = tolvaComputed<FragmentProps<PlayerSearchResult>>({
  debugName: 'playerSearchList',
  equals: Object.is,
  get: ({ get }) => {
    const { data, ...props } = queryResultToFragmentProps(get(playerSearchCache));
    if (!data) return props;
    // The cards can change the state that the search left: with the search done but a card still
    // on its way, the list is loading and has no data.
    const { data: players, ...state } = getPlayersWithCards({ get }, { ...props, data: data.players });
    if (!players) return state;
    // A row shows the account beside the persona that was found.
    players.forEach(({ orvelPlayerId }) =>
      get(playerInfoFragmentStoreState).get(toAccountPlayerId(orvelPlayerId)),
    );
    // Keeps the search phrase but replaces the players with those from getPlayersWithCards.
    return { ...state, data: { ...data, players } };
  },
});

/** The namespaces in which players are found. */
const searchNamespaces: ReadonlyMap<string, PlayerNetworkId> = new Map([
  ['cem_orvel_id', PlayerNetworkId.Orvel],
  ['ps3', PlayerNetworkId.Psn],
  ['steam', PlayerNetworkId.Steam],
  ['nx', PlayerNetworkId.Nintendo],
  ['xbox', PlayerNetworkId.Xbox],
]);

/**
 * Texts come wrapped in an object with a value. The readers below use "?." on both levels, since a
 * persona may lack some of these fields.
 */
const textField = t.object({}, { value: t.string });
const playerSearchPersona = t.object(
  {},
  { personaId: textField, pidId: textField, displayName: textField, namespace: textField },
);
/**
 * Describes what searchPlayers returns, not the bare answer of the service: the phrase is added
 * there.
 */
const playerSearchResponse = t.object({ personas: t.array(playerSearchPersona), searchPhrase: t.string });
type PlayerSearchResponse = Infer<typeof playerSearchResponse>;

/**
 * Puts a backslash before each quote and backslash, "$&" being the matched character. Otherwise a
 * quote would end the name and the rest would be read as query: a" OR b becomes displayName="a\"
 * OR b".
 */
const nameClause = (name: string) => `displayName="${name.replace(/["\\]/g, '\\$&')}"`;

/** Account names may end in "#" and a number, which people also write without the "#". */
export function getSearchPhraseQuery(phrase: string): string {
  // The set merges both spellings when the phrase has no "#": "Wren" gives one clause, while
  // "Wren#2207" gives two joined by OR. The phrase as typed comes first.
  const names = new Set([phrase, phrase.replaceAll('#', '')]);
  // A phrase made of "#" alone has nothing left without it, which would add a clause for an empty
  // name.
  names.delete('');
  return [...names].map(nameClause).join(' OR ');
}

/** Finds the personas of other players, one for each account, and has their cards loaded. */
export async function searchPlayers(
  tolva: Tolva,
  service: PlayerSearchService,
  phrase: string,
  userId: string | undefined,
): Promise<PlayerSearchResponse> {
  const searchPhrase = phrase.trim();
  // A blank phrase ends here with an empty result, so neither a request nor a metric event is
  // made.
  if (!searchPhrase) return { personas: [], searchPhrase };
  const start = Date.now();
  const query = { value: getSearchPhraseQuery(searchPhrase) };
  const response = await service.SearchPlayers({ query, namespaces: [] });

  // The user's id counts as found from the start, which drops the user's own personas. While the
  // id is undefined it matches nobody, as toPlayer lets no persona without an account id through.
  const foundIds = new Set([userId]);
  const personas = (response?.personas ?? []).filter((persona) => {
    const player = toPlayer(persona);
    if (!player || foundIds.has(player.orvelPlayerId)) return false;
    // Added only once toPlayer has accepted the persona, so an unusable one doesn't block a later
    // persona of the same account. Among usable ones the first in the response wins.
    foundIds.add(player.orvelPlayerId);
    return true;
  });
  // Uses the same transform as useQuery does below, so the cards asked for are those of the
  // players who will be listed.
  const { players } = transformPlayerSearchResponse({ personas, searchPhrase });
  const ids = players.map(({ tovakPlayerId }) => tovakPlayerId);
  // The search isn't over until this wait is, so the reported duration covers the request and the
  // cards together.
  await fragmentsPromise(untrackedContext(() => tolva.get(playerInfoFragmentStoreState).getByIds(ids)));
  tolva
    .get(metricClientState)
    .addEvent({ eventType: 'tovak_mobile_search', duration_ms: Date.now() - start });
  return { personas, searchPhrase };
}

/** Nothing for a persona that can't be shown. */
function toPlayer({
  pidId,
  personaId,
  displayName,
  namespace,
}: PlayerSearchResponse['personas'][number]): SearchResultPlayer | undefined {
  const orvelPlayerId = pidId?.value;
  const playerNetworkId = searchNamespaces.get(namespace?.value ?? '');
  // All four parts are needed: account and network make up the id, and a persona without an id or
  // a name is refused. An unlisted namespace has no network and is refused too.
  if (!orvelPlayerId || !playerNetworkId || !personaId?.value || !displayName?.value) return undefined;
  const tovakPlayerId = toTovakPlayerId({ orvelPlayerId, playerNetworkId });
  return { tovakPlayerId, orvelPlayerId, playerNetworkId };
}

/**
 * An empty array adds nothing in flatMap, so a persona that toPlayer refuses simply disappears.
 */
const transformPlayerSearchResponse = ({
  personas,
  searchPhrase,
}: PlayerSearchResponse): PlayerSearchResult => ({
  searchPhrase,
  players: personas.flatMap((persona) => toPlayer(persona) ?? []),
});

/** Gives what searches for a phrase. Results come to `playerSearchList`; it never rejects. */
export function usePlayerSearch(): (phrase: string) => void {
  const tolva = useTolva();
  const veskClient = useVeskClient();
  const { PlayerSearch } = useTovakBindings();
  const userId = useUserId().data;

  const report = useCallback(
    (term: string | undefined, { data, duration = 0 }: QueryResult<PlayerSearchResult>) => {
      // Covers both a blank search and a failure that came without a phrase. A search that found
      // nobody is still reported, as a success with 0 results.
      if (!term) return;
      veskClient.triggerSearch({
        term,
        type: 'friend_search',
        duration_ms: data ? duration : 0,
        status: data ? 'success' : 'error',
        result_count: data?.players.length ?? 0,
        result: data?.players.map((player) => `${player.orvelPlayerId}_${player.playerNetworkId}`) ?? [],
        filter_applied: [],
      });
    },
    [veskClient],
  );
  const onSuccess = useCallback(
    (result: QueryResult<PlayerSearchResult>) => report(result.data?.searchPhrase, result),
    [report],
  );
  // A failure may bring no data to read the phrase from, so it comes as the second argument here,
  // whereas onSuccess takes the trimmed one from the result.
  const onError = useCallback(
    (result: QueryResult<PlayerSearchResult>, phrase?: string) => {
      WARN_INTERNAL('Search', result.error);
      report(phrase, result);
    },
    [report],
  );
  const { fetch } = useQuery(
    (phrase: string = '') => searchPlayers(tolva, PlayerSearch, phrase, userId),
    [tolva, PlayerSearch, userId],
    playerSearchResponse,
    {
      transformResponse: transformPlayerSearchResponse,
      cache: playerSearchCache,
      skipQueryOnMount: true,
      debugName: 'playerSearch',
      onSuccess,
      onError,
    },
  );
  // While fetch is undefined a call does nothing. The returned function changes only along with
  // fetch, so callers can use it as a dependency.
  return useCallback((phrase) => void fetch?.(phrase), [fetch]);
}
