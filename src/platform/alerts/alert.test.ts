/*
 * Drives the alert queue through a fake `Alert.alert` that closes the open alert when another one
 * appears. `shown` holds the alert on the screen, and `choose` presses one of its buttons, which
 * lets the queue bring up the next. The tests check which alerts come back, which are dropped, and
 * how the promises of the questions resolve. The presses have to follow the order of the queue,
 * newest alert first.
 */
import { Alert, AppState, Platform, type AlertButton, type AlertOptions } from 'react-native';

import { presentAlert } from './alert';
import { createDialogOrigin, nameDialogOrigin } from './dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from './dialogs';
import { setCurrentPageGetter } from './dialogValidity';

/** Android shows one alert at a time: the next one closes it. */
let shown:
  { title?: string | null; message?: string | null; buttons: AlertButton[]; options: AlertOptions } | undefined;

beforeEach(() => {
  shown = undefined;
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, buttons = [], options = {}) => {
    const former = shown;
    shown = { title, message, buttons, options };
    // By now the queue regards the new alert as the shown one. So this call puts the covered alert
    // back in the queue, or cancels it if it is obsolete.
    former?.options.onDismiss?.();
  });
});

const choose = (name: string) => {
  const { buttons } = shown!;
  // Cleared before the press, because the press may show the next alert at once. Otherwise the
  // fake would report the answered alert as covered, and it would be queued again.
  shown = undefined;
  buttons.find(({ text }) => text === name)!.onPress!();
};

test('shows an alert again after another alert has covered it', async () => {
  const look = jest.fn();
  let isRead = false;
  void showAlertAndWait(createDialogOrigin(), '上一次提交已经成功', '', [
    { text: '去查看', onPress: look },
    { text: '知道了' },
  ]).then(() => (isRead = true));
  const paid = showAlertAndWait(createDialogOrigin(), '付款成功', '');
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

test('the message 付款成功 closes the question whether to pay again', async () => {
  const origin = createDialogOrigin();
  const payment = nameDialogOrigin('付款', 'payment', origin);
  const refund = showConfirm(origin, '确认退款', '将退还给消费者', { no: '取消' });
  const answer = showConfirm(payment, '仍要付款？', '上一笔付款结果未知', { no: '暂不付款' });
  // The message has the same origin id as the question, `payment`, so the question is answered
  // with no. The refund question has another origin and comes back.
  showAlert(payment, '付款成功', '');
  expect(await answer).toBe(false);
  choose('好的');
  expect(shown?.title).toBe('确认退款');
  choose('确定');
  expect(await refund).toBe(true);
  expect(shown).toBeUndefined();
});

test("doesn't show a question again if the user has left its page", async () => {
  setCurrentPageGetter(() => 'exchange');
  const answer = showConfirm(createDialogOrigin(), '确认兑换', '将花费 380 钻石', { no: '取消' });
  await Promise.resolve();
  // The button's own action runs before the queue looks for the next alert, so the page has
  // already changed when the question is checked.
  presentAlert('新订单', '', [{ text: '去查看', onPress: () => setCurrentPageGetter(() => 'orders') }]);
  choose('去查看');
  expect(await answer).toBe(false);
  expect(shown).toBeUndefined();
});

test('the message 支付成功 discards an earlier warning about the same payment', async () => {
  presentAlert('支付确认超时', '', undefined, { originId: 'one' });
  // Both warnings have the same title, so only the message shows which one is left.
  presentAlert('支付确认超时', '另一笔', undefined, { originId: 'another' });
  const paid = showAlertAndWait(nameDialogOrigin('', 'one'), '支付成功', '');
  choose('好的');
  await paid;
  expect(shown).toMatchObject({ message: '另一笔' });
  choose('好的');
  expect(shown).toBeUndefined();
});

test('on Android, delays alerts until the user returns to the app', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.replaceProperty(AppState, 'currentState', 'background');
  const answer = showConfirm(createDialogOrigin(), '发送失败', '对方已将你加入黑名单', { yes: '重试', no: '取消' });
  const told = showAlertAndWait(createDialogOrigin(), '登录已失效', '');
  expect(shown).toBeUndefined();

  jest.replaceProperty(AppState, 'currentState', 'active');
  // Replacing the property informs nobody, so the listener is called by hand. The newest alert
  // appears first, and the older question follows.
  jest.mocked(AppState.addEventListener).mock.lastCall![1]('active');
  expect(shown?.title).toBe('登录已失效');
  choose('好的');
  await told;
  choose('重试');
  expect(await answer).toBe(true);
  expect(shown).toBeUndefined();
});

test('names the order in a refund message if the user has opened another page', async () => {
  setCurrentPageGetter(() => 'orders');
  const refund = nameDialogOrigin('订单 1 的退款', 'refund', createDialogOrigin());
  const textOf = (origin = refund) => {
    showAlert(origin, '退款成功', '已退还');
    const text = shown?.message;
    choose('好的');
    return text;
  };
  expect(textOf()).toBe('已退还');
  // While a question about another refund is open, the bare text would be ambiguous, so the
  // message names its order.
  void showConfirm(nameDialogOrigin('订单 2 的退款', 'other', createDialogOrigin()), '确认退款', '', { no: '取消' });
  expect(textOf()).toBe('订单 1 的退款\n已退还');
  // The message only covered the question, which is back on the screen and has to be answered.
  choose('取消');
  const late = nameDialogOrigin('订单 3 的退款', 'late', createDialogOrigin());
  setCurrentPageGetter(() => 'home');
  expect(textOf(late)).toBe('订单 3 的退款\n已退还');
  // Videos can have very long titles, which dialogs shorten.
  expect(textOf(nameDialogOrigin(`「${'周末的咖啡\n'.repeat(40)}」`, 'film'))?.length).toBeLessThan(60);
  // The origin was created on `orders` and the user is now on `home`, so the answer is no without
  // any press.
  expect(await showConfirm(late, '仍要退款？', '', { no: '取消' })).toBe(false);
  expect(shown).toBeUndefined();
});
