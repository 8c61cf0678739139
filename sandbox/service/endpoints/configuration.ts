import type { Platform } from '../../core/Platform';
import { notFound, ok } from '../../core/replies';

const SETTINGS = new Map(
  Object.entries({
    service_phone: '400-000-0618',
    service_email: 'help@lumora.example',
    service_website: 'https://www.lumora.example',
  }),
);

/** The settings that the platform's staff make for every app. */
export function configuration(platform: Platform): void {
  platform.on<'getSystemConfig'>('GET /api/public/config/:key', ({ params }) => {
    const value = SETTINGS.get(params.key!);
    return value === undefined ? notFound('配置不存在') : ok({ value });
  });
}
