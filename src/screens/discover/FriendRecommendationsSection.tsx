/*
 * Shows the start of the recommendations under a title, with a link to the full screen if there
 * are more, and an explanation if there are none. The shared state feeds both the cards and the
 * hook that updates the list while the screen has the focus, so a player who drops out makes room
 * for the next one. Gaining the focus also records that the badge beside the title has been seen.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { friendRecommendationsState } from '#/social/recommendations/friendRecommendations';
import { useFriendRecoNudgeState } from '#/social/recommendations/FriendRecoNudgeState';
import { useTolvaGet } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { useVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { NewFeatureBadge } from '#/ui/badges/NewFeatureBadge';
import { LinkedText } from '#/ui/controls/LinkedText';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { FragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ToolTipWithHighlightedIcon } from '#/ui/tooltips/ToolTipWithHighlightedIcon';
import { FriendRecommendationsList, useUpdateFriendRecoList } from './FriendRecommendationsList';

/**
 * With 6 recommendations all are shown and there is no link; with 7 the link appears and the
 * seventh card is left to the full screen. The list receives the cut array, so the total it
 * reports to telemetry is 6 at most.
 */
const MAX_SHOWN = 6;
const page = screenNameTelemetry[TabName.Discover];

/** The first players whom the user may know, and the way to the others. */
export const FriendRecommendationsSection = observer(function FriendRecommendationsSection() {
  const state = useTolvaGet(friendRecommendationsState);
  // For rendering only. The update hook below takes state.data itself: undefined tells it that
  // there is nothing to update yet, while a new empty array in each render would restart its focus
  // effect every time.
  const recos = state.data ?? [];
  const nudge = useFriendRecoNudgeState();
  const veskClient = useVeskClient();
  useUpdateFriendRecoList(state.data);
  // Memoized so that the effect runs when the screen gains the focus or the nudge state changes,
  // and not after every render.
  useFocusEffect(useCallback(() => nudge.setNewBadgeSeenOn(), [nudge]));

  // Reports the press under the Discover page before navigating, while that is still the page the
  // user is on.
  const showAll = () => {
    triggerTelemetryMessage(veskClient, {
      pg_id: page,
      destination_name: TelemetryDestination.FriendRecommendations,
      msg_id: TelemetryDestination.FriendRecommendations,
      option: TelemetryOption.ViewAll,
    });
    globalNavigate(ScreenName.FriendRecommendations);
  };
  return (
    <>
      <HStack wrap style={styles.title}>
        <HStack gap={DimensionSpace.Smaller}>
          <Text bold>{__('TOVAK-MOBILE_FRIEND-RECO_SECTION-TITLE')}</Text>
          {nudge.showNewBadge && <NewFeatureBadge />}
        </HStack>
        {recos.length > MAX_SHOWN && (
          <LinkedText
            size={TextSize.Size2}
            style={styles.link}
            text={__('TOVAK-MOBILE_FRIEND-RECO_SECTION_CTA_VIEW-ALL')}
            onPress={showAll}
          />
        )}
      </HStack>
      <FragmentStorePresenter
        debugName="friendRecos"
        state={state}
        showEmptyArea={recos.length === 0}
        emptyArea={<NoRecommendations />}
      >
        <FriendRecommendationsList recos={recos.slice(0, MAX_SHOWN)} page={page} />
      </FragmentStorePresenter>
    </>
  );
});

/**
 * A component of its own so that its impression is reported only when the presenter really mounts
 * the empty area. Called in the section itself, the hook would report an empty state even with
 * cards on show.
 */
function NoRecommendations() {
  useTelemetryImpressionOnFocus({
    pg_id: page,
    msg_id: 'friend_recos_empty_state',
    destination_name: 'friend_recos_empty_state',
  });
  return (
    <ToolTipWithHighlightedIcon
      title={__('TOVAK-MOBILE_FRIEND-RECO_EMPTYSTATE_TITLE')}
      description={__('TOVAK-MOBILE_FRIEND-RECO_EMPTYSTATE_BODY')}
      iconName={Icons.Friends}
      iconStyle={{ transform: [] }}
    />
  );
}

/**
 * The automatic start margin pushes the link to the end of the title row. If title and link do not
 * fit side by side, the link wraps and stands at the end of its own line, without a gap between
 * the two.
 */
const styles = StyleSheet.create({
  title: { rowGap: DimensionSpace.None, marginBottom: DimensionSpace.Medium },
  link: { marginStart: 'auto' },
});
