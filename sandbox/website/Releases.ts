import type { AndroidVersionConfig } from '../../src/app/update/versionFile';

/** The app version that phones are offered as an update. */
export class Releases {
  newest?: AndroidVersionConfig;
}
