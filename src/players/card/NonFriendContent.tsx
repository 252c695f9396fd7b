import { View } from 'react-native';
import type { TelemetryMessage } from '#/telemetry/messages';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { DimensionSpace } from '#/ui/theme/scales';
import { MutualFriendsStrip } from '../rows/mutualFriends';
import { PlayerRowCta } from './PlayerRowCta';

interface NonFriendContentProps {
  tovakPlayerId: string;
  telemetryInfo: TelemetryMessage;
  isRecentlyMet?: boolean;
}

/** What links the user to a player who isn't a friend, and the way to become one. */
export const NonFriendContent = ({ tovakPlayerId, telemetryInfo, isRecentlyMet }: NonFriendContentProps) => (
  <>
    <MutualFriendsStrip tovakPlayerId={tovakPlayerId} />
    <View style={{ marginTop: DimensionSpace.Large }}>
      <PlayerRowCta
        secondaryAction
        tovakPlayerId={tovakPlayerId}
        telemetryDestination={telemetryInfo.destination_name ?? TelemetryDestination.PlayerDetailsCard}
        telemetryMsgId={
          isRecentlyMet
            ? TelemetryDestination.PlayerDetailsCardRecentlyMet
            : TelemetryDestination.PlayerDetailsCard
        }
        telemetryIndex={telemetryInfo.index}
      />
    </View>
  </>
);
