/*
 * Builds the validators for data that the bridge delivers unchecked, and derives types from two of
 * them. Fields in the first argument of `t.object` are required, while those in the second may be
 * missing. Streams are checked in two steps: first that the answer is a stream at all, then each
 * item against its own schema.
 */
import {
  EntityIdParser,
  EntityParser,
  GoogleTimestampParser,
  PersonaIdParser,
  PlayerIdParser,
  PlayerNetworkIdStringParser,
} from '#/schema/fields';
import { t, type Infer } from '#/schema/t';
import type { BaseStream } from '#/streams/BaseStream';
import { isStream } from '#/streams/isStream';

/** What the bridge's social services answer and stream. */

const textValue = t.object({ value: t.string });

/**
 * `isFavorite` is a wrapped boolean that may be missing, so absence has to be told apart from `{
 * value: false }`.
 */
export const orvelFriend = t.object(
  { entity: EntityParser, createTime: t.optional(GoogleTimestampParser) },
  { isFavorite: t.object({ value: t.boolean }) },
);

export const listFriendsResponse = t.object({ friends: t.array(orvelFriend) });

/** A player with the time at which it entered a list. */
export const playerWithCreateTimeJsonStructure = t.object({
  entity: EntityParser,
  createTime: t.optional(t.nullable(GoogleTimestampParser)),
});

/**
 * Unlike `friends` above, the list itself may be missing, and a reader needs a fallback for that.
 */
export const listBlockedPlayersResponse = t.object({
  blockedPlayers: t.optional(t.array(playerWithCreateTimeJsonStructure)),
});

/**
 * No field is required: `{ code: 5 }` passes, and so does an empty object.
 */
export const errorDetail = t.object({}, { domain: t.string, code: t.number, reason: t.string });

/**
 * The card schema below takes any object as a persona, so passing it doesn't mean that a persona
 * has this shape.
 */
export const PlayerPersona = t.object({
  firstPartyUid: t.optional(textValue),
  displayName: textValue,
  personaId: PersonaIdParser,
  playerNetworkId: PlayerNetworkIdStringParser,
  lastAuthDate: t.optional(GoogleTimestampParser),
});

/** One player card of the player-card streams. Each persona is tested by itself: a bad one costs no other. */
export const batchGetPlayerCardsResponse = t.object(
  { playerId: PlayerIdParser, personas: t.array(t.anyObject) },
  { avatarUrls: t.array(textValue), errorDetail: t.optional(errorDetail) },
);
export type PlayerCard = Infer<typeof batchGetPlayerCardsResponse>;

/**
 * Only the stream is checked here; its items stay `unknown` until `batchGetPlayerCardsResponse`
 * has tested them.
 */
export const batchGetPlayerCardsStreamResponse = t.custom<BaseStream<unknown>>(isStream());

export enum ListUpdate {
  LIST_UPDATE_UNSPECIFIED = 0,
  LIST_UPDATE_ITEM_ADDED = 1,
  LIST_UPDATE_ITEM_REMOVED = 2,
  LIST_UPDATE_ITEM_UPDATED = 3,
}

export const ListUpdateParser = t.enum(ListUpdate, ListUpdate.LIST_UPDATE_UNSPECIFIED);

/**
 * Spread into the required fields of all four notifications, so one without `updateTimestamp`
 * fails.
 */
const listChange = { listUpdate: ListUpdateParser, updateTimestamp: GoogleTimestampParser };

export const friendListNotification = t.object({ friend: playerWithCreateTimeJsonStructure, ...listChange });
export const blockListNotification = t.object({
  blockedPlayer: playerWithCreateTimeJsonStructure,
  ...listChange,
});
export const muteListNotification = t.object({
  mutedPlayer: playerWithCreateTimeJsonStructure,
  ...listChange,
});
/**
 * Serves sent and received invites alike. `displayName` is a plain string here, not wrapped in
 * `value` as in PlayerPersona.
 */
export const inviteListNotification = t.object({
  friendInviteDetails: t.object({
    entity: t.object({ id: EntityIdParser, displayName: t.string }),
    createTime: GoogleTimestampParser,
    sourcePlayerNetworkId: t.optional(t.nullable(PlayerNetworkIdStringParser)),
    targetPlayerNetworkId: t.optional(t.nullable(PlayerNetworkIdStringParser)),
  }),
  ...listChange,
});

/** One item of the social notification stream. */
export const streamNotificationsResponse = t.object(
  {},
  {
    friendListNotification,
    sentInviteListNotification: inviteListNotification,
    receivedInviteListNotification: inviteListNotification,
    blockListNotification,
    muteListNotification,
  },
);
/**
 * Each of the five parts may be missing, even all at once, so test for a part before reading it.
 */
export type StreamNotification = Infer<typeof streamNotificationsResponse>;

/**
 * Differs from the item schema above by its capital letter alone: this one accepts the whole
 * stream, that one a single item.
 */
export const StreamNotificationsResponse = t.custom<BaseStream<unknown>>(isStream());
