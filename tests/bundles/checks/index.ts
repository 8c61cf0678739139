import { alerts } from './alerts';
import type { Checks } from './check';
import { cloudChat } from './cloudChat';
import { layers } from './layers';
import { location } from './location';
import { media } from './media';
import { permissionPurpose } from './permissionPurpose';
import { photoCodes } from './photoCodes';
import { signIn } from './signIn';
import { touches } from './touches';
import { update } from './update';

/** What phones must do besides opening their pages. Each area has its own file. */
export const checks: Checks = {
  ...layers,
  ...touches,
  ...location,
  ...alerts,
  ...photoCodes,
  ...media,
  ...permissionPurpose,
  ...signIn,
  ...update,
  ...cloudChat,
};
