/*
 * Checks the launch of WeChat's mini-program for a payment, and the message that brings the user
 * back. The bridge to WeChat is mocked: `launchMiniProgram` records the path it is given, and
 * `listeners` holds the callbacks that a test calls as WeChat would. The token comes from the
 * sandbox's fake replies, so a test that asks for one sets the reply first.
 */
import { renderHook } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getWechatBridge, type WeChatBridge, type WeChatResponse } from '../../platform/otherApps/wechat';
import { buildAppWechatPayMiniQuery } from './counterMiniQuery';
import {
  attachAppPayBridgeToMiniQuery,
  launchWechatMiniProgramPay,
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY,
} from './payMiniProgram';

jest.mock('../../platform/otherApps/wechat', () => ({ getWechatBridge: jest.fn() }));

const sandbox = sandboxForEachTest();
const listeners = new Set<(response: WeChatResponse) => void>();
const launchMiniProgram = jest.fn(async (_userName: string, _path: string, _type: number) => {});
jest.mocked(getWechatBridge).mockReturnValue({
  launchMiniProgram,
  registerApp: async () => {},
  isWXInstalled: async () => true,
  addListener: (_event, listener) => {
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  },
} as Partial<WeChatBridge> as WeChatBridge);

const setBridgeResponse = (body: object) =>
  sandbox.server.fakeReplies.add({ path: '/user/mini-pay-bridge/create', body });

// The "+" in `share` is escaped, since a bare one would be read as a space, while the space in the
// token becomes "+". The leading slash is dropped. `pay_bridge` comes last because it is new to
// the map; setting `from_app` again leaves it in its place.
test('opens WeChat with the amounts and the token of a counter payment', async () => {
  setBridgeResponse({ success: true, data: { bridge_token: 'bridge 1' } });
  const query = buildAppWechatPayMiniQuery({
    share: 'S+1',
    amountStr: '100.',
    payMode: 'combined',
    couponAmount: 0.125,
    channelAmount: 99.87,
  });
  expect(await attachAppPayBridgeToMiniQuery(query)).toEqual({ ok: true });
  await launchWechatMiniProgramPay({ miniPagePath: `/${WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY}`, query });
  expect(launchMiniProgram.mock.lastCall![1]).toBe(
    'pages/app-wechat-pay/index?share=S%2B1&amount=100.&return_to_app=1&from_app=1&pay_mode=combined' +
      '&coupon_amount=0.13&channel_amount=99.87&pay_bridge=bridge+1',
  );
});

// The second reply succeeds but carries no `bridge_token`, which counts as a failure with the
// default message. The query is changed only after that check.
test.each([
  [{ success: false, message: '请先实名认证' }, '请先实名认证'],
  [{ success: true, data: {} }, '签发支付凭证失败，请稍后重试'],
])("explains why WeChat can't open without a token: %j", async (response, message) => {
  setBridgeResponse(response);
  const query = new Map([['share', 'S']]);
  expect(await attachAppPayBridgeToMiniQuery(query)).toEqual({ ok: false, message });
  expect([...query]).toEqual([['share', 'S']]);
});

// The limit is inclusive and counts the query: "p?s=" takes 4 characters, so 1020 times "x" gives
// 1024. `gone` is null and adds nothing.
test('refuses to open WeChat with a path of more than 1024 characters', async () => {
  const launch = (length: number) =>
    launchWechatMiniProgramPay({
      miniPagePath: 'p',
      query: new Map([
        ['s', 'x'.repeat(length - 'p?s='.length)],
        ['gone', null],
      ] as const),
    });
  await launch(1024);
  expect(launchMiniProgram.mock.lastCall![1]).toHaveLength(1024);
  await expect(launch(1025)).rejects.toThrow('1025/1024');
});

test("recognises WeChat's message that the user returns from the payment page", () => {
  const handleReturn = jest.fn();
  const screen = renderHook(() => useWeChatMiniProgramReturnWhileFocused(handleReturn));
  const answer = (response: Partial<WeChatResponse>) =>
    listeners.forEach((listener) => listener({ type: 'miniProgram', errCode: 0, ...response }));

  const extMsg = '{"scene":"offline_cashier_pay","order_no":987}';
  answer({ type: 'auth', extMsg });
  answer({ errCode: -2, extMsg });
  // Without a readable, non-blank `scene` the message is dropped, and text that isn't JSON must
  // not throw in the listener.
  for (const useless of [undefined, '', '{}', '{"scene":" "}', 'null', '{broken']) answer({ extMsg: useless });
  expect(handleReturn).not.toHaveBeenCalled();

  answer({ extMsg });
  expect(handleReturn).toHaveBeenCalledWith({ scene: 'offline_cashier_pay', order_no: 987 });
  screen.unmount();
  expect(listeners.size).toBe(0);
});
