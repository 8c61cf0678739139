import type { deviceFacts as phoneFacts } from './deviceFacts';

const BROWSERS: [mark: string, name: string][] = [
  ['Edg/', 'Edge'],
  ['Firefox/', 'Firefox'],
  ['Chrome/', 'Chrome'],
  ['Safari/', 'Safari'],
];

const { userAgent } = navigator;

/** A web page only knows the browser and its version, not the device. */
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
