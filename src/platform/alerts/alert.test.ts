import { Alert, AppState, Platform, type AlertButton, type AlertOptions } from 'react-native';

import { showAlert } from './alert';
import { ask, tell, tellAndWait } from './ask';
import { named, press } from './matter';
import { setPageInFront } from './page';

/** Android lets one stand: the next one closes it. */
let shown:
  { title?: string | null; message?: string | null; buttons: AlertButton[]; options: AlertOptions } | undefined;

beforeEach(() => {
  shown = undefined;
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, buttons = [], options = {}) => {
    const former = shown;
    shown = { title, message, buttons, options };
    former?.options.onDismiss?.();
  });
});

const choose = (name: string) => {
  const { buttons } = shown!;
  shown = undefined;
  buttons.find(({ text }) => text === name)!.onPress!();
};

test('what another one has covered is unread, and comes back with buttons that work', async () => {
  const look = jest.fn();
  let isRead = false;
  void tellAndWait(press(), '上一次提交已经成功', '', [{ text: '去查看', onPress: look }, { text: '知道了' }]).then(
    () => (isRead = true),
  );
  const paid = tellAndWait(press(), '付款成功', '');
  choose('好的');
  await paid;
  expect(isRead).toBe(false);
  expect(shown?.title).toBe('上一次提交已经成功');
  choose('去查看');
  expect(look).toHaveBeenCalledTimes(1);
  await Promise.resolve();
  expect(isRead).toBe(true);
  expect(shown).toBeUndefined();
});

test('a question that what is told has answered means no, and stays away; one about something else stands', async () => {
  const pressed = press();
  const payment = named('付款', 'payment', pressed);
  const refund = ask(pressed, '确认退款', '将退还给消费者', { no: '取消' });
  const answer = ask(payment, '仍要付款？', '上一笔付款结果未知', { no: '暂不付款' });
  tell(payment, '付款成功', '');
  expect(await answer).toBe(false);
  choose('好的');
  expect(shown?.title).toBe('确认退款');
  choose('确定');
  expect(await refund).toBe(true);
  expect(shown).toBeUndefined();
});

test('a covered question whose page has gone meanwhile means no, and stays away', async () => {
  setPageInFront(() => 'exchange');
  const answer = ask(press(), '确认兑换', '将花费 380 钻石', { no: '取消' });
  await Promise.resolve();
  showAlert('新订单', '', [{ text: '去查看', onPress: () => setPageInFront(() => 'orders') }]);
  choose('去查看');
  expect(await answer).toBe(false);
  expect(shown).toBeUndefined();
});

test('success is the last word: a doubt about the same payment stays away, one about another comes back', async () => {
  showAlert('支付确认超时', '', undefined, { about: 'one' });
  showAlert('支付确认超时', '另一笔', undefined, { about: 'another' });
  const paid = tellAndWait(named('', 'one'), '支付成功', '');
  choose('好的');
  await paid;
  expect(shown).toMatchObject({ message: '另一笔' });
  choose('好的');
  expect(shown).toBeUndefined();
});

test('Android draws no alert over another app: people read all when they are back', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.replaceProperty(AppState, 'currentState', 'background');
  const answer = ask(press(), '发送失败', '对方已将你加入黑名单', { yes: '重试', no: '取消' });
  const told = tellAndWait(press(), '登录已失效', '');
  expect(shown).toBeUndefined();

  jest.replaceProperty(AppState, 'currentState', 'active');
  jest.mocked(AppState.addEventListener).mock.lastCall![1]('active');
  expect(shown?.title).toBe('登录已失效');
  choose('好的');
  await told;
  choose('重试');
  expect(await answer).toBe(true);
  expect(shown).toBeUndefined();
});

test('what is told says what it means once people are elsewhere, have begun something else, or are being asked', async () => {
  setPageInFront(() => 'orders');
  const refund = named('订单 1 的退款', 'refund', press());
  const textOf = (matter = refund) => {
    tell(matter, '退款成功', '已退还');
    const text = shown?.message;
    choose('好的');
    return text;
  };
  expect(textOf()).toBe('已退还');
  void ask(named('订单 2 的退款', 'other', press()), '确认退款', '', { no: '取消' });
  expect(textOf()).toBe('订单 1 的退款\n已退还');
  choose('取消');
  const late = named('订单 3 的退款', 'late', press());
  setPageInFront(() => 'home');
  expect(textOf(late)).toBe('订单 3 的退款\n已退还');
  // A film may be called by a whole story.
  expect(textOf(named(`「${'周末的咖啡\n'.repeat(40)}」`, 'film'))?.length).toBeLessThan(60);
  expect(await ask(late, '仍要退款？', '', { no: '取消' })).toBe(false);
  expect(shown).toBeUndefined();
});
