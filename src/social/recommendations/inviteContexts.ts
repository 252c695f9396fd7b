/*
 * Fetches the reasons behind friend requests that began with a recommendation, and keeps them by
 * account id. The hook looks for such a request before it asks the store, and the store's
 * on-demand strategy, set by init, sends the requests as candidates of one call. The answer
 * carries no ids, so the array of requests that built the question must also be used, in the same
 * order, to read the answer.
 */
import type { Disposer } from '#/base/Disposers';
import { isDefined } from '#/base/isDefined';
import { type FragmentResult, toFragmentResultList } from '#/data/fragments/fragmentResults';
import { FragmentStore } from '#/data/fragments/FragmentStore';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { runQuery } from '#/data/runQuery';
import { getUser } from '#/data/user/userState';
import { MobileProductId } from '#/device/productIds';
import { mapCurrentLocaleToNative } from '#/i18n/locale';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { PlayerIdType } from '#/proto/pelk/um/v1/um';
import { type Infer, t } from '#/schema/t';
import { type Tolva, tolvaSingleton, untrackedContext, useTolva } from '#/state';
import { type FriendRequest, friendRequestHasInviteContext } from '../requests/FriendRequest';
import {
  receivedFriendRequestFragmentStoreState,
  sentFriendRequestFragmentStoreState,
} from '../requests/friendRequests';
import { type InviteContext, toInviteContext } from './InviteContext';

/** What the messages are asked for. */
const TRIGGER_ID = '3675';

/**
 * The text is optional, so a field of some other kind passes the check and is read as undefined.
 */
const contextValue = t.object({
  structValue: t.object({ fields: t.map(t.object({}, { stringValue: t.string })) }),
});

/**
 * An action may lack its tag or its list and still parse; it then yields no tag or no contexts
 * instead of failing the whole answer.
 */
const inviteContextsParser = t.object({
  triggers: t.array(
    t.object({
      triggerId: t.string,
      actions: t.array(
        t.object(
          {},
          {
            track: t.object({ trackingTag: t.string }),
            actions: t.object(
              {},
              { invite_ui_context: t.object({ listValue: t.object({ values: t.array(contextValue) }) }) },
            ),
          },
        ),
      ),
    }),
  ),
});

/** The service answers by the places in the question, without ids. */
export function transformInviteContextResponse(
  { triggers }: Infer<typeof inviteContextsParser>,
  requests: readonly FriendRequest[],
): InviteContext[] {
  // Other triggers in the answer are ignored, and a missing one counts as no actions.
  const [action, ...others] = triggers.find(({ triggerId }) => triggerId === TRIGGER_ID)?.actions ?? [];
  // Places have a meaning within one list. With a second action it would be unclear which list the
  // requests belong to, so no reason is given rather than a wrong one.
  if (others.length > 0) return [];
  const values = action?.actions?.invite_ui_context?.listValue.values ?? [];
  // Ends with the shorter side: two requests and one value give one context, two requests and
  // three values give two. Shortening the requests from the front keeps each index valid for both
  // arrays.
  return requests.slice(0, values.length).map(({ orvelPlayerId }, index) => {
    const fields = Object.entries(values[index]?.structValue.fields ?? {});
    const texts = Object.fromEntries(fields.map(([key, { stringValue }]) => [key, stringValue]));
    // The tag belongs to the action, so all contexts of one answer share it.
    return toInviteContext(orvelPlayerId, texts, action?.track?.trackingTag);
  });
}

/** The open request with a player, when one of the two was recommended to the other. */
function findRecommendedRequest(tolva: Pick<Tolva, 'get'>, orvelPlayerId: string): FriendRequest | undefined {
  // A received request takes precedence over a sent one, and the one found is then checked for its
  // origin.
  const request =
    tolva.get(receivedFriendRequestFragmentStoreState).get().data?.get(orvelPlayerId) ??
    tolva.get(sentFriendRequestFragmentStoreState).get().data?.get(orvelPlayerId);
  return friendRequestHasInviteContext(request) ? request : undefined;
}

