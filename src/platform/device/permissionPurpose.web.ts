import { createStore } from 'zustand/vanilla';

import type { PermissionPurpose } from './permissionPurpose';

/** Always empty: browsers ask for permissions in their own words. */
export const shownPermissionPurpose = createStore<PermissionPurpose | undefined>(() => undefined);
