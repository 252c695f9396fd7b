/*
 * Renders the drawer page from observed state: a profile header and actions once there is a user,
 * and a restart prompt that doesn't wait for one. The header follows the player's identifier
 * through presence to a product, and shows a line about the game if one is found. The actions use
 * the drawer's navigation together with that of the screen around it, and reach sheets, dialogs
 * and web pages through hooks.
 */
import type { DrawerContentComponentProps } from '@react-navigation/drawer';
import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { openPage } from '#/base/openPage';
import { ScreenName, SheetId } from '#/base/routeNames';
import { setting } from '#/base/settings';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { useProductInfo } from '#/data/products/productInfo';
import { useUser } from '#/data/user/userState';
import { lantheProductId } from '#/device/productIds';
import { __, __skip } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { developmentServerUrl } from '#/platform/developmentServer';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { PresenceStatusBox } from '#/players/games/PresenceStatus';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import { PlayerInfoOtherIdentities } from '#/players/identity/PlayerIdentity';
import { useFirstOnlinePresence } from '#/players/identity/playerPresence';
import { getPresenceInformationText } from '#/presence/presenceText';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { BaseScreen } from '#/ui/frames/BaseScreen';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { useConfirmModal } from '#/ui/modals/showConfirmModal';
import { Divider } from '#/ui/primitives/Divider';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { ContentRow } from '#/ui/rows/ContentRow';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { AppBackground } from '#/ui/theme/AppBackground';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ToolTip } from '#/ui/tooltips/ToolTip';
import { useUpdatesClient } from '#/updates/UpdatesClient';
import { AccountVersionFooter } from './AccountVersionFooter';
import { useEditAvatar } from './avatar/useEditAvatar';
import { ThemesSheet } from './themes/ThemesSheet';
import { useHandleDrawerPageView } from './useHandleDrawerPageView';
import { useShareUserId } from './useShareUserId';

const FORUM = setting('forum', `${developmentServerUrl}/forum`);

export interface AccountScreenProps {
  /**
   * Supplies closeDrawer for the themes row; openRoute is made from both navigations.
   */
  navigation: DrawerContentComponentProps['navigation'];
  /** Of the screen that holds the drawer. */
  rootNavigation: NavigationProp<ParamListBase>;
}

/** The page of the account drawer: who the user is, and what they can do about it. */
export const AccountScreen = observer(function AccountScreen(navigations: AccountScreenProps) {
  const { data: user } = useUser();
  return (
    <AppBackground>
      <BaseScreen
        isDrawer
        name={ScreenName.Unknown}
        testID={TestIdScreens.account}
        staticFooterContent={<AccountVersionFooter />}
      >
        {user && <AccountProfileHeader tovakPlayerId={user.tovakPlayerId} />}
        {user && <AccountActions {...navigations} />}
        <RestartPrompt />
      </BaseScreen>
    </AppBackground>
  );
});

/**
 * Mounted only when there is a user, so its hooks can count on an identifier and needn't handle a
 * missing one.
 */
