import type { LocalServer } from '../core/LocalServer';
import { addAgreementEndpoints } from './endpoints/agreements';
import { addHelpEndpoints } from './endpoints/help';

/** Adds the endpoints for agreements, FAQs, rules and promotion pages. */
export function addEndpoints(server: LocalServer): void {
  addAgreementEndpoints(server);
  addHelpEndpoints(server);
}
