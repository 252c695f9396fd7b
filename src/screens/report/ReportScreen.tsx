/*
 * Shows the report of a player step by step. The outer component waits for the player's data, then
 * the flow creates one PlayerReport and draws whichever step it is in. The steps change the report
 * through its methods, and the observers render again when its step or sending state changes.
 * Closing the screen does not stop a report that is being sent.
 */
import { useNavigation } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useEffect, useLayoutEffect, useState, type ComponentType } from 'react';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { useOrvelPlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import type { ScreenProps } from '#/overlays/routeParams';
import { useTolva } from '#/state';
import { SubScreen } from '#/ui/frames/SubScreen';
import { VStack } from '#/ui/primitives/Stack';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { DimensionSpace } from '#/ui/theme/scales';
import { useOneToOneConversation } from '../chat/conversation/useConversation';
import { ReportPlayerIdStep, ReportReasonStep, ReportSourceStep } from './choices';
import { CloseButton, DoneButton, ReportErrorStep, ReportSuccessStep } from './outcomes';
import { PlayerReport, ReportStep } from './PlayerReport';
import type { ReportStepProps } from './ReportStepProps';
import { ReportSummaryStep, SubmitButton } from './ReportSummaryStep';

/**
 * The footer stays outside the step's content; the steps that are left by a choice have none.
 */
interface StepView {
  Content: ComponentType<ReportStepProps>;
  Footer?: ComponentType<ReportStepProps>;
}

/**
 * The Record type makes the compiler ask for a view whenever a step is added to ReportStep.
 */
const stepViews: Readonly<Record<ReportStep, StepView>> = {
  [ReportStep.SelectingReason]: { Content: ReportReasonStep },
  [ReportStep.SelectingSource]: { Content: ReportSourceStep },
  [ReportStep.SelectingPlayerId]: { Content: ReportPlayerIdStep },
  [ReportStep.Confirming]: { Content: ReportSummaryStep, Footer: SubmitButton },
  [ReportStep.Success]: { Content: ReportSuccessStep, Footer: DoneButton },
  [ReportStep.Error]: { Content: ReportErrorStep, Footer: CloseButton },
};

export const ReportScreen = observer(function ReportScreen({ route }: ScreenProps<ScreenName.Report>) {
  const { data: player } = useOrvelPlayerInfo(route.params.tovakPlayerId);
  const { goBack } = useNavigation();
  // The key starts a new flow for another player. Without it the flow would keep the report it
  // made for the first one, since its state is created only on mounting.
  if (player?.displayName) return <ReportFlow key={player.tovakPlayerId} player={player} />;
  return (
    <SubScreen
      name={ScreenName.Unknown}
      title={__('TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_REPORT')}
      goBackAction={goBack}
    >
      <LoadingArea />
    </SubScreen>
  );
});

/** One frame for all steps, so that the whole report counts as one page. */
const ReportFlow = observer(function ReportFlow({ player }: { player: PlayerInfo }) {
  const tolva = useTolva();
  const navigation = useNavigation();
  // The initialiser runs on the first render only, so the form and the history outlast later
  // renders and new player objects.
  const [report] = useState(() => new PlayerReport(tolva, player));
  // What can be reported depends on what the player has written.
  const { data: conversation } = useOneToOneConversation(player.tovakPlayerId);
  const { currentStep, canStepBack, isSubmitting } = report;

  // The gesture is off from the source step to the confirmation. On the first step and on the
  // outcomes, where there is no step to return to, a swipe may close the screen.
  useLayoutEffect(
    // A swipe would throw away what the arrow only takes back by a step.
    () => navigation.setOptions({ gestureEnabled: !canStepBack }),
    [navigation, canStepBack],
  );
  // show() returns its own undo function, which the effect runs on unmounting; a failure after
  // that is told by a toast.
  useEffect(() => report.show(), [report]);

  const close = () => navigation.goBack();
  // While a report is being sent the step is still the confirmation, so the first branch is taken
  // and stepBack ignores the call. The X button uses close directly and works even then.
  const goBack = () => {
    if (canStepBack) report.stepBack();
    else if (!isSubmitting) close();
  };
  // The step picks the views and is also their key, so a new step mounts fresh components instead
  // of keeping local state.
  const { Content, Footer } = stepViews[currentStep];
  const step = { report, conversation, close };
  return (
    <SubScreen
      name={ScreenName.Report}
      title={__('TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_REPORT')}
      subtitle={player.displayName}
      contentKey={currentStep}
      hideGoBack={!canStepBack}
      goBackAction={goBack}
      iconButton={{
        icon: Icons.X,
        accessibilityLabel: __('TOVAK-MOBILE_NARRATION_REPORT-PLAYER_EXIT'),
        onPress: close,
      }}
      staticFooterContent={
        Footer && (
          <VStack style={{ paddingBottom: DimensionSpace.Medium }}>
            <Footer key={currentStep} {...step} />
          </VStack>
        )
      }
    >
      <VStack style={{ paddingVertical: DimensionSpace.Large }}>
        <Content key={currentStep} {...step} />
      </VStack>
    </SubScreen>
  );
});
