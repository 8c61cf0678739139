import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { DEFAULT_CONTACTS } from '../../config/settings';
import { ensureUrlScheme, fetchContactInfo, removeUrlScheme } from './contactInfo';

const sandbox = sandboxForEachTest();

test('a contact that the platform does not tell is the default one, and one that it empties stays empty', async () => {
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({ path: '/api/public/config/service_phone', status: 500 });
  fakeReplies.add({ path: '/api/public/config/service_website', body: { success: true, data: { value: null } } });
  expect(await fetchContactInfo()).toEqual({
    phone: DEFAULT_CONTACTS.phone,
    email: 'help@lumora.example',
    website: '',
  });
});

test.each([
  ['www.lumora.example', 'www.lumora.example', 'https://www.lumora.example'],
  ['http://lumora.example/help', 'lumora.example/help', 'http://lumora.example/help'],
])('the web site %s is shown without its scheme and opens with one', (website, name, address) => {
  expect([removeUrlScheme(website), ensureUrlScheme(website)]).toEqual([name, address]);
});