/** Why players were recommended who have asked the user to be friends, or whom the user has asked; by account id. */
export class InviteContextFragmentStore extends FragmentStore<InviteContext> {
  /** Fetches what is asked for, until the returned function is called. */
  init(): Disposer {
    return this.setOnDemandStrategy({ fetch: (orvelPlayerIds) => this.fetch(orvelPlayerIds) });
  }

  private async fetch(orvelPlayerIds: readonly string[]): Promise<FragmentResult<InviteContext>[]> {
    // Ids without a recommended request drop out, so from here on places refer to this array and
    // not to the given ids. The lookup is untracked because a fetch should not subscribe to the
    // request lists.
    const requests = untrackedContext(() =>
      orvelPlayerIds.map((id) => findRecommendedRequest(this.tolva, id)).filter(isDefined),
    );
    // Without candidates there is nothing to ask, so the call is spared.
    if (requests.length === 0) return [];
    const user = getUser(this.tolva).data;
    const locale = mapCurrentLocaleToNative();
    // A locale such as pt-BR gives pt and BR; without a hyphen the country stays undefined.
    const [language, country] = locale.split('-');
    // Keeps the order of the requests, on which the reading of the answer depends. A request whose
    // tags hold no usable count is sent with 0.
    const candidates = requests.map(({ orvelPlayerId, inviteTags }) => ({
      structValue: {
        fields: {
          id: { stringValue: orvelPlayerId },
          mutual: { intValue: inviteTags?.mutualFriendsCount ?? 0 },
        },
      },
    }));
    const { data, error } = await runQuery(
      () =>
        this.tolva.getUntracked(tovakGrpcApiState).UnifiedMessaging.RetrieveInGameMessages({
          devicePlatform: user?.personaInfo.devicePlatformId,
          titleId: 'tovak',
          titleIdType: 'service',
          clientId: 'kinnet',
          language,
          country,
          preferredPlayerIdType: PlayerIdType.PLAYER_ID_TYPE_BRANNIC,
          playerIdMap: { brannicId: user?.tokenInfo.userId },
          triggerIds: [TRIGGER_ID],
          gameState: {
            title_id_type: { stringValue: 'projectid' },
            title_id: { stringValue: MobileProductId },
            utc_offset: { intValue: new Date().getTimezoneOffset() },
            locale: { stringValue: locale },
            candidates: { listValue: { values: candidates } },
          },
        }),
      inviteContextsParser,
      {
        debugName: 'UnifiedMessaging.RetrieveInGameMessages',
        // Closes over the same array that built the candidates; a fresh lookup here could differ
        // in length or order and give players each other's reasons.
        transformResponse: (answer) => transformInviteContextResponse(answer, requests),
      },
    );
    // runQuery returns its error inside the result, so it is thrown here to make the fetch itself
    // fail.
    if (error) throw error;
    // Results are matched to their fragments by account id, so requests that got no answer may be
    // absent.
    return toFragmentResultList(data, ({ orvelPlayerId }) => orvelPlayerId);
  }
}

export const [inviteContextFragmentStoreState] = tolvaSingleton({
  debugName: 'inviteContextFragmentStoreState',
  create: (tolva) => new InviteContextFragmentStore(tolva, { debugName: 'InviteContext' }),
});

/** Asking has the reasons fetched. */
export function useInviteContext(tovakPlayerId: string): InviteContext | undefined {
  const tolva = useTolva();
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  // Leaves before the store is asked, so a player without an account id or a recommended request
  // causes no fetch.
  if (!orvelPlayerId || !findRecommendedRequest(tolva, orvelPlayerId)) return undefined;
  // Undefined until the reasons have loaded, so callers can't tell loading from having none.
  return tolva.get(inviteContextFragmentStoreState).get(orvelPlayerId).data;
}
