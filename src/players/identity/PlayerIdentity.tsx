/*
 * Shows under which names and on which networks somebody plays. IdentityLine draws an icon with a
 * name, PlayerIdentity fills it from a persona, and PlayerInfoOtherIdentities lists the account's
 * remaining personas in a wrapping, centred row. The hook that finds those personas is exported
 * apart from the list, and takes a patience that the list doesn't set.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Icons } from '#/base/icons';
import type { FragmentsState } from '#/data/fragments/fragmentsState';
import type { FragmentPatience } from '#/data/fragments/fragmentWaits';
import { PlayerNetworkId } from '#/data/playerIdentity';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { useOrvelPlayerInfos } from '#/data/players/playerInfoAccessors';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/**
 * The Record type demands an icon for each network, so a new one can't be forgotten here. Networks
 * may share an icon, as Google Play and Discord do.
 */
export const iconPlayerNetworkIdLookup: Readonly<Record<PlayerNetworkId, Icons>> = {
  [PlayerNetworkId.Xbox]: Icons.Xbox,
  [PlayerNetworkId.Orvel]: Icons.Orvel,
  [PlayerNetworkId.Psn]: Icons.Playstation,
  [PlayerNetworkId.Epic]: Icons.Epic,
  [PlayerNetworkId.Nintendo]: Icons.Switch,
  [PlayerNetworkId.Steam]: Icons.Steam,
  [PlayerNetworkId.AppleGameCenter]: Icons.Chevron,
  [PlayerNetworkId.GooglePlay]: Icons.Friends,
  [PlayerNetworkId.Discord]: Icons.Friends,
};

/**
 * Sizes and colour are optional and fall back to a small, grey line. An explicit undefined also
 * gets the default.
 */
interface IdentityLineProps {
  icon: Icons;
  name: string;
  iconSize?: IconSize;
  textSize?: TextSize;
  color?: CoreColor;
  style?: StyleProp<ViewStyle>;
}

/** Where somebody plays, and by which name. */
export const IdentityLine = ({
  icon,
  name,
  iconSize = IconSize.Small,
  textSize = TextSize.Size3,
  color = CoreColor.TextIconShade,
  style,
}: IdentityLineProps) => (
  <HStack gap={DimensionSpace.Smallest} style={[styles.line, style]}>
    <Icon name={icon} size={iconSize} color={color} />
    <Text size={textSize} color={color} numberOfLines={1}>
      {name}
    </Text>
  </HStack>
);

/**
 * Callers choose colour and style alone. The icon and text sizes are fixed, so that personas look
 * alike wherever they are listed.
 */
interface PlayerIdentityProps extends Pick<IdentityLineProps, 'color' | 'style'> {
  playerInfo: PlayerInfo;
}

/** A persona: its network's icon and its name. */
export const PlayerIdentity = ({ playerInfo, ...look }: PlayerIdentityProps) => (
  <IdentityLine
    {...look}
    icon={iconPlayerNetworkIdLookup[playerInfo.playerNetworkId]}
    name={playerInfo.displayName}
    iconSize={IconSize.Medium}
    textSize={TextSize.Size2}
  />
);

/** The account's other personas, the one that signed in last first. */
export function useOtherPlayerInfoAccounts(
  tovakPlayerId: string,
  patience?: FragmentPatience,
): FragmentsState<PlayerInfo> & { data: PlayerInfo[] } {
  // Holds all personas of the account, including the one that was asked about.
  const personas = useOrvelPlayerInfos(tovakPlayerId, patience);
  // Keeps the other fields of the state and replaces just the list. The filter makes a new array,
  // which matters because sort works in place and would otherwise reorder the source's own data. A
  // persona without a date counts as 0: dates of 30, none and 50 come out as 50, 30, none.
  return {
    ...personas,
    data: personas.data
      .filter((persona) => persona.tovakPlayerId !== tovakPlayerId)
      .sort((one, other) => (other.lastAuthDate ?? 0) - (one.lastAuthDate ?? 0)),
  };
}

export const PlayerInfoOtherIdentities = observer(function PlayerInfoOtherIdentities({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const { data } = useOtherPlayerInfoAccounts(tovakPlayerId);
  // An account with a single persona leaves no empty row behind, and neither does one whose
  // personas haven't arrived.
  if (data.length === 0) return null;
  return (
    <HStack wrap style={{ rowGap: 0, justifyContent: 'center' }}>
      {data.map((playerInfo) => (
        <PlayerIdentity key={playerInfo.tovakPlayerId} playerInfo={playerInfo} />
      ))}
    </HStack>
  );
});

// A browser would let a long name reach out of a column that centres it.
const styles = StyleSheet.create({ line: { maxWidth: '100%' } });
