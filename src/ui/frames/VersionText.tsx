/*
 * Shows the app version with the kind of build, then the bundle's number and hash, as centred
 * lines, with a marker line on top while the development service is in use.
 */
import { buildInfo } from '#/device/buildInfo';
import { isProductionBuild, isUsingDevservice } from '#/device/environment';
import { __skip } from '#/i18n/translate';
import { appVersion } from '#/platform/appVersion';
import { useTolva } from '#/state';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { CoreColor } from '../theme/colors';
import { TextSize } from '../theme/scales';

/** Which app and which script bundle is running. */
export function VersionText() {
  const tolva = useTolva();
  const build = isProductionBuild(tolva) ? 'Production' : 'Integration';
  // A marker that does not apply is `false`, which React draws as nothing. The text doubles as the
  // list key, so no two lines may be equal.
  const lines = [
    isUsingDevservice(tolva) && '[DEV SERVICE]',
    `v.${appVersion} ${build}`,
    `Bundle: ${buildInfo.buildNumber} (${buildInfo.hash})`,
  ];
  return (
    <VStack gap={0}>
      {lines.map(
        (line) =>
          line && (
            <Text key={line} center size={TextSize.Size4} color={CoreColor.TextIconShade}>
              {__skip(line)}
            </Text>
          ),
      )}
    </VStack>
  );
}
