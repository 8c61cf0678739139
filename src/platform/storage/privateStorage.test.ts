import { privateStorage } from './privateStorage';
import { storage } from './storage';

const DRAFT = '{"shopName":"老街面馆","idCard":"520115199403072528"}';

it('encrypts a stored draft so that only this installation can read it', async () => {
  await privateStorage.setItem('draft', DRAFT);
  expect(await storage.getItem('draft')).not.toMatch(/idCard|520115199403072528/);
  expect(await privateStorage.getItem('draft')).toBe(DRAFT);

  // Imitates a phone that was restored from a backup: the backup contains this text, but not the secure store with the
  // key.
  const copy = await storage.getItem('draft');
  jest.resetModules();
  const [restored, elsewhere] = await Promise.all([import('./privateStorage'), import('./storage')]);
  await elsewhere.storage.setItem('draft', copy!);
  expect(await restored.privateStorage.getItem('draft')).toBeNull();
});
