/*
 * Runs `adaptTargetToRole` against the sandbox server for an agent, a merchant and somebody who is
 * both.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { TOKEN_KEY } from '../../api/core/sessionKeys';
import { secureStorage } from '../../platform/storage/secureStorage';
import { adaptTargetToRole } from './adaptTargetToRole';
import { TYPE_ROUTE_MAP } from './typeRouteMap';

const sandbox = sandboxForEachTest();

// Only the first row makes `isAgentAlone` true. In the second, the shop wins and the merchant's
// screen stays.
test.each([
  ['an agent alone', { isAgent: true, isMerchant: false }, 'BuzAgentWithdrawAccount'],
  ['an agent with a shop', { isAgent: true, isMerchant: true }, 'BuzWithdrawAccount'],
  ['a merchant', { isAgent: false, isMerchant: true }, 'BuzWithdrawAccount'],
])('a notice about a verified transfer opens the account of %s', async (_name, roles, screen) => {
  const { users } = sandbox.server;
  const user = Object.assign(users.findByPhone('13800000001')!, roles);
  // The status calls take no user as an argument, so the stored token has to say whose roles they
  // return.
  await secureStorage.setItem(TOKEN_KEY, users.createToken(user));
  expect(await adaptTargetToRole(TYPE_ROUTE_MAP.buz.corporate_transfer_verify_approved!)).toMatchObject({
    route: 'Buz',
    params: { screen },
  });
});
