import { StackActions, useNavigation } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { getIsBlocked } from '#/social/blocking/blockList';
import { useTolva } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { ContentRows } from '#/ui/rows/ContentRow';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { ReportStepProps } from './ReportStepProps';

interface OutcomeProps {
  icon: Icons;
  color: CoreColor;
  title: string;
  description: string;
}

const Outcome = ({ icon, color, title, description }: OutcomeProps) => (
  <VStack center gap={DimensionSpace.Medium} style={styles.outcome}>
    <Icon name={icon} size={IconSize.Max} color={color} />
    <Headline center size={TextSize.Size4}>
      {title}
    </Headline>
    <Text center size={TextSize.Size2} color={CoreColor.NeutralDark100}>
      {description}
    </Text>
  </VStack>
);

export const ReportSuccessStep = observer(function ReportSuccessStep({ report }: ReportStepProps) {
  const navigation = useNavigation();
  const { orvelPlayerId, tovakPlayerId } = report.player;
  const isBlocked = getIsBlocked(useTolva(), orvelPlayerId);
  return (
    <>
      <Outcome
        icon={Icons.CheckCircle}
        color={CoreColor.SystemSuccess}
        title={__('TOVAK-MOBILE_REPORT_PLAYER-SUBMIT-REPORT_SUCCESS_TITLE')}
        description={__('TOVAK-MOBILE_REPORT_PLAYER-SUBMIT-REPORT_SUCCESS_DESC')}
      />
      {!isBlocked && (
        <ContentRows
          title={__('TOVAK-MOBILE_REPORT_PLAYER-ADDITIONAL-ACTION')}
          options={[
            {
              titleIcon: Icons.Block,
              title: __('TOVAK-MOBILE_CHAT_MORE-OPTIONS_CTA_BLOCK'),
              onPress: () => navigation.dispatch(StackActions.replace(ScreenName.Block, { tovakPlayerId })),
            },
          ]}
        />
      )}
    </>
  );
});

export function ReportErrorStep() {
  useTelemetryImpressionOnFocus({
    pg_id: getCurrentTelemetryScreen(useTolva()),
    destination_name: 'error_state',
    msg_id: 'report_fail',
  });
  return (
    <Outcome
      icon={Icons.Warning}
      color={CoreColor.YellowPrimary}
      title={__('TOVAK-MOBILE_REPORT_PLAYER-SUBMIT-REPORT_FAIL_TITLE')}
      description={__('TOVAK-MOBILE_REPORT_PLAYER-SUBMIT-REPORT_FAIL_DESC')}
    />
  );
}

export const DoneButton = ({ close }: ReportStepProps) => (
  <Button label={__('BUTTON_DONE')} onPress={close} />
);

export const CloseButton = ({ close }: ReportStepProps) => (
  <Button variant={ButtonVariant.Secondary} label={__('BUTTON_CLOSE')} onPress={close} />
);

const styles = StyleSheet.create({ outcome: { paddingVertical: DimensionSpace.Large } });
