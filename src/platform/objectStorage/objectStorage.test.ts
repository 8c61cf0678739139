import * as settings from '../../config/settings';
import { isTrustedServerUrl } from './objectStorage';

jest.mock('../../config/settings', () => ({
  __esModule: true,
  COS_PUBLIC_DOMAIN: 'storage.example',
  MEDIA_HOSTS: [],
  CHAT_MEDIA_DOMAINS: ['pictures.chat.example'],
  ACCOUNT_API_HOST: 'https://account.lumora.example',
}));

const OWN = 'lumora-1.cos.chengdu.storage.example';

test.each([
  ['the platform’s bucket', OWN, true, true],
  ['a stranger’s bucket', 'watching-2.cos.chengdu.storage.example', true, false],
  ['the platform’s other hosts', 'account.lumora.example', true, true],
  ['the chat service', '1-2.pictures.chat.example', true, true],
  ['anywhere else', 'watching.example', false, false],
])(
  'whether what lies in %s is the platform’s, by the domain alone and by the hosts that are named',
  (_where, host, ...own) => {
    const address = `https://${host}/a.jpg`;
    const byDomain = isTrustedServerUrl(address);
    jest.replaceProperty(settings, 'MEDIA_HOSTS', [OWN]);
    expect([byDomain, isTrustedServerUrl(address)]).toEqual(own);
    jest.restoreAllMocks();
  },
);
