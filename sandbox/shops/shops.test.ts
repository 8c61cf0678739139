import { apiService } from '../../src/api/ApiService';
import { TOKEN_KEY } from '../../src/api/core/sessionKeys';
import { secureStorage } from '../../src/platform/storage/secureStorage';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { cityNamed } from '../location/divisions';
import { shopOwnedBy } from './shopList';

const sandbox = sandboxForEachTest();

test('a shop that its owner has closed stands in no list until it opens again', async () => {
  const owner = sandbox.platform.people.withUuid('person-chen')!;
  await secureStorage.setItem(TOKEN_KEY, sandbox.platform.people.signIn(owner));
  const { name } = shopOwnedBy('person-chen')!.row;
  const { latitude, longitude, id } = cityNamed('贵阳')!;
  const isListed = async () => {
    const { data } = await apiService.getNearbyShops({ latitude, longitude, cityId: id, limit: 100 });
    return data!.some((shop) => shop.name === name);
  };
  const listed = [await isListed()];
  for (const isOpen of [false, true]) {
    await apiService.updateMerchantOpenStatus(isOpen);
    listed.push(await isListed());
  }
  expect(listed).toEqual([true, false, true]);
});
