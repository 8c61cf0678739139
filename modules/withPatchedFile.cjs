const { readFileSync, renameSync, statSync, writeFileSync } = require('node:fs');
const { withDangerousMod } = require('expo/config-plugins');

/**
 * Patches a file of an npm package when the native project for `platform` is generated. `patch` must leave a patched
 * file unchanged, and throw if it doesn't recognise the contents.
 */
module.exports = (config, platform, file, patch) =>
  withDangerousMod(config, [
    platform,
    (native) => {
      const contents = readFileSync(file, 'utf8');
      const patched = patch(contents);
      if (patched === contents) return native;
      // Replace the file instead of changing it: other projects may share the old one.
      const newFile = `${file}.mended`;
      writeFileSync(newFile, patched, { mode: statSync(file).mode });
      renameSync(newFile, file);
      return native;
    },
  ]);
