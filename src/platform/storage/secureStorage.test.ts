/*
 * Checks whether a secret left in the secure store survives the first read after a start, which
 * depends on whether the normal storage still holds the device ID.
 */
import type { secureStorage as imported } from './secureStorage';

/** Starts the app with the data that is still on the phone from before. */
async function startWith(plain: Record<string, string>, secure: Record<string, string>): Promise<typeof imported> {
  // `secureStorage` remembers secrets in module variables, so a new start needs new modules. The
  // imports must come after this.
  jest.resetModules();
  const [{ storage }, SecureStore] = await Promise.all([import('./storage'), import('expo-secure-store')]);
  for (const [key, value] of Object.entries(plain)) await storage.setItem(key, value);
  for (const [key, value] of Object.entries(secure)) await SecureStore.setItemAsync(key, value);
  return (await import('./secureStorage')).secureStorage;
}

it('restores the session token after a restart', async () => {
  const storage = await startWith({ '@life:deviceId': 'phone-1' }, { '.life.token': 'kept' });
  expect(await storage.getItem('@life:token')).toBe('kept');
});

it('ignores the old session token after the app was installed again', async () => {
  const storage = await startWith({}, { '.life.token': 'left behind', '.life.im_token': 'left behind' });
  expect(await storage.getItem('@life:token')).toBeNull();
  await storage.setItem('@life:im_token', 'new');
  // `setItem` has remembered the value, so this read doesn't run the cleanup.
  expect(await storage.getItem('@life:im_token')).toBe('new');
});
