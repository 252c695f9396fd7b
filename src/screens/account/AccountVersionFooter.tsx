/*
 * Shows the version, build number and hash under the configuration buttons. Builds that aren't
 * production get an integration mark, and builds that aren't store builds also list their
 * experiments.
 */
import { observer } from 'mobx-react-lite';
import { useExperiments } from '#/data/experiments/experimentsState';
import { AppConfigButtons } from '#/dev/AppConfigButtons';
import { buildInfo } from '#/device/buildInfo';
import { isProductionBuild, useIsProductionStoreBuild } from '#/device/environment';
import { __, __skip } from '#/i18n/translate';
import { appVersion } from '#/platform/appVersion';
import { useTolva } from '#/state';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

export const AccountVersionFooter = observer(function AccountVersionFooter() {
  // The mark and the experiment list hang on separate tests, so either can appear without the
  // other.
  const isIntegration = !isProductionBuild(useTolva());
  // Each entry is both the text and the React key of its line, so the entries must be distinct.
  const experiments = useExperiments().toDebugInfo();
  const isStoreBuild = useIsProductionStoreBuild();
  const { buildNumber, hash } = buildInfo;
  // Equal values are shown once: '57' and '57' give '57', while '2.1' and '57' give '2.1 - 57'.
  const version = appVersion === buildNumber ? buildNumber : `${appVersion} - ${buildNumber}`;
  return (
    <VStack center gap={DimensionSpace.None} style={{ paddingBottom: DimensionSpace.Larger }}>
      <AppConfigButtons />
      <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
        {__('TOVAK-MOBILE_ACCOUNT_APP-VERSION')}
      </Text>
      <Text center size={TextSize.Size2} color={CoreColor.TextIconLight}>
        {`${version} (${hash})${isIntegration ? __skip(' [INTEGRATION]') : ''}`}
      </Text>
      {!isStoreBuild && experiments.length > 0 && (
        <>
          <Text>{__skip('Enabled Experiments:')}</Text>
          {experiments.map((experiment) => (
            <Text key={experiment} size={TextSize.Size2} color={CoreColor.TextIconShade}>
              {experiment}
            </Text>
          ))}
        </>
      )}
    </VStack>
  );
});
