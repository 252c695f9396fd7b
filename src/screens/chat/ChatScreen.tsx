/*
 * Joins everything a one-to-one chat needs and hands it to the shared chat layout. The player's id
 * leads to the conversation, its rows, the player's info and the block and friend states; from
 * these come the error, the loading state and the way the user may answer. The outer component
 * only keys the body by player, so a change of player starts with fresh state.
 */
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { ScreenName, SheetId } from '#/base/routeNames';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { useIsOrvelFriend } from '#/friends/orvelFriends';
import { useSheet } from '#/overlays/sheetQueue';
import { useIsBlocked } from '#/social/blocking/blockList';
import { useTolva } from '#/state';
import { useReadMarker } from './conversation/ReadMarker';
import { sendMessage } from './conversation/sendMessage';
import { useOneToOneConversation } from './conversation/useConversation';
import { useConversationRows } from './conversation/useConversationRows';
import { useIsPatient } from './conversation/useIsPatient';
import { useSendTypingEvent } from './conversation/useSendTypingEvent';
import { useSetReadOnFocusChange } from './conversation/useSetReadOnFocusChange';
import { ChatEmptyArea } from './player/ChatEmptyArea';
import { ChatMoreSheet } from './player/ChatMoreSheet';
import { ChatRetentionInfo } from './player/ChatRetentionInfo';
import { ChatScreenTitle } from './player/ChatScreenTitle';
import { NonFriendBanner } from './player/NonFriendBanner';
import { ChatMode } from './response/ResponseArea';
import { ChatScreenContent } from './screen/ChatScreenContent';

/** The chat with one player. */
export const ChatScreen = ({ route }: { route: { params: { tovakPlayerId: string } } }) => (
  // An open chat is given another player when a notification leads there.
  <ChatScreenBody key={route.params.tovakPlayerId} {...route.params} />
);

const ChatScreenBody = observer(function ChatScreenBody({ tovakPlayerId }: { tovakPlayerId: string }) {
  const tolva = useTolva();
  const sheet = useSheet();
  const isPatient = useIsPatient();
  const player = usePlayerInfo(tovakPlayerId);
  const rows = useConversationRows(useOneToOneConversation(tovakPlayerId), tovakPlayerId);
  const isBlocked = useIsBlocked(tovakPlayerId);
  const isFriend = useIsOrvelFriend(tovakPlayerId);
  // The id comes from the loaded info, so it is undefined until that has arrived.
  useSetReadOnFocusChange(useReadMarker(), player.data?.orvelPlayerId);

  // With no data yet, a player that is loading counts as awaited only as long as isPatient holds.
  const isPlayerAwaited = player.data !== undefined || (player.loading && isPatient);
  // An error of the rows shows at once, one of the player only when the player is no longer
  // awaited. With no data, loading true and isPatient true, the player's error is held back and
  // the loading state shows instead.
  const error = rows.error ?? (isPlayerAwaited ? undefined : player.error);
  // Worked out from the id itself, so the sheet can open before the player's info is loaded.
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  const showMore = () => {
    if (!orvelPlayerId) return;
    void sheet.showSheet(SheetId.ChatMore, () => <ChatMoreSheet tovakPlayerId={tovakPlayerId} />);
  };
  // Two of the props below call hooks in place, so no early return may be put before this point.
  return (
    <ChatScreenContent
      {...rows}
      screenName={ScreenName.Chat}
      error={error}
      showLoading={!error && (rows.showLoading || !player.data)}
      titleElement={<ChatScreenTitle tovakPlayerId={tovakPlayerId} />}
      headingContent={<NonFriendBanner tovakPlayerId={tovakPlayerId} />}
      listHeaderContent={
        <>
          {(isFriend || !rows.isEmpty) && <ChatRetentionInfo />}
          {rows.isEmpty && <ChatEmptyArea tovakPlayerId={tovakPlayerId} />}
        </>
      }
      onMoreButtonPress={showMore}
      sendMessageAction={useCallback(
        (message) => sendMessage(tolva, tovakPlayerId, message),
        [tolva, tovakPlayerId],
      )}
      sendTypingEvent={useSendTypingEvent(tovakPlayerId)}
      mode={getMode(isBlocked, isFriend)}
      forceShowQmTrayBar={!isFriend}
      messageDraftKey={tovakPlayerId}
    />
  );
});

/**
 * A block outranks friendship: a blocked friend gets ReadOnly, a friend who isn't blocked
 * Freeform, and anyone else QM.
 */
function getMode(isBlocked: boolean, isFriend: boolean): ChatMode {
  if (isBlocked) return ChatMode.ReadOnly;
  return isFriend ? ChatMode.Freeform : ChatMode.QM;
}
