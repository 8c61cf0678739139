import type { AndroidVersionConfig } from '../../src/app/update/versionFile';

/** The newest version of the app, which the server offers to phones as an update. */
export class Releases {
  newest?: AndroidVersionConfig;
}
