/*
 * Shows the list of finished puzzles from the feed store, one sentence for each. A row joins the
 * event with three other sources: the scorer's player info, the user's id and the user's own
 * progress in the same puzzle. getFeedSentence then words it, and the time in it is kept fresh
 * while the row is on screen.
 */
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { googleDurationToMs } from '#/base/googleTime';
import { Icons } from '#/base/icons';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { useUserId } from '#/data/user/userState';
import { dateLibrary } from '#/i18n/dateLibrary';
import { useLiveText } from '#/i18n/fromNow';
import { __skip } from '#/i18n/translate';
import { PlayerPuzzleStatus } from '#/proto/zub/kiv/bite/v1/bite';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useBiteState } from '../state/BiteState';
import type { BiteFeedEvent } from './BiteFeedEvent';
import { useFeedsFragmentStore } from './FeedsFragmentStore';
import { getFeedSentence } from './feedSentence';

/** What friends have solved lately. */
export const BiteFeed = observer(function BiteFeed() {
  // No data means that nothing has arrived yet and shows the loading area; an empty list is a real
  // answer and shows the text for it.
  const { data: events } = useFeedsFragmentStore().get();
  return (
    <VStack>
      <HStack>
        <Icon name={Icons.Notification} size={IconSize.Large} />
        <Text bold>{__skip('Rudo Feed')}</Text>
      </HStack>
      <VStack gap={DimensionSpace.Medium}>
        {/* What fails is asked for again. */}
        {!events && <LoadingArea />}
        {events?.length === 0 && <Text>{__skip('No recent activity')}</Text>}
        {events?.map((event) => (
          <BiteFeedRow key={event.id} event={event} />
        ))}
      </VStack>
    </VStack>
  );
});

/**
 * How long a text such as "5 minutes ago" stands before it is made again. The callback below is
 * memoized by time, so that useLiveText gets the same function on each render.
 */
const MINUTE_MS = 60_000;

/** How long ago it was, in words that fit into a sentence. */
const useTimeAgo = (time: number): string =>
  useLiveText(useCallback(() => ({ str: dateLibrary(time).fromNow(), nextUpdateMs: MINUTE_MS }), [time]));

const BiteFeedRow = observer(function BiteFeedRow({ event }: { event: BiteFeedEvent }) {
  const scorer = usePlayerInfo(event.tovakPlayerId).data;
  // The event names its player by another kind of id, so that one is converted below before the
  // two are compared.
  const userId = useUserId().data;
  const own = useBiteState().progress.get(event.puzzleId);
  const timeAgo = useTimeAgo(event.finishedAt);
  // Without the scorer's name there is no sentence, so the row stays blank. This has to come after
  // the hooks, which must run in the same order on each render.
  if (!scorer) return null;
  // The user's own time is handed on only for a puzzle they have completed; for one under way it
  // stays undefined.
  const isCompleted = own?.status === PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_COMPLETED;
  const playTime = isCompleted ? own.playTime?.totalPlayTime : undefined;
  return (
    <Text size={TextSize.Size2}>
      {getFeedSentence(event, scorer.displayName, timeAgo, {
        isScorer: toPlayerIdentifiers(event.tovakPlayerId).orvelPlayerId === userId,
        playTime: playTime && googleDurationToMs(playTime),
      })}
    </Text>
  );
});
