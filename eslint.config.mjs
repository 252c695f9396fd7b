import reactHooks from 'eslint-plugin-react-hooks';
import tseslint from 'typescript-eslint';

/** Rooms of src/ from the ground up; each may use those below it and its neighbours on the same floor. */
const floors = [
  ['platform'],
  ['base', 'proto'],
  ['schema', 'streams'],
  ['state'],
  ['bridge', 'device'],
  ['i18n', 'net', 'telemetry', 'overlays'],
  ['data'],
  ['push'],
  ['friends', 'updates'],
  ['presence'],
  ['social', 'rtm'],
  ['ui'],
  ['players'],
  ['screens', 'puzzles', 'dev'],
  ['app'],
];

const floorRules = floors.flatMap((rooms, floor) => {
  const above = floors.slice(floor + 1).flat();
  const message = `${rooms.join(' and ')} may not use rooms above: declare what is needed here, fill it there.`;
  return {
    files: rooms.map((room) => `src/${room}/**`),
    ignores: ['**/*.test.*'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            ...(above.length ? [{ regex: `^#/(${above.join('|')})(/|$)`, message }] : []),
            {
              regex: '^#standin/',
              message: 'The product does not know the world that stands in for the outside.',
            },
          ],
        },
      ],
    },
  };
});

const limitedLibraries = {
  files: ['src/**', 'index.ts'],
  ignores: ['src/ui/controls/Pressable.tsx', '**/*.test.*'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          // A press that bypasses the kit's Pressable could act on what has only just come under the finger.
          {
            regex: '^react-native(-gesture-handler)?$',
            importNamePattern: '^(Pressable|Touchable.*|.*Button)$',
            message: "Take Pressable from '#/ui/controls/Pressable', or a control made of it.",
          },
          {
            regex: '^react-native-reanimated$',
            importNamePattern: '^(Bounce|Flip|LightSpeed|Pinwheel|Roll|Rotate|Slide|Stretch|Zoom)(In|Out)',
            message: 'The built page leaves it out: see metro.config.cjs.',
          },
        ],
      },
    ],
  },
};

/** `lib` in tsconfig.json names the language's editions that phones know. They lack these parts of them. */
const missingOnPhones = {
  files: ['src/**', 'index.ts'],
  ignores: ['**/*.web.*', '**/*.test.*'],
  rules: {
    'no-restricted-properties': [
      'error',
      { property: 'toSorted', message: "The phones' engine lacks it: sort a copy." },
    ],
    'no-restricted-globals': [
      'error',
      { name: 'FinalizationRegistry', message: "The phones' engine lacks it." },
    ],
  },
};

export default tseslint.config(
  { ignores: ['dist', 'node_modules', '.expo', 'src/proto', '**/*.cjs'] },
  ...tseslint.configs.recommendedTypeChecked,
  reactHooks.configs.flat.recommended,
  {
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: { attributes: false } }],
    },
  },
  {
    // Plain scripts have no types that would catch a misspelt name.
    files: ['**/*.mjs'],
    extends: [tseslint.configs.disableTypeChecked],
    languageOptions: { globals: { console: false, process: false, document: false } },
    rules: { 'no-undef': 'error' },
  },
  ...floorRules,
  limitedLibraries,
  missingOnPhones,
  { files: ['src/platform/**/*.web.ts'], rules: { '@typescript-eslint/no-restricted-imports': 'off' } },
);
