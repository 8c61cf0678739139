/*
 * Checks each host twice: first judged by its domain, then with `MEDIA_HOSTS` naming only the
 * app's own bucket. The last two values of a row are the expected answers in that order.
 */
import * as settings from '../../config/settings';
import { isTrustedServerUrl } from './objectStorage';

// `__esModule` makes the namespace import this very object, so a property replaced in the test
// also changes for `isTrustedServerUrl`.
jest.mock('../../config/settings', () => ({
  __esModule: true,
  COS_PUBLIC_DOMAIN: 'storage.example',
  MEDIA_HOSTS: [],
  CHAT_MEDIA_DOMAINS: ['pictures.chat.example'],
  ACCOUNT_API_HOST: 'https://account.lumora.example',
}));

const OWN = 'lumora-1.cos.chengdu.storage.example';

test.each([
  ["the app's own bucket", OWN, true, true],
  ["another company's bucket", 'watching-2.cos.chengdu.storage.example', true, false],
  ["the app's other servers", 'account.lumora.example', true, true],
  ['the chat service', '1-2.pictures.chat.example', true, true],
  ['an unknown website', 'watching.example', false, false],
])('downloads chat files without a tap only from trusted servers: %s', (_where, host, ...own) => {
  const address = `https://${host}/a.jpg`;
  const byDomain = isTrustedServerUrl(address);
  jest.replaceProperty(settings, 'MEDIA_HOSTS', [OWN]);
  expect([byDomain, isTrustedServerUrl(address)]).toEqual(own);
  jest.restoreAllMocks();
});
