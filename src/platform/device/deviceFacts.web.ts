import type { deviceFacts as phoneFacts } from './deviceFacts';

const BROWSERS: [mark: string, name: string][] = [
  ['Edg/', 'Edge'],
  ['Firefox/', 'Firefox'],
  ['Chrome/', 'Chrome'],
  ['Safari/', 'Safari'],
];

const { userAgent } = navigator;

/** A page only knows which browser it is in. */
export const deviceFacts: typeof phoneFacts = {
  type: 'unknown',
  platformVersion: '',
  name: null,
  brand: BROWSERS.find(([mark]) => userAgent.includes(mark))?.[1] ?? 'Web',
  model: '浏览器',
  osVersion: /(?:Chrome|Firefox|Version)\/(\d+)/.exec(userAgent)?.[1] ?? 'unknown',
  appVersion: null,
  uniqueId: async () => null,
  androidId: () => null,
  ipAddress: async () => '',
};
