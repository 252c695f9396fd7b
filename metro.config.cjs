const { existsSync } = require('node:fs');
const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

/** What libraries bring along and the built page never uses: it is empty there. Each costs a start 20 KB or more. */
const leftOutOfThePage = [
  // Ways to come and go; the app only fades. The linter knows as well.
  ...['Bounce', 'Flip', 'Lightspeed', 'Pinwheel', 'Roll', 'Rotate', 'Slide', 'Stretch', 'Zoom'].flatMap(
    (name) => [
      `react-native-reanimated/lib/module/layoutReanimation/defaultAnimations/${name}.js`,
      `react-native-reanimated/lib/module/layoutReanimation/web/animation/${name}.web.js`,
    ],
  ),
  // Animated lists, and with them all of the browser's own lists.
  'react-native-reanimated/lib/module/component/FlatList.js',
  // A phone's side of animations that are told like those of CSS.
  'react-native-reanimated/lib/module/css/native',
  // Shapes moved by a list of transforms instead of a text.
  'react-native-svg/lib/module/lib/extract/extractTransform.js',
  // Compares versions during development.
  'react-native-reanimated/scripts/validate-worklets-version.js',
  // Gestures as they were before pointer events.
  'react-native-gesture-handler/lib/module/web_hammer',
  // Files of many messages.
  '@bufbuild/protobuf/dist/esm/wire/size-delimited.js',
].map((path) => join(__dirname, 'node_modules', path));

const moved = leftOutOfThePage.filter((path) => !existsSync(path));
if (moved.length) throw new Error(`Libraries have moved what the page leaves out:\n${moved.join('\n')}`);

const config = getDefaultConfig(__dirname);
// A build variable's value stands in the modules that read it: another value makes them anew.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);
config.resolver.assetExts.push('woff2');
config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  const isLeftOut =
    platform === 'web' &&
    !context.dev &&
    found.type === 'sourceFile' &&
    leftOutOfThePage.some((path) => found.filePath.startsWith(path));
  return isLeftOut ? { type: 'empty' } : found;
};
// A module runs when it is first used: the first screen needs less than half of them.
config.transformer.getTransformOptions = () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

module.exports = config;
