const compiled = [
  'react-native',
  '@react-native',
  '@react-native-community',
  'expo',
  '@expo',
  '@react-navigation',
  '@gorhom',
  'lottie-react-native',
  'mobx',
  'standard-navigation',
];
const transformIgnorePatterns = [
  `/node_modules/(?!(${compiled.join('|')}))`,
  '/node_modules/react-native-reanimated/plugin/',
  '/node_modules/@react-native/babel-preset/',
];

const moduleNameMapper = {
  '^#/(.*)$': '<rootDir>/src/$1',
  '^#assets/(.*)$': '<rootDir>/assets/$1',
  '^#standin/(.*)$': '<rootDir>/standin/$1',
};

const transform = {
  '\\.[jt]sx?$': ['babel-jest', { caller: { name: 'metro', bundler: 'metro', platform: 'android' } }],
};

module.exports = {
  // Costs nothing when all is well. Journeys take their time, and so does every test on a busy machine.
  testTimeout: 300_000,
  projects: [
    {
      displayName: 'logic',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/{src,standin,proto}/**/*.test.ts'],
      // Node is closer to a browser than to a phone, so the adapters' browser side runs here.
      moduleFileExtensions: ['web.ts', 'web.tsx', 'ts', 'tsx', 'js', 'cjs', 'mjs', 'json', 'node'],
      transform,
      moduleNameMapper: { ...moduleNameMapper, '^react-native$': 'react-native-web' },
      globals: { __DEV__: true },
      transformIgnorePatterns,
    },
    {
      displayName: 'journeys',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/journeys/**/*.journey.ts'],
      transform,
      moduleNameMapper,
      transformIgnorePatterns,
    },
    {
      displayName: 'screens',
      preset: 'jest-expo/android',
      resolver: 'react-native-worklets/jest/resolver',
      setupFiles: ['react-native-gesture-handler/jestSetup'],
      setupFilesAfterEnv: ['<rootDir>/scripts/testSetup.ts'],
      testMatch: ['<rootDir>/{src,standin}/**/*.test.tsx'],
      moduleNameMapper,
      transformIgnorePatterns,
    },
  ],
};
