export { onNativeEvent, tovakMobileModule } from '#standin/shell/nativeModule';
