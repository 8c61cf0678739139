import type { LocalServer } from '../core/LocalServer';
import { addConfigurationEndpoint } from './endpoints/configuration';
import { addCustomerServiceEndpoints } from './endpoints/customerService';

/** Adds the customer service, and the settings with its phone number and e-mail address. */
export function addEndpoints(server: LocalServer): void {
  addConfigurationEndpoint(server);
  addCustomerServiceEndpoints(server);
}
