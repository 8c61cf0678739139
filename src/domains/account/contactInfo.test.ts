/*
 * Checks how contact details fall back when the server fails or has no value, and how a website
 * address is split into a shown and an opened form.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { DEFAULT_CONTACTS } from '../../config/settings';
import { ensureUrlScheme, fetchContactInfo, removeUrlScheme } from './contactInfo';

const sandbox = sandboxForEachTest();

test('shows the default phone number of customer service if loading it fails', async () => {
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({ path: '/api/public/config/service_phone', status: 500 });
  // A successful reply with a null value counts as left empty on the server, so the result is ''
  // and not the default.
  fakeReplies.add({ path: '/api/public/config/service_website', body: { success: true, data: { value: null } } });
  expect(await fetchContactInfo()).toEqual({
    phone: DEFAULT_CONTACTS.phone,
    email: 'help@lumora.example',
    website: '',
  });
});

// The first case has no scheme and gets https. The second keeps its http and its path.
test.each([
  ['www.lumora.example', 'www.lumora.example', 'https://www.lumora.example'],
  ['http://lumora.example/help', 'lumora.example/help', 'http://lumora.example/help'],
])('shows the address of the website without https://: %s → %s', (website, name, address) => {
  expect([removeUrlScheme(website), ensureUrlScheme(website)]).toEqual([name, address]);
});
