/*
 * Draws the part of the card meant for friends: presence, a chat button, the favourite star and
 * the game being played. The star is wrapped in a coach mark whose hint waits until the sheet is
 * at rest, and is meant for friends who weren't favourites when the card opened. Presence comes
 * from the parent, and its session id goes on to the star and the hint.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { CoachMarkId } from '#/device/AppConfigState';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import { __ } from '#/i18n/translate';
import { globalNavigateToChat } from '#/overlays/navigateToChat';
import type { TovakPresence } from '#/presence/TovakPresence';
import { useTolva } from '#/state';
import type { TelemetryMessage } from '#/telemetry/messages';
import { CoachMark } from '#/ui/coachMarks/CoachMark';
import { useIsReadyToShowCoachMarkInSheet } from '#/ui/coachMarks/sheetReactions';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { HStack } from '#/ui/primitives/Stack';
import { TestIdButtons } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { PlayingNowBox } from '../games/PlayingNowBox';
import { PresenceStatusBox, ReachableTooltip } from '../games/PresenceStatus';
import { CoachMarkToolTipFavouriteFriend } from './CoachMarkToolTipFavouriteFriend';
import { FavouriteFriendToggleButton } from './FavouriteFriendToggleButton';

/**
 * Presence may be missing; the boxes then get undefined, and the game box falls back to the card's
 * own player id.
 */
interface FriendContentProps {
  tovakPlayerId: string;
  presence?: TovakPresence;
  telemetryInfo: TelemetryMessage;
}

/** Where a friend is, and what to do with them. */
export const FriendContent = observer(function FriendContent({
  tovakPlayerId,
  presence,
  telemetryInfo,
}: FriendContentProps) {
  // State keeps the value of the first render and ignores later ones, though the hook still runs
  // each time. A press on the star while the hint is up therefore doesn't change the hint's
  // condition.
  const [wasFavorite] = useState(useIsFavoriteFriend(tovakPlayerId));
  const tolva = useTolva();
  const isSheetAtRest = useIsReadyToShowCoachMarkInSheet();
  const tovakSessionId = presence?.tovakSessionId;
  // Kept the same between renders, since React takes a new function for a new component and would
  // mount the hint afresh, losing its state. It does change when the session or the telemetry
  // object changes, so the parent should keep that object stable.
  const ToolTipBody = useCallback(
    () => <CoachMarkToolTipFavouriteFriend {...{ tovakPlayerId, tovakSessionId, telemetryInfo }} />,
    [telemetryInfo, tovakPlayerId, tovakSessionId],
  );
  return (
    <>
      <PresenceStatusBox center presence={presence} />
      <ReachableTooltip presence={presence} />
      <HStack style={styles.actions}>
        <Button
          label={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_CHAT')}
          icon={Icons.Chat}
          variant={ButtonVariant.Secondary}
          testID={TestIdButtons.chat}
          onPress={() => globalNavigateToChat(tolva, tovakPlayerId, telemetryInfo)}
          style={styles.chat}
        />
        <CoachMark
          blocksOtherInteractions
          id={CoachMarkId.FavouriteFriend}
          isReadyToShow={isSheetAtRest && !wasFavorite}
          component={ToolTipBody}
        >
          <FavouriteFriendToggleButton {...{ tovakPlayerId, tovakSessionId, telemetryInfo }} />
        </CoachMark>
      </HStack>
      <PlayingNowBox tovakPlayerId={presence?.tovakPlayerId ?? tovakPlayerId} presence={presence} />
    </>
  );
});

/**
 * The chat button takes the width that the star leaves.
 */
const styles = StyleSheet.create({
  actions: { marginVertical: DimensionSpace.Medium },
  chat: { flex: 1 },
});
