/*
 * Turns the server's list of friend invites into requests keyed by the other player's account id.
 * The parsers describe the wire shape, and the transforms take what has passed them. Tags are
 * optional extras, so unusable ones are dropped while the request itself is kept. Other code uses
 * the tagged surface to decide whether a request has reasons worth fetching.
 */
import { googleTimestampToMs } from '#/base/googleTime';
import { WARN_INTERNAL } from '#/base/logging';
import type { PlayerNetworkId } from '#/data/playerIdentity';
import { transformPlayerNetworkIdString } from '#/data/playerIdentity';
import { EntityIdParser, GoogleTimestampParser, PlayerNetworkIdStringParser } from '#/schema/fields';
import { type Infer, t } from '#/schema/t';

/** Where a request was made. */
export enum FriendInviteSurface {
  /**
   * These texts are compared with the tags on the wire, so changing one would make tags that carry
   * it invalid.
   */
  FriendRecommendations = 'friend-recommendations',
  PlayerSearch = 'player-search',
  Other = 'other',
}

/**
 * Every field may be missing; a tag that is absent, empty or unusable leaves its key out
 * altogether.
 */
export interface InviteTags {
  inviteSurface?: FriendInviteSurface;
  trackingTag?: string;
  mutualFriendsCount?: number;
  mutualFriendsTopOrvelPlayerId?: string;
}

/** A pending request between the user and one other player. */
export interface FriendRequest {
  /** The other player's account, whoever asked. */
  orvelPlayerId: string;
  /** Of the side that asked. */
  sourcePlayerNetworkId: PlayerNetworkId;
  /** Of the side that was asked. */
  targetPlayerNetworkId: PlayerNetworkId;
  createTimeMs: number;
  inviteTags?: InviteTags;
}

/**
 * Entity and creation time are required. The network ids may be absent or null, and the tags are
 * loose texts here that get checked separately.
 */
const friendInviteDetails = t.object(
  { entity: t.object({ id: EntityIdParser, displayName: t.string }), createTime: GoogleTimestampParser },
  {
    sourcePlayerNetworkId: t.nullable(PlayerNetworkIdStringParser),
    targetPlayerNetworkId: t.nullable(PlayerNetworkIdStringParser),
    inviteTags: t.map(t.string),
  },
);

export const listFriendInvitesResponse = t.object({ invites: t.array(friendInviteDetails) });

/**
 * Numbers and lists travel as text: the count as digits, the top friends separated by commas.
 */
const friendInviteTags = t.object(
  {},
  {
    invite_surface: t.enum(FriendInviteSurface),
    tracking_tag: t.string,
    mf_count: t.string,
    mf_top_list: t.string,
  },
);

/**
 * Digits from start to end, so an empty text, -1 and 1.5 all fail.
 */
const isNumeric = (text: string) => /^\d+$/.test(text);

export function transformInviteTags(wireTags: Record<string, string>): InviteTags | undefined {
  // One invalid tag, such as an unknown surface, discards the whole set, so half-understood tags
  // are not used.
  if (!friendInviteTags.validate(wireTags)) {
    WARN_INTERNAL('FriendRequest: Invalid inviteTags', friendInviteTags.getLastErrors().join(', '));
    return undefined;
  }
  const { invite_surface, tracking_tag, mf_count, mf_top_list } = wireTags;
  // With mf_count 3 and mf_top_list ines,otto, the result holds the number 3 and ines. A count of
  // many is left out, while the text 0 is not empty and gives the number 0.
  return {
    ...(invite_surface && { inviteSurface: invite_surface }),
    ...(tracking_tag && { trackingTag: tracking_tag }),
    ...(mf_count && isNumeric(mf_count) && { mutualFriendsCount: parseInt(mf_count, 10) }),
    ...(mf_top_list && { mutualFriendsTopOrvelPlayerId: mf_top_list.split(',')[0] }),
  };
}

export function transformResponseItemToFriendRequest(
  details: Infer<typeof friendInviteDetails>,
): FriendRequest {
  // Undefined both without tags and with invalid ones; either way the request below is still
  // built, without the key.
  const inviteTags = details.inviteTags && transformInviteTags(details.inviteTags);
  return {
    orvelPlayerId: details.entity.id.playerId.id,
    sourcePlayerNetworkId: transformPlayerNetworkIdString(details.sourcePlayerNetworkId ?? undefined),
    targetPlayerNetworkId: transformPlayerNetworkIdString(details.targetPlayerNetworkId ?? undefined),
    createTimeMs: googleTimestampToMs(details.createTime),
    ...(inviteTags && { inviteTags }),
  };
}

/** Newest first. */
export const sortByCreateTime = (a: FriendRequest, b: FriendRequest): number =>
  b.createTimeMs - a.createTimeMs;

/**
 * If an account occurs twice, the later invite replaces the earlier one but keeps its place in the
 * map. The map follows the server's order and is not sorted here.
 */
export const transformFriendInviteResponse = ({
  invites,
}: Infer<typeof listFriendInvitesResponse>): Map<string, FriendRequest> =>
  new Map(
    invites.map(transformResponseItemToFriendRequest).map((request) => [request.orvelPlayerId, request]),
  );

export const getSeenStateIdForFriendRequest = ({ orvelPlayerId }: FriendRequest): string => orvelPlayerId;

/** Whether it was made from a recommendation, so that there are reasons to tell. */
export const friendRequestHasInviteContext = (request?: FriendRequest): boolean =>
  request?.inviteTags?.inviteSurface === FriendInviteSurface.FriendRecommendations;
