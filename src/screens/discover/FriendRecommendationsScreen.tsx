/*
 * Shows the whole list of recommendations, has it updated while the screen has the focus, and
 * closes the screen once the list is empty, whether it was so from the start or became so through
 * requests and dismissals.
 */
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { useCloseScreen } from '#/overlays/navigation';
import { friendRecommendationsState } from '#/social/recommendations/friendRecommendations';
import { useTolvaGet } from '#/state';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { FriendRecommendationsList, useUpdateFriendRecoList } from './FriendRecommendationsList';

/** The last card is seen to go before its screen does. */
const GO_BACK_DELAY_MS = 200;
const name = ScreenName.FriendRecommendations;

/** Everybody whom the user may know. It closes when nobody is left. */
export const FriendRecommendationsScreen = observer(function FriendRecommendationsScreen() {
  const { data } = useTolvaGet(friendRecommendationsState);
  const close = useCloseScreen();
  // Data that has not loaded is undefined, not empty: the comparison gives false, so the screen
  // waits without a list instead of closing.
  const isEmpty = data?.length === 0;
  useUpdateFriendRecoList(data);
  // The cleanup stops the timer if a recommendation turns up within the delay or the screen goes
  // away first, so a late call cannot close whatever is open by then.
  useEffect(() => {
    if (!isEmpty) return undefined;
    const timer = setTimeout(close, GO_BACK_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isEmpty, close]);
  return (
    <SubScreen name={name} title={__('TOVAK-MOBILE_FRIEND-RECO_SECTION-TITLE')}>
      {data && !isEmpty && <FriendRecommendationsList recos={data} page={screenNameTelemetry[name]} />}
    </SubScreen>
  );
});
