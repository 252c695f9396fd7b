/*
 * Takes a tapped notification to the screen it is about. The sender's id is checked and converted
 * first, and the tap is reported before anything on screen changes. A notification that the
 * signed-in user sent goes no further than that report. For the others, open sheets and modals are
 * closed, and the template id then chooses between a chat, the Friends tab and a sub-tab of
 * Notifications.
 */
import { LOG_ERROR_DEV, LOG_ERROR_INTERNAL } from '#/base/logging';
import { SubTabTypeNotifications, TabName } from '#/base/routeNames';
import type { ReceivedNotification } from '#/bridge/services';
import { toAccountPlayerId } from '#/data/playerIdentity';
import { getUser } from '#/data/user/userState';
import { modalState } from '#/overlays/modalQueue';
import { globalNavigateToChat } from '#/overlays/navigateToChat';
import { showTab } from '#/overlays/navigation';
import { sheetState } from '#/overlays/sheetQueue';
import type { Tolva } from '#/state';
import { triggerTelemetryMessage, triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { triggerTelemetrySessionStart } from '#/telemetry/uiSession';
import { getVeskClient } from '#/telemetry/veskClientState';

/** What a notification is about. */
enum PushTemplateId {
  ChatMessage = 'chat_message',
  ChatDynamicMessage = 'chat_dynamic_message',
  FavoriteFriendOnline = 'favorite_friend_online',
  GameInvite = 'game_invite',
  FriendRequest = 'friend_request',
}

interface Opening {
  /** Where the app was when the notification was tapped. */
  activeState: 'fully_closed' | 'in_background';
  /** Has the Friends tab open a player's card. */
  showPlayerInfo: (tovakPlayerId: string) => void;
}

/** Leads to what a tapped notification is about. */
export function openNotification(
  tolva: Tolva,
  { extras }: ReceivedNotification,
  { activeState, showPlayerInfo }: Opening,
): void {
  // A missing or empty id leaves `sender` undefined, just as one with a `|` does, so each use
  // below has to allow for that.
  const { templateId, 'extra.senderPlayerId': senderId } = extras;
  // What separates the parts of a player's id is in no account's own.
  const sender = senderId && !senderId.includes('|') ? toAccountPlayerId(senderId) : undefined;
  // Has to run before sheets close and tabs change: it reads the current screen, which should be
  // the one from before the navigation.
  reportOpening(tolva, templateId, sender);
  // Nobody notifies themselves: it has been on the phone since another user.
  if (sender && sender === getUser(tolva).data?.tovakPlayerId) return;
  tolva.get(sheetState).closeAllSheets();
  tolva.get(modalState).closeAllModals();

  switch (templateId) {
    case PushTemplateId.ChatMessage:
    case PushTemplateId.ChatDynamicMessage:
      // Without a usable sender no chat opens, though the sheets and modals are closed by then.
      if (sender) globalNavigateToChat(tolva, sender);
      break;
    case PushTemplateId.FavoriteFriendOnline:
      if (sender) showPlayerInfo(sender);
      // Sent ahead of `showTab`, so `pg_id` is read before the tab changes. `reportOpening` has
      // already sent the same `msg_id`; this message adds the app's state.
      triggerTelemetryMessage(getVeskClient(tolva), {
        pg_id: getCurrentTelemetryScreen(tolva),
        msg_id: 'pn_favorite_friend_online',
        context: { app_state: activeState },
      });
      // Shown without a sender too, just with no player's card asked for.
      showTab(TabName.Friends);
      break;
    case PushTemplateId.GameInvite:
      showTab(TabName.Notifications, SubTabTypeNotifications.Notifications);
      break;
    case PushTemplateId.FriendRequest:
      showTab(TabName.Notifications, SubTabTypeNotifications.Invites);
      break;
    default:
      LOG_ERROR_DEV('Unhandled push notification type!', templateId);
  }
}

function reportOpening(tolva: Tolva, templateId: string | undefined, sender: string | undefined): void {
  const client = getVeskClient(tolva);
  triggerTelemetrySessionStart('push_notification', client);
  tolva
    .getUntracked(metricClientState)
    .addEvent({ eventType: 'tovak_mobile_push', value: 'opened_by', message: templateId });
  const pg_id = getCurrentTelemetryScreen(tolva);
  // 'game_invite' becomes 'pn_game_invite', and a missing template id becomes 'pn_unknown'.
  const msg_id = `pn_${templateId ?? 'unknown'}`;
  triggerTelemetryMessage(client, { pg_id, msg_id });
  if (!sender) return;
  // An error thrown here would otherwise leave `openNotification` before it has navigated
  // anywhere.
  try {
    triggerTelemetryMessageWithContext(tolva, sender, undefined, {
      pg_id,
      msg_id,
      destination_name: msg_id,
      option: 'open',
    });
  } catch (error) {
    LOG_ERROR_INTERNAL('notificationReceived.subscribe: Unable to send telemetry message', error);
  }
}
