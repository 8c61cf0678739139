import type { Platform } from '../core/Platform';
import { talentAssessment } from './endpoints/assessment';
import { talentCentre } from './endpoints/centre';
import { talentSquare } from './endpoints/square';

export { demonstration } from './demonstration';

/** People who earn on those they bring. */
export function endpoints(platform: Platform): void {
  talentAssessment(platform);
  talentCentre(platform);
  talentSquare(platform);
}
