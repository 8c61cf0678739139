import { createRequire } from 'node:module';

/** The phone that the unit tests imitate: an iPhone, unless `PHONE=android`. */
const platform = process.env.PHONE ?? 'ios';

/**
 * With `CHAT=cloud`, the app chats through the vendor's SDK, as in a release. A fake replaces the SDK: see
 * tests/cloudChat/.
 */
const isCloudChat = process.env.CHAT === 'cloud';
if (isCloudChat) process.env.EXPO_PUBLIC_CHAT_SDK_APP_ID = '1';

const preset = createRequire(import.meta.url)('jest-expo/jest-preset');
const [, babelOptions] = preset.transform['\\.[jt]sx?$'];
const caller = { ...babelOptions.caller, platform };

// Each Jest worker gets its own port for the local server. The port must be known before the app reads its settings.
// The numbers stay below the range that the operating system uses for outgoing connections.
process.env.SANDBOX_FIRST_PORT ??= String(20_000 + (process.pid % 1_000) * 12);

// The time zone of the app's users.
process.env.TZ = 'Asia/Shanghai';

export default {
  preset: platform === 'android' ? 'jest-expo/android' : 'jest-expo',
  testEnvironment: '<rootDir>/tests/environment.cjs',
  // Don't write `<rootDir>` before the braces: on Windows its path ends with a backslash, which would escape the brace,
  // and no test would match.
  testMatch: ['**/{src,sandbox,modules}/**/*.test.{ts,tsx}'],
  transform: {
    // Jest can't run `import()`, so the plugin turns it into `require`.
    '\\.[jt]sx?$': ['babel-jest', { ...babelOptions, caller, plugins: ['@babel/plugin-transform-dynamic-import'] }],
  },
  // FlashList is published as ES modules, which the preset doesn't transform by itself.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((each) =>
    each.replace('(?!(', '(?!(@shopify/flash-list|'),
  ),
  moduleNameMapper: {
    '^lucide/.*': '<rootDir>/tests/noDrawing.ts',
    ...(isCloudChat && { '^@tencentcloud/chat$': '<rootDir>/tests/cloudChat/sdk.ts' }),
  },
  // Long enough for a busy machine: only a test that hangs reaches this timeout.
  testTimeout: 60_000,
  // A busy machine needs more than a second to stop its Jest workers.
  openHandlesTimeout: 10_000,
  // Imitate a phone's JavaScript engine: `engineGaps.js` removes what the engine lacks, `phonePolyfills.js` adds the
  // app's own polyfills.
  setupFiles: ['<rootDir>/tests/engineGaps.js', '<rootDir>/src/app/phonePolyfills.js', '<rootDir>/tests/addresses.ts'],
  setupFilesAfterEnv: ['<rootDir>/tests/phone.ts'],
};
