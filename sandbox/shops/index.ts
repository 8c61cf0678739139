/** The shops of all cities, as people find them. */
export { shops as endpoints } from './endpoints/shops';
