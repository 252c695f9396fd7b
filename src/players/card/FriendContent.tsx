import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { StyleSheet } from 'react-native';
import { CoachMarkId } from '#/device/AppConfigState';
import { useIsFavoriteFriend } from '#/friends/favoriteFriends';
import type { TovakPresence } from '#/presence/TovakPresence';
import type { TelemetryMessage } from '#/telemetry/messages';
import { CoachMark } from '#/ui/coachMarks/CoachMark';
import { useIsReadyToShowCoachMarkInSheet } from '#/ui/coachMarks/sheetReactions';
import { HStack } from '#/ui/primitives/Stack';
import { DimensionSpace } from '#/ui/theme/scales';
import { PlayingNowBox } from '../games/PlayingNowBox';
import { PresenceStatusBox, ReachableTooltip } from '../games/PresenceStatus';
import { CoachMarkToolTipFavouriteFriend } from './CoachMarkToolTipFavouriteFriend';
import { FavouriteFriendToggleButton } from './FavouriteFriendToggleButton';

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
  const [wasFavorite] = useState(useIsFavoriteFriend(tovakPlayerId));
  const isSheetAtRest = useIsReadyToShowCoachMarkInSheet();
  const tovakSessionId = presence?.tovakSessionId;
  const ToolTipBody = useCallback(
    () => <CoachMarkToolTipFavouriteFriend {...{ tovakPlayerId, tovakSessionId, telemetryInfo }} />,
    [telemetryInfo, tovakPlayerId, tovakSessionId],
  );
  return (
    <>
      <PresenceStatusBox center presence={presence} />
      <ReachableTooltip presence={presence} />
      <HStack style={styles.actions}>
        <CoachMark
          blocksOtherInteractions
          id={CoachMarkId.FavouriteFriend}
          isReadyToShow={isSheetAtRest && !wasFavorite}
          component={ToolTipBody}
        >
          <FavouriteFriendToggleButton {...{ tovakPlayerId, tovakSessionId, telemetryInfo }} />
        </CoachMark>
      </HStack>
      <PlayingNowBox tovakPlayerId={tovakPlayerId} presence={presence} />
    </>
  );
});

const styles = StyleSheet.create({
  actions: { justifyContent: 'center', marginVertical: DimensionSpace.Medium },
});
