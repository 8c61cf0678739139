/*
 * Calls the operations named in the call tables against the local sandbox server and compares each
 * request that arrives with the expected one. The tables are merged into one, where each entry
 * holds the arguments, the expected request as text and the expected body. The key of an entry
 * selects the operation to call, so it must match the name of an export or of a function in
 * `apiService`.
 */
import type { LoggedRequest } from '../../sandbox/core/LocalServer';
import { accountCalls } from '../../tests/apiCalls/account';
import { baseCalls } from '../../tests/apiCalls/base';
import { businessCalls } from '../../tests/apiCalls/business';
import type { CallTable } from '../../tests/apiCalls/CallTable';
import { mallCalls } from '../../tests/apiCalls/mall';
import { moneyCalls } from '../../tests/apiCalls/money';
import { talentCalls } from '../../tests/apiCalls/talents';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { secureStorage } from '../platform/storage/secureStorage';
import { apiService } from './ApiService';
import { TOKEN_KEY } from './core/sessionKeys';
import * as categories from './mall/categories';
import * as materials from './mall/materials';
import * as merchantGoods from './mall/merchantGoods';
import * as merchantMall from './mall/merchantMall';
import * as shopGoods from './mall/shopGoods';

/** All hosts have the same address in this test. The beginning of the path tells them apart. */
jest.mock('../config/settings', () => {
  const settings = jest.requireActual('../config/settings');
  // With this, `/product/goods-categories` on the mall host is requested as
  // `/mall/product/goods-categories`, so a call to the wrong host fails the comparison.
  const named = (host: string) => `${settings.ACCOUNT_API_HOST}/${host}`;
  return {
    ...settings,
    ACCOUNT_API_HOST: named('account'),
    BASE_API_HOST: named('base'),
    HELP_API_HOST: named('help'),
    MALL_API_HOST: named('mall'),
  };
});

const table: CallTable = {
  ...accountCalls,
  ...moneyCalls,
  ...businessCalls,
  ...baseCalls,
  ...talentCalls,
  ...mallCalls,
};

/**
 * Spreading copies only the own enumerable properties of `apiService`. Where two sources share a
 * name, the later one wins.
 */
const operations = { ...apiService, ...categories, ...materials, ...merchantGoods, ...merchantMall, ...shopGoods };

const sandbox = sandboxForEachTest();

beforeEach(async () => {
  await secureStorage.setItem(TOKEN_KEY, 'token');
  // Stops the clock, so that a value taken from the time is the same in each run.
  jest.spyOn(Date, 'now').mockReturnValue(1000);
});
afterEach(() => jest.restoreAllMocks());

/**
 * A GET for `/mall/x` with the query `page=1` and a token becomes `GET mall/x?page=1`. The values
 * are not encoded again.
 */
const asWritten = ({ method, path, query, token }: LoggedRequest) => {
  const fields = Object.entries(query).map(([name, value]) => `${name}=${value}`);
  // Without query fields the array has one element, so `join` adds no question mark.
  const address = [path.slice(1), ...(fields.length > 0 ? [fields.join('&')] : [])].join('?');
  return `${method} ${address}${token ? '' : ' without token'}`;
};

test.each(Object.entries(table))(
  'sends a request with the path, parameters and body that the server expects: %s',
  async (name, [args, request, body]) => {
    const operation = operations[name as keyof CallTable] as (...args: unknown[]) => Promise<unknown>;
    await operation(...args);
    // Compares the whole log, so a second request fails the test just as a missing one does.
    expect(sandbox.server.requests.map(asWritten)).toEqual([request]);
    expect(sandbox.server.requests[0]?.body).toEqual(body);
  },
);
