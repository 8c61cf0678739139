import { alerts } from './alerts';
import type { Checks } from './check';
import { cloudChat } from './cloudChat';
import { codes } from './codes';
import { layers } from './layers';
import { media } from './media';
import { place } from './place';
import { questions } from './questions';
import { signIn } from './signIn';
import { touches } from './touches';
import { update } from './update';

/** What must hold on phones beside their pages. Each area has a file of its own. */
export const checks: Checks = {
  ...layers,
  ...touches,
  ...place,
  ...alerts,
  ...codes,
  ...media,
  ...questions,
  ...signIn,
  ...update,
  ...cloudChat,
};
