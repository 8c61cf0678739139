/*
 * Adds the endpoints for looking up cities and those of the imitated map.
 */
import type { LocalServer } from '../core/LocalServer';
import { addCityEndpoints } from './endpoints/cities';
import { addMapEndpoints } from './endpoints/map';

export function addEndpoints(server: LocalServer): void {
  addCityEndpoints(server);
  addMapEndpoints(server);
}
