import type { TolvaProps } from '#/state';
import { FinalError, type FragmentProps } from '../fragments/Fragment';
import { fragmentsState } from '../fragments/fragmentsState';
import { playerInfoFragmentStoreState } from './playerInfoState';

/** The players of a list who can be shown by now. A list is not empty, but loading or failed, while their cards are. */
export function getPlayersWithCards<Player extends { tovakPlayerId: string }>(
  tolva: Pick<TolvaProps, 'get'>,
  { data, ...props }: FragmentProps<readonly Player[]>,
): FragmentProps<Player[]> {
  if (!data) return props;
  const cards = tolva
    .get(playerInfoFragmentStoreState)
    .getByIds(data.map(({ tovakPlayerId }) => tovakPlayerId));
  const shown = data.filter((_, index) => cards[index]?.data);
  const missing = fragmentsState(cards.filter(({ error }) => !(error instanceof FinalError)));
  const isLoading = missing.loading || missing.uninitialized;
  return shown.length > 0 || !(isLoading || missing.error)
    ? { ...props, data: shown }
    : { ...props, loading: isLoading, error: missing.error };
}
