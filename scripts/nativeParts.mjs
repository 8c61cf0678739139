// What the phones' own tools would find out late, or the phone at the app's start: whether the native modules fit each
// other. To be run once `npx expo prebuild` has written both projects.
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { gunzipSync } from 'node:zlib';

import { commandLine, pathOf, root, stop } from './prepare.mjs';

/** What goes into an app, as its project will ask for it. */
const partsOf = (platform, folder) =>
  JSON.parse(
    execFileSync(
      ...commandLine(pathOf('expo-modules-autolinking'), ['resolve', '--platform', platform, '--json'], {
        cwd: join(root, folder),
        maxBuffer: Infinity,
      }),
    ),
  );

const faults = [];

for (const { packageName, projects = [] } of partsOf('android', 'android').modules)
  for (const { sourceDir, modules, packages } of projects) {
    // Expo finds what has no module, such as the rules for the network, by the name of its file.
    if (sourceDir.startsWith(join(root, 'modules')) && !modules.length && !packages.length)
      faults.push(`${packageName} would do nothing on Android: see how modules/http-client is found.`);
    // Expo's Gradle plugin refuses modules without a version.
    const build = readFileSync(join(sourceDir, 'build.gradle'), 'utf8');
    if (build.includes('expo-module-gradle-plugin') && !/^version\b/m.test(build))
      faults.push(`${packageName} for Android has no version in its build.gradle.`);
  }

const { modules, extraDependencies } = partsOf('apple', 'ios');

// An app ends at its start when a framework that a package brings ready-made loads another one that nothing brings.
const frameworks = modules
  .map(({ packageName }) => join(root, 'node_modules', packageName, 'prebuilds'))
  .filter((folder) => existsSync(folder))
  .flatMap((folder) => readdirSync(folder, { recursive: true }).map((file) => join(folder, file)))
  .filter((file) => /\.(tar\.gz|xcframework)$/.test(file));
const brought = new Set(['React', 'ReactNativeDependencies', 'hermesvm', 'ExpoModulesJSI']);
for (const file of frameworks) brought.add(basename(file).replace(/\..*/, ''));
if (!frameworks.length) faults.push('No package for iPhones brings frameworks where they are looked for.');
for (const file of frameworks.filter((name) => name.endsWith('.gz')))
  for (const [, name] of gunzipSync(readFileSync(file))
    .toString('latin1')
    .matchAll(/@rpath\/([\w-]+)\.framework\/\1\0/g))
    if (!brought.has(name)) faults.push(`${file} loads ${name}, which nothing brings.`);

// The map's versions are passed over in silence when their list is written otherwise.
for (const name of ['AMapLocation', 'AMapFoundation'])
  if (!extraDependencies.some((pod) => pod.name === name && pod.version))
    faults.push(`${name} for iPhones has no version: see modules/map-versions.`);

if (faults.length) stop([...new Set(faults)].join('\n'));
console.log('The native modules fit each other.');
