import { createRequire } from 'node:module';

/** Which phone the tests run as: an iPhone, unless `PHONE=android`. */
const platform = process.env.PHONE ?? 'ios';

/** With `CHAT=cloud`, phones chat by the chat service's own SDK, for which a fake stands in. */
const isCloudChat = process.env.CHAT === 'cloud';
if (isCloudChat) process.env.EXPO_PUBLIC_CHAT_SDK_APP_ID = '1';

const preset = createRequire(import.meta.url)('jest-expo/jest-preset');
const [, babelOptions] = preset.transform['\\.[jt]sx?$'];
const caller = { ...babelOptions.caller, platform };

// Each worker gets a port for its local platform; the address is known before the app's settings load. They stay below
// those that the system gives to outgoing connections.
process.env.SANDBOX_FIRST_PORT ??= String(20_000 + (process.pid % 1_000) * 12);

// Where the app's users are.
process.env.TZ = 'Asia/Shanghai';

export default {
  preset: platform === 'android' ? 'jest-expo/android' : 'jest-expo',
  testEnvironment: '<rootDir>/tests/environment.cjs',
  // With `<rootDir>` before the braces, none would match on Windows: the `\` between them would take their meaning away.
  testMatch: ['**/{src,sandbox,modules}/**/*.test.{ts,tsx}'],
  transform: {
    // Code that the app loads later, with `import()`, comes through `require` here.
    '\\.[jt]sx?$': ['babel-jest', { ...babelOptions, caller, plugins: ['@babel/plugin-transform-dynamic-import'] }],
  },
  // The list of phones comes as ES modules, which the preset doesn't know.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((each) =>
    each.replace('(?!(', '(?!(@shopify/flash-list|'),
  ),
  moduleNameMapper: {
    '^lucide/.*': '<rootDir>/tests/noDrawing.ts',
    ...(isCloudChat && { '^@tencentcloud/chat$': '<rootDir>/tests/cloudChat/sdk.ts' }),
  },
  // Only what hangs runs into it, not what waits its turn on a busy machine.
  testTimeout: 60_000,
  // Nor does a busy machine end its workers in a second.
  openHandlesTimeout: 10_000,
  // As on a phone: without what its engine lacks, and with what the app brings along for it.
  setupFiles: ['<rootDir>/tests/engineGaps.js', '<rootDir>/public/olderEngines.js', '<rootDir>/tests/addresses.ts'],
  setupFilesAfterEnv: ['<rootDir>/tests/phone.ts'],
};
