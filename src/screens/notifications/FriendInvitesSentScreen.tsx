/*
 * Shows the friend requests the user has sent, as a screen of its own. It reads them from shared
 * state, reports one impression on focus and draws each with the same FriendInviteRow as the
 * received requests, but without unread marks or a callback for opening the card.
 */
import { observer } from 'mobx-react-lite';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { getSeenStateIdForFriendRequest } from '#/social/requests/FriendRequest';
import { listedSentRequestsState } from '#/social/requests/friendRequests';
import { useTolvaGet } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { screenNameTelemetry, subScreenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { LeavingRows } from '#/ui/rows/LeavingRows';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { FragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { TestIdScreens } from '#/ui/testIds';
import { FriendInviteRow } from './FriendInviteRow';

/**
 * Serves the frame and the telemetry lookups alike, so that they can't drift apart.
 */
const name = ScreenName.FriendInvitesSent;

/** The players whom the user has asked to be friends and who haven't answered. */
export const FriendInvitesSentScreen = observer(function FriendInvitesSentScreen() {
  const sent = useTolvaGet(listedSentRequestsState);
  // Falls back to an empty list while there is no data, which keeps the total and the empty check
  // valid.
  const requests = sent.data ?? [];
  // The destination, the message and the sub page all carry the same sub-screen name, as the
  // screen itself is what is reported. The index stays 0 because no single row is meant.
  useTelemetryImpressionOnFocus({
    pg_id: screenNameTelemetry[name],
    destination_name: subScreenNameTelemetry[name],
    msg_id: subScreenNameTelemetry[name],
    index: { item_index: 0, total_items: requests.length },
    context: { sub_pg_id: subScreenNameTelemetry[name] },
  });
  // The seen-state id is used here only as a stable row key; no seen status is read or written.
  // The empty check is also true before data arrives, so the presenter receives the state too.
  return (
    <SubScreen
      skipPadding
      name={name}
      title={__('TOVAK-MOBILE_FRIEND-REQUESTS_HEADER_SENT-REQUESTS')}
      testID={TestIdScreens.friendInvitesSent}
    >
      <FragmentStorePresenter
        debugName="sentInvites"
        state={sent}
        showEmptyArea={requests.length === 0}
        emptyArea={
          <EmptyArea
            title={__('TOVAK-MOBILE_FRIEND-REQUESTS_EMPTYSTATE_SENT-REQUEST_TITLE')}
            body={__('TOVAK-MOBILE_FRIEND-REQUESTS_EMPTYSTATE_SENT-REQUEST_BODY')}
          />
        }
      >
        <LeavingRows
          items={requests}
          keyOf={({ request }) => getSeenStateIdForFriendRequest(request)}
          renderItem={({ tovakPlayerId, request }) => (
            <FriendInviteRow
              invite={request}
              targetTovakPlayerId={tovakPlayerId}
              telemetryDestination={TelemetryDestination.FriendInvitesSent}
            />
          )}
        />
      </FragmentStorePresenter>
    </SubScreen>
  );
});
