/*
 * Gives the account request one faked reply at a time and checks the store twice: while no account
 * is known, and after the sandbox's real one has been loaded. In each row, null means that the
 * store must stay empty.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { store } from '../../store/store';
import { refreshConsumerAccount } from './consumerAccount';
import { login, logout } from './session';

const sandbox = sandboxForEachTest();
const known = () => store.getState().user.consumerAccount;

beforeEach(async () => {
  // Signing out empties the known account, so `isFirst` is true at the first refresh.
  await logout();
  const lin = sandbox.server.users.findByPhone('13800000001')!;
  await login(sandbox.server.users.createToken(lin), { phone: lin.profile.phone });
});

test.each([
  ['refusal because there is no account', { body: { success: false, message: '账户不存在' } }, { coupon_balance: 0 }],
  ['success without an account', { body: { success: true, data: null } }, { coupon_balance: 0 }],
  ['server error', { status: 503 }, null],
  ['failure to load the account', { body: { success: false, message: '获取账户信息失败' } }, null],
  ['busy server', { body: { success: false, message: '系统繁忙，请稍后再试' } }, null],
  ['too many requests', { status: 429, body: { message: 'Too Many Requests' } }, null],
])(
  'shows a coupon balance of 0 only if the server says that the user has no account: %s',
  async (_what, response, expected) => {
    const { fakeReplies } = sandbox.server;
    fakeReplies.add({ path: '/user/consumer-account', ...response });
    await refreshConsumerAccount();
    if (expected) expect(known()).toMatchObject(expected);
    else expect(known()).toBeNull();

    // Without the fake, the real account arrives, and its positive balance can't be confused with
    // the zeros from before.
    fakeReplies.clear();
    await refreshConsumerAccount();
    const real = known();
    expect(real?.coupon_balance).toBeGreaterThan(0);
    fakeReplies.add({ path: '/user/consumer-account', ...response });
    await refreshConsumerAccount();
    // `toBe` compares identity, so even an account with equal values would fail.
    expect(known()).toBe(real);
  },
);
