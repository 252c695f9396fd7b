/*
 * Declares the shapes of incoming chat data as schemas and derives the TypeScript types from them
 * with Infer, so a type changes together with its check. Each t.object takes its required fields
 * first and its optional ones second; moving a field between the two changes which payloads are
 * accepted and whether readers must handle undefined. The smaller structs and field records are
 * combined into two message shapes, one for a channel's last message and one for a message
 * arriving on a channel.
 */
import {
  GoogleTimestampParser,
  DevicePlatformIdStringParser,
  PlayerNetworkIdStringParser,
  ProductIdParser,
} from '#/schema/fields';
import { t, type Infer } from '#/schema/t';
import { GroupMembershipChangeType } from '#/proto/rtm/chat/chat';
import { ContentTypeValue, MessageType, TypingEventType } from '#/proto/rtm/v1/rtm';

/** What the chat service sends, as far as the app relies on it. Everything is tested before it is used. */

const playerStruct = t.object({ playerId: t.string });
const playerProductStruct = t.object({ playerId: t.string, productId: t.string });

/** The JSON payload of a "CHAT_INVITE" notification. */
export const chatInviteStruct = t.object({
  from: playerStruct,
  members: t.array(playerStruct),
  channel: t.object({ id: t.string, name: t.string, type: t.string, crossGame: t.boolean }),
});
export type ChatInvite = Infer<typeof chatInviteStruct>;

/** The JSON payload of a "GROUP_INVITATION_SENT" notification. */
export const groupInviteStruct = t.object({
  fromPersonaId: t.string,
  fromDisplayName: t.string,
  fromNickName: t.string,
  groupId: t.string,
  groupDisplayName: t.string,
});

/**
 * Group membership handling tells changes apart by type and finds the person by
 * targetPlayer.playerId; productId may be missing.
 */
export const groupMembershipChangeStruct = t.object({
  type: t.enum(GroupMembershipChangeType),
  targetPlayer: t.object({ playerId: t.string }, { productId: t.string }),
});
export type GroupMembershipChange = Infer<typeof groupMembershipChangeStruct>;

/**
 * The value requires nothing, so an entry passes with one of these kinds set or with none. Readers
 * have to test which field is present.
 */
const propertyBagEntryStruct = t.object({
  key: t.string,
  value: t.object(
    {},
    {
      stringValue: t.string,
      integerValue: t.number,
      floatValue: t.number,
      chatPropertyTimestampValue: GoogleTimestampParser,
      chatPropertyDurationValue: GoogleTimestampParser,
    },
  ),
});
export type PropertyBagEntry = Infer<typeof propertyBagEntryStruct>;

/**
 * The three sender fields are required, and since both text shapes require this context, a text
 * without one of them doesn't match.
 */
const messageContextStruct = t.object(
  {
    senderPlayerNetworkId: PlayerNetworkIdStringParser,
    senderDevicePlatformId: DevicePlatformIdStringParser,
    senderProductId: ProductIdParser,
  },
  {
    receiverPlayerNetworkId: PlayerNetworkIdStringParser,
    receiverDevicePlatformId: DevicePlatformIdStringParser,
    contentType: t.object({}, { type: t.enum(ContentTypeValue), customContentType: t.string }),
  },
);
/** Who writes to whom from where. Messages to groups name no receiver. */
export type MessageContext = Infer<typeof messageContextStruct>;

/**
 * Kept as a plain record, not a struct, so that both text shapes below can spread it: one names
 * the sender player, the other fromPlayer.
 */
const textFields = {
  messageType: t.enum(MessageType),
  text: t.string,
  chatPropertyBag: t.array(propertyBagEntryStruct),
  messageContext: messageContextStruct,
};
const optionalTextFields = { textMessageId: t.object({ id: t.string }) };

/** A channel's last message, as the channel list carries it. */
export const textMessageV1Struct = t.object(
  { ...textFields, timestamp: t.string, player: playerProductStruct },
  optionalTextFields,
);

/**
 * With no required field, even an empty object is accepted.
 */
export const ChatTypingEventV1Struct = t.object(
  {},
  {
    event: t.enum(TypingEventType),
    customTypingEvent: t.string,
    fromPlayer: t.object({}, { playerId: t.string, productId: t.string }),
    fromDisplayName: t.string,
    fromNickName: t.string,
    fromPlatformDisplayName: t.string,
    fromPlatformNickName: t.string,
  },
);
export type ChatTypingEvent = Infer<typeof ChatTypingEventV1Struct>;

/** A message on a channel that carries a text. */
export const channelMessageStruct = t.object(
  {
    channelId: t.string,
    messageId: t.string,
    timestamp: t.string,
    textMessage: t.object({ ...textFields, fromPlayer: playerProductStruct }, optionalTextFields),
  },
  { chatTypingEvent: ChatTypingEventV1Struct },
);
export type TextChannelMessage = Infer<typeof channelMessageStruct>;
