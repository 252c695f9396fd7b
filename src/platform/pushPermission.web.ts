export type { PushPermission } from './pushPermission';
export {
  checkPushPermission,
  openSystemSettings,
  requestPushPermission,
} from '#standin/shell/pushPermission';
