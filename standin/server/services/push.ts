/*
 * Turns events in the world into push messages for a device and lets players choose which ones
 * they get. serve puts the preferences on gRPC-Web, while connect listens to friend requests, game
 * starts, game invitations and chat for one player and checks that player's preference before
 * sending. Both sides meet in one map of preferences, kept in memory, with common defaults for
 * players who have stored none.
 */
import { stopAll } from '#/base/Disposers';
import {
  DirectMessagePushNotificationPlayerSetting as DirectMessages,
  FriendInvitePushNotificationPlayerSetting as FriendInvites,
  GameInvitePushNotificationPlayerSetting as GameInvites,
  PlayerOnlinePushNotificationPlayerSetting as PlayerOnline,
  PushNotificationPreferencesMessage,
  PushNotificationPreferencesServiceDefinition,
} from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { ownId } from '../callers';
import type { GrpcWebServices } from '../grpcWeb';
import { games } from '../world/games';
import { shownText } from '../world/words';
import type { World } from '../world/world';

/** The texts of one notification, as the phone's native part hands them to the app. */
export type PushMessage = Readonly<Record<string, string>>;

const DEFAULT_PREFERENCES = PushNotificationPreferencesMessage.fromPartial({
  friendInvitePreference: { friendInviteSetting: FriendInvites.FRIEND_INVITE_EVERYONE },
  playerOnlinePreference: { playerOnlineSetting: PlayerOnline.PLAYER_ONLINE_FAVORITE_FRIENDS },
  gameInvitePreference: { gameInviteSetting: GameInvites.GAME_INVITE_ALL_FRIENDS },
  directMessagePreference: { directMessageSetting: DirectMessages.DIRECT_MESSAGE_ALL_FRIENDS },
});

/** Sends notifications to players' devices, as far as each player wants them. */
export class PushDesk {
  /**
   * Holds only players who have stored preferences; read it through preferencesOf, which fills in
   * the defaults.
   */
  private readonly preferences = new Map<string, PushNotificationPreferencesMessage>();

  constructor(private readonly world: World) {}

  serve(services: GrpcWebServices): void {
    services.add(PushNotificationPreferencesServiceDefinition, {
      fetchPushNotification: ({ playerId }, caller) => this.preferencesOf(ownId(caller, { id: playerId })),
      updatePushNotification: ({ key, message }, caller) => {
        const playerId = ownId(caller, { id: key?.playerId ?? '' });
        // The new message replaces the old one whole. A part it leaves out is not filled from the
        // defaults, and that kind of notification then stays silent. A request without a message
        // changes nothing and gets the current preferences.
        if (message) this.preferences.set(playerId, message);
        return this.preferencesOf(playerId);
      },
    });
  }

  /** Sends to one device until the returned function is called. */
  connect(playerId: string, send: (message: PushMessage) => void): () => void {
    const { social, presence, channels, gameInvites } = this.world;
    // The text follows the name directly, so it has to bring its own space or colon: "Juno" and "
    // wants to be your friend" make one sentence.
    const notify = (templateId: string, senderId: string, text: string) => {
      const alert = `${this.world.player(senderId).displayName}${text}`;
      send({ templateId, alert, 'extra.senderPlayerId': senderId });
    };
    // Joins the four subscriptions into the one function that connect returns.
    return stopAll(
      social.onChange(playerId, ({ list, added, entry }) => {
        // Read again at each event, here and in the other listeners, so a changed preference
        // counts at once without a new connection.
        const setting = this.preferencesOf(playerId).friendInvitePreference?.friendInviteSetting;
        if (list === 'received' && added && setting === FriendInvites.FRIEND_INVITE_EVERYONE) {
          notify('friend_request', entry.playerId, ' wants to be your friend');
        }
      }),
      presence.onGameStart((friendId, productId) => {
        const setting = this.preferencesOf(playerId).playerOnlinePreference?.playerOnlineSetting;
        const isWanted = setting === PlayerOnline.PLAYER_ONLINE_FAVORITE_FRIENDS;
        if (isWanted && social.isFavourite(playerId, friendId)) {
          notify('favorite_friend_online', friendId, ` is playing ${games[productId]?.title ?? 'now'}`);
        }
      }),
      gameInvites.onChange(playerId, ({ type, invite: { from, productId } }) => {
        const setting = this.preferencesOf(playerId).gameInvitePreference?.gameInviteSetting;
        // Only invitations from friends count, and of the changes only a new one; its removal or
        // revocation is not announced.
        const isWanted = setting === GameInvites.GAME_INVITE_ALL_FRIENDS && social.areFriends(playerId, from);
        if (type === 'added' && isWanted) {
          notify('game_invite', from, ` invites you to ${games[productId]?.title ?? 'a game'}`);
        }
      }),
      channels.onEvent(playerId, (event) => {
        // Who has the app in front of them reads it there.
        if (event.type !== 'message' || presence.usesApp(playerId)) return;
        const { from, words, channelId } = event.message;
        // A tapped notification leads to the chat with its sender, not to a group.
        if (channels.channel(playerId, channelId).isGroup) return;
        const setting = this.preferencesOf(playerId).directMessagePreference?.directMessageSetting;
        // Any other setting, or none, means no notification, and so does a sender who is not a
        // friend.
        if (setting === DirectMessages.DIRECT_MESSAGE_ALL_FRIENDS && social.areFriends(playerId, from)) {
          notify('chat_message', from, `: ${shownText(words)}`);
        }
      }),
    );
  }

  private preferencesOf(playerId: string): PushNotificationPreferencesMessage {
    return this.preferences.get(playerId) ?? DEFAULT_PREFERENCES;
  }
}
