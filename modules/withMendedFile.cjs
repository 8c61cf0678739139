const { readFileSync, renameSync, statSync, writeFileSync } = require('node:fs');
const { withDangerousMod } = require('expo/config-plugins');

/** Mends a file of a package for one platform. `mend` leaves its own work alone, and throws where the file reads otherwise. */
module.exports = (config, platform, file, mend) =>
  withDangerousMod(config, [
    platform,
    (native) => {
      const contents = readFileSync(file, 'utf8');
      const mended = mend(contents);
      if (mended === contents) return native;
      // A new file in the place of the old one, which other projects may share.
      const beside = `${file}.mended`;
      writeFileSync(beside, mended, { mode: statSync(file).mode });
      renameSync(beside, file);
      return native;
    },
  ]);
