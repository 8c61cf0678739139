import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export const configurationApi = (request: Request) => ({
  /** Returns a public setting of the server, such as "service_phone". */
  getSystemConfig: (key: string, platform: 'all' | 'life' | 'buz' = 'all') =>
    request<{ value: string }>(`/api/public/config/${pathSegment(key)}`, { method: 'GET', params: { platform } }),

  getSystemConfigs: (query?: object) => request('/api/public/configs', { method: 'GET', params: query }),
});