const AccountProfileHeader = observer(function AccountProfileHeader({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const editAvatar = useEditAvatar();
  // The data may still be missing. The headline is then rendered empty, while the avatar and its
  // edit button are already there.
  const player = usePlayerInfo(tovakPlayerId).data;
  const presence = useFirstOnlinePresence(tovakPlayerId);
  // A mobile presence asks for no product, so somebody online on a phone gets no line about a
  // game. The hook is called with undefined instead of being skipped, because React needs the same
  // hooks in the same order on every render.
  const { data: product } = useProductInfo(presence?.isMobile ? undefined : presence?.productId);
  // Needs a product that has a title and isn't lantheProductId. With no product this is undefined,
  // for which React renders nothing.
  const isInGame = product?.title && product.productId !== lantheProductId;
  return (
    <VStack center style={styles.header}>
      <View>
        <Avatar tovakPlayerId={tovakPlayerId} size={AvatarSize.Huge} />
        <Button
          isRound
          variant={ButtonVariant.Fab}
          size={ButtonSize.Medium}
          icon={Icons.Pen}
          iconSize={IconSize.Large}
          accessibilityLabel={__('TOVAK-MOBILE_NARRATION_PROFILE_EDIT-AVATAR')}
          testID={TestIdButtons.editAvatar}
          style={styles.edit}
          onPress={editAvatar}
        />
      </View>
      <Headline center size={TextSize.Size3}>
        {player?.displayName}
      </Headline>
      <PlayerInfoOtherIdentities tovakPlayerId={tovakPlayerId} />
      <PresenceStatusBox center presence={presence} textSize={TextSize.Size2} />
      {isInGame && (
        <Text center size={TextSize.Size2} color={CoreColor.TextIconLight}>
          {getPresenceInformationText(presence, product)}
        </Text>
      )}
    </VStack>
  );
});

function AccountActions({ navigation, rootNavigation }: AccountScreenProps) {
  // Only the settings row goes through openRoute. The themes row stays on this screen and closes
  // the drawer itself.
  const openRoute = useHandleDrawerPageView(navigation, rootNavigation, ScreenName.Account);
  const shareId = useShareUserId();
  const confirm = useConfirmModal();
  const sheet = useSheet();
  // The order here is the order on screen. Each icon also serves as the React key of its row, so
  // two rows must not share one.
  const rows = [
    {
      title: __('TOVAK-MOBILE_ACCOUNT_SHARE-ID_CTA'),
      icon: Icons.Share,
      // The haptic comes first and doesn't wait for the sharing. The promise is discarded, so this
      // row doesn't learn how the sharing ended.
      onPress: () => {
        triggerHaptic(HapticFeedbackType.Soft);
        void shareId();
      },
    },
    {
      title: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_THEMES'),
      icon: Icons.Theme,
      // The drawer is asked to close before the sheet is requested, and the sheet doesn't wait
      // until it has closed. The content is passed as a function, so the ThemesSheet element is
      // created when that function is called, not on the press.
      onPress: () => {
        navigation.closeDrawer();
        void sheet.showSheet(SheetId.Themes, () => <ThemesSheet />, { skipBackgroundFade: true });
      },
    },
    {
      title: __('TOVAK-MOBILE_ACCOUNT_SETTINGS_TITLE'),
      icon: Icons.Settings,
      testID: TestIdButtons.settings,
      onPress: () => openRoute(ScreenName.Settings),
    },
  ];
  // The button only opens the dialog. The forum is opened by the handler of the confirm button, so
  // a press on the feedback button alone doesn't leave the app.
  const askForFeedback = () =>
    confirm({
      title: __('TOVAK-MOBILE_FEEDBACK-FORUM_MODAL_HEADER'),
      message: __('TOVAK-MOBILE_FEEDBACK-FORUM_MODAL_BODY'),
      confirmButtonProps: {
        label: __('TOVAK-MOBILE_LEAVE-KINNET_MODAL_CONTINUE'),
        onPress: () => openPage(FORUM),
      },
    });

  // The icon is taken out of each row because it is needed as a key and as an element. What
  // remains is spread onto ContentRow, so a property added to a row becomes a prop there. The last
  // row is found by position: with three rows it is index 2, and a fourth would move the mark
  // without further changes.
  return (
    <VStack gap={DimensionSpace.Medium}>
      <View>
        {rows.map(({ icon, ...row }, index) => (
          <ContentRow
            key={icon}
            {...row}
            isLastItem={index === rows.length - 1}
            onPressIconElement={<Icon name={icon} size={IconSize.Large} />}
          />
        ))}
      </View>
      <ToolTip
        icon={Icons.Feedback}
        title={__('TOVAK-MOBILE_FEEDBACK-INFO-_HEADER')}
        description={__('TOVAK-MOBILE_FEEDBACK-INFO_BODY')}
      >
        <Button
          isInline
          size={ButtonSize.Small}
          label={__('TOVAK-MOBILE_FEEDBACK-INFO_CTA')}
          onPress={askForFeedback}
        />
      </ToolTip>
    </VStack>
  );
}

/**
 * An observer of its own, so that a change in the updates client can render it again without the
 * rest of the page. When no restart is needed it returns null, and the divider disappears with the
 * text and the button.
 */
const RestartPrompt = observer(function RestartPrompt() {
  const updates = useUpdatesClient();
  if (!updates.restartNeeded) return null;
  return (
    <VStack>
      <Divider />
      <Text color={CoreColor.TextColorAccent}>{__skip('You have an update to apply, please restart.')}</Text>
      <Button
        variant={ButtonVariant.Secondary}
        label={__skip('Restart')}
        onPress={() => updates.restartApp()}
      />
    </VStack>
  );
});

/**
 * The edit button is placed against the View around the avatar, not the whole header. Using end
 * instead of right puts it at the left corner in right-to-left layouts.
 */
const styles = StyleSheet.create({
  edit: { position: 'absolute', top: 0, end: 0 },
  header: { marginTop: 48, marginBottom: DimensionSpace.Medium },
});
