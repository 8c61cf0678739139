// Checks whether the native modules fit each other. Otherwise only the first build for a phone would show it, or a
// crash at the app's start. Run it after `npx expo prebuild`.
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { gunzipSync } from 'node:zlib';

import { commandLine, exitWithMessage, root, toolPath } from './prepare.mjs';

/** Returns the native modules that Expo would link into the app. */
const resolveNativeModules = (platform, folder) =>
  JSON.parse(
    execFileSync(
      ...commandLine(toolPath('expo-modules-autolinking'), ['resolve', '--platform', platform, '--json'], {
        cwd: join(root, folder),
        maxBuffer: Infinity,
      }),
    ),
  );

const faults = [];

for (const { packageName, projects = [] } of resolveNativeModules('android', 'android').modules)
  for (const { sourceDir, modules, packages } of projects) {
    // Expo finds an Android package without a module by its file name, such as the one in modules/http-client. If it
    // doesn't find the file, it links nothing, and reports no error.
    if (sourceDir.startsWith(join(root, 'modules')) && !modules.length && !packages.length)
      faults.push(`Expo finds no native code of ${packageName} for Android: see how modules/http-client is found.`);
    // Expo's Gradle plugin rejects modules without a version.
    const build = readFileSync(join(sourceDir, 'build.gradle'), 'utf8');
    if (build.includes('expo-module-gradle-plugin') && !/^version\b/m.test(build))
      faults.push(`${packageName} for Android has no version in its build.gradle.`);
  }

const { modules, extraDependencies } = resolveNativeModules('apple', 'ios');

// Some packages come with compiled frameworks. The app crashes at its start if one of them loads a framework that no
// package provides.
const frameworks = modules
  .map(({ packageName }) => join(root, 'node_modules', packageName, 'prebuilds'))
  .filter((folder) => existsSync(folder))
  .flatMap((folder) => readdirSync(folder, { recursive: true }).map((file) => join(folder, file)))
  .filter((file) => /\.(tar\.gz|xcframework)$/.test(file));
const provided = new Set(['React', 'ReactNativeDependencies', 'hermesvm', 'ExpoModulesJSI']);
for (const file of frameworks) provided.add(basename(file).replace(/\..*/, ''));
if (!frameworks.length)
  faults.push("Found no compiled frameworks for iPhones in the packages' folders named prebuilds.");
for (const file of frameworks.filter((name) => name.endsWith('.gz')))
  for (const [, name] of gunzipSync(readFileSync(file))
    .toString('latin1')
    .matchAll(/@rpath\/([\w-]+)\.framework\/\1\0/g))
    if (!provided.has(name)) faults.push(`${file} loads ${name}, which no package contains.`);

// Expo silently ignores the versions of the map's pods if their list has a wrong format.
for (const name of ['AMapLocation', 'AMapFoundation'])
  if (!extraDependencies.some((pod) => pod.name === name && pod.version))
    faults.push(`${name} for iPhones has no version: see modules/map-versions.`);

if (faults.length) exitWithMessage([...new Set(faults)].join('\n'));
console.log('The native modules are compatible.');
