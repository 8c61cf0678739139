import type { LocalServer } from '../core/LocalServer';
import { addAssessmentEndpoints } from './endpoints/assessment';
import { addTalentCentreEndpoints } from './endpoints/centre';
import { addTalentSquareEndpoints } from './endpoints/square';

export { addDemoData } from './demoData';

/** Adds the endpoints for talents (达人), who earn on the users they invite. */
export function addEndpoints(server: LocalServer): void {
  addAssessmentEndpoints(server);
  addTalentCentreEndpoints(server);
  addTalentSquareEndpoints(server);
}
