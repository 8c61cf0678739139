import type { Sandbox } from '../../../sandbox/startSandbox';
import type { PageName } from '../pages';
import type { Phone } from '../Phone';
import type { PhoneKind } from '../reactNativeModules';

export interface CheckParts {
  /** The app hasn't started yet, so a check can still change the phone's storage and permissions. */
  phone: Phone;
  sandbox: Sandbox;
  /** Starts the app and opens a page in the way that `pages.ts` describes. */
  openPage: (page: PageName) => Promise<void>;
}

interface Check {
  kind: PhoneKind;
  /** Use the bundle with the vendor's chat SDK. The SDK's servers can't be reached here. */
  usesCloudChat?: true;
  /** Throws an error if the check fails. */
  run: (parts: CheckParts) => Promise<void>;
}

/** Each key describes what the check expects. */
export type Checks = Record<string, Check>;
