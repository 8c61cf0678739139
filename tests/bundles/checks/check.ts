import type { Sandbox } from '../../../sandbox/startSandbox';
import type { PageName } from '../pages';
import type { Phone } from '../Phone';
import type { PhoneKind } from '../reactNativeModules';

export interface Surroundings {
  /** It hasn't started yet: what it has stored or decided can still be changed. */
  phone: Phone;
  sandbox: Sandbox;
  /** Starts the app, and goes to a page on the way that `pages.ts` names. */
  open: (page: PageName) => Promise<void>;
}

interface Check {
  on: PhoneKind;
  /** In the bundle that chats by the chat service's own SDK, for which there is no network. */
  inCloud?: true;
  /** Throws when it doesn't hold. */
  run: (surroundings: Surroundings) => Promise<void>;
}

/** By what holds, in words. */
export type Checks = Record<string, Check>;
