/*
 * Checks the icon and colour chosen for combinations of presence flags, including those where one
 * flag has no effect without another.
 */
import { Icons } from '#/base/icons';
import { CoreColor } from '#/ui/theme/colors';
import { getPresenceIconAndColor } from './presenceIcon';

/**
 * Each case spreads its own flags over these, so it names only those that are true.
 */
const none = { isOnline: false, isMobile: false, isReachable: false, isLantheAway: false };
const { StatusAway, StatusMobile, StatusOffline, StatusOnline } = Icons;

test.each([
  ['no presence', undefined, StatusOffline, CoreColor.StatusOffline],
  [
    'a phone reachable lately',
    { isMobile: true, isReachable: true },
    StatusMobile,
    CoreColor.StatusReachable,
  ],
  ['reachable, but no phone', { isReachable: true }, StatusOffline, CoreColor.StatusOffline],
  ['away without being online', { isLantheAway: true }, StatusOffline, CoreColor.StatusOffline],
  ['online and away', { isOnline: true, isLantheAway: true }, StatusAway, CoreColor.StatusAway],
  ['online on a phone', { isOnline: true, isMobile: true }, StatusMobile, CoreColor.StatusOnline],
  ['online', { isOnline: true }, StatusOnline, CoreColor.StatusOnline],
])('%s', (_, flags, icon, color) => {
  // The && passes undefined on as it is, so the first case tests a missing presence and not one
  // with all flags false.
  expect(getPresenceIconAndColor(flags && { ...none, ...flags })).toEqual({ icon, color });
});
