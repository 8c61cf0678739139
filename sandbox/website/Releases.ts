import type { AndroidVersionConfig } from '../../src/app/update/versionFile';

/** What the version file offers to phones. */
export class Releases {
  newest?: AndroidVersionConfig;
}
