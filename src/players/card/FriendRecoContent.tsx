/*
 * Shows what a user and a player have in common: country and language, then the games both have.
 * The lines come ready in the invite context; for each shared game the product is looked up here
 * to get its title and logo. A part without data is left out.
 */
import { observer } from 'mobx-react-lite';
import { getAssetForPlayerDetails, useProductInfo } from '#/data/products/productInfo';
import { __ } from '#/i18n/translate';
import type { InviteContext, SharedEntitlement } from '#/social/recommendations/InviteContext';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { GameBoxContainer, GameBoxRow, GameBoxSubtitleRow, GameBoxTitleRow } from '../games/GameBox';

/** What added to the code of a capital letter gives its regional indicator; two of them are a flag. */
const REGIONAL_INDICATOR_OFFSET = 127397;

/** The flag of a two-letter country code and a blank; nothing for anything else. */
export function getFlagEmoji(code = ''): string {
  // A missing code arrives as the empty default and ends here too, so the caller can put the
  // result before the country name without a check.
  if (code.length !== 2) return '';
  // For 'us', upper-cased to 'US', the codes 85 and 83 become 127482 and 127480, the two
  // indicators that are drawn as the US flag. Upper-casing matters, as the offset fits capitals.
  const points = Array.from(code.toUpperCase(), (letter) => REGIONAL_INDICATOR_OFFSET + letter.charCodeAt(0));
  return `${String.fromCodePoint(...points)} `;
}

/** Why the user may get on with a player. */
export function FriendRecoContent({ context }: { context: InviteContext }) {
  // Country and language are shown as a pair: if one is missing, the whole block is dropped, flag
  // included.
  const { localizedInstallCountry, localizedFirstLanguage, telemetryInfo, sharedEntitlements } = context;
  return (
    <>
      {localizedInstallCountry && localizedFirstLanguage && (
        <VStack gap={DimensionSpace.Smallest}>
          <Text bold size={TextSize.Size3} color={CoreColor.TextIconShade} numberOfLines={1}>
            {__('TOVAK-MOBILE_FRIEND-RECO_ACTIONSHEET_LABEL_LOCATION-LANGUAGE')}
          </Text>
          <Text bold numberOfLines={1}>
            {`${getFlagEmoji(telemetryInfo?.location)}${localizedInstallCountry} - ${localizedFirstLanguage}`}
          </Text>
        </VStack>
      )}
      {sharedEntitlements.length > 0 && (
        <GameBoxContainer
          testId="also-plays"
          label={__('TOVAK-MOBILE_FRIEND-RECO_ACTIONSHEET_LABEL_ALSO-PLAYS')}
        >
          {sharedEntitlements.map((entitlement) => (
            <SharedEntitlementGameBox key={entitlement.productId} {...entitlement} />
          ))}
        </GameBoxContainer>
      )}
    </>
  );
}

/**
 * A component of its own because each game needs its own hook call, which a loop in the parent
 * could not make safely for a list of changing length.
 */
const SharedEntitlementGameBox = observer(function SharedEntitlementGameBox({
  productId,
  localizedGameModeName,
}: SharedEntitlement) {
  const { data: product } = useProductInfo(productId);
  const uri = getAssetForPlayerDetails(product?.gameTitleLogo)?.url;
  // No row until the product has loaded, and none for a product without a logo to show.
  if (!uri) return null;
  return (
    <GameBoxRow center imageUri={{ uri }}>
      <GameBoxTitleRow title={product?.title} />
      <GameBoxSubtitleRow subtitle={localizedGameModeName} numberOfLines={2} />
    </GameBoxRow>
  );
});
