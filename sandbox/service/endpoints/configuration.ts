import type { LocalServer } from '../../core/LocalServer';
import { notFound, ok } from '../../core/replies';

const SETTINGS = new Map(
  Object.entries({
    service_phone: '400-000-0618',
    service_email: 'help@lumora.example',
    service_website: 'https://www.lumora.example',
  }),
);

/**
 * Adds the endpoint for settings that the staff can change for all apps, such as the phone number of the customer
 * service.
 */
export function addConfigurationEndpoint(server: LocalServer): void {
  server.addEndpoint<'getSystemConfig'>('GET /api/public/config/:key', ({ params }) => {
    const value = SETTINGS.get(params.key!);
    return value === undefined ? notFound('配置不存在') : ok({ value });
  });
}
