/*
 * Shows the signed-in user's small avatar as a button that opens the account drawer, and nothing
 * while the user isn't known.
 */
import { DrawerActions, useNavigation } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useUser } from '#/data/user/userState';
import { __ } from '#/i18n/translate';
import { Pressable } from '#/ui/controls/Pressable';
import { TestIdTabs } from '#/ui/testIds';
import { AvatarSize, AvatarWithLoading } from './Avatar';

/** The user's own picture, once it is known, opens the account drawer. */
export const AccountButton = observer(function AccountButton() {
  // The drawer action travels up from here to a navigator that handles it, so the button has to
  // sit somewhere inside a drawer.
  const navigation = useNavigation();
  const { data: user } = useUser();
  if (!user) return null;
  return (
    <Pressable
      activeOpacity={0.6}
      accessibilityRole="button"
      accessibilityLabel={__('TOVAK-MOBILE_NARRATION_PROFILE_VIEW-DETAIL')}
      testID={TestIdTabs.account}
      onPress={() => navigation.dispatch(DrawerActions.openDrawer())}
    >
      <AvatarWithLoading tovakPlayerId={user.tovakPlayerId} size={AvatarSize.Small} />
    </Pressable>
  );
});
