import type { Checks } from './check';
import { layers } from './layers';

/** What must hold on phones beside their pages. Each area has a file of its own. */
export const checks: Checks = { ...layers };
