import { Alert, AppState, Platform, type AlertButton, type AlertOptions } from 'react-native';

import { showAlert } from './alert';
import { ask, tellAndWait } from './ask';
import { setPageInFront } from './page';

/** Android lets one stand: the next one closes it. */
let shown: { title: string; message?: string; buttons: AlertButton[]; options: AlertOptions } | undefined;

beforeEach(() => {
  shown = undefined;
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, buttons = [], options = {}) => {
    const former = shown;
    shown = { title, message, buttons, options };
    former?.options.onDismiss?.();
  });
});

const press = (name: string) => {
  const { buttons } = shown!;
  shown = undefined;
  buttons.find(({ text }) => text === name)!.onPress!();
};

test('what another one has covered is unread, and comes back with buttons that work', async () => {
  const look = jest.fn();
  let isRead = false;
  void tellAndWait('上一次提交已经成功', '', [{ text: '去查看', onPress: look }, { text: '知道了' }]).then(
    () => (isRead = true),
  );
  const paid = tellAndWait('付款成功', '');
  press('好的');
  await paid;
  expect(isRead).toBe(false);
  expect(shown?.title).toBe('上一次提交已经成功');
  press('去查看');
  expect(look).toHaveBeenCalledTimes(1);
  await Promise.resolve();
  expect(isRead).toBe(true);
  expect(shown).toBeUndefined();
});

test('a question that what is told has answered means no, and stays away', async () => {
  const answer = ask('仍要付款？', '上一笔付款结果未知', { no: '暂不付款' });
  void tellAndWait('付款成功', '');
  expect(await answer).toBe(false);
  press('好的');
  expect(shown).toBeUndefined();
});

test('a covered question whose page has gone meanwhile means no, and stays away', async () => {
  setPageInFront(() => 'exchange');
  const answer = ask('确认兑换', '将花费 380 钻石', { no: '取消' });
  await Promise.resolve();
  showAlert('新订单', '', [{ text: '去查看', onPress: () => setPageInFront(() => 'orders') }]);
  press('去查看');
  expect(await answer).toBe(false);
  expect(shown).toBeUndefined();
});

test('success is the last word: a doubt about the same payment stays away, one about another comes back', async () => {
  showAlert('支付确认超时', '', undefined, { about: 'one' });
  showAlert('支付确认超时', '另一笔', undefined, { about: 'another' });
  const paid = tellAndWait('支付成功', '', undefined, 'one');
  press('好的');
  await paid;
  expect(shown).toMatchObject({ message: '另一笔' });
  press('好的');
  expect(shown).toBeUndefined();
});

test('Android draws no alert over another app: people read all when they are back', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.replaceProperty(AppState, 'currentState', 'background');
  const answer = ask('发送失败', '对方已将你加入黑名单', { yes: '重试', no: '取消' });
  const told = tellAndWait('登录已失效', '');
  expect(shown).toBeUndefined();

  jest.replaceProperty(AppState, 'currentState', 'active');
  for (const [, hear] of jest.mocked(AppState.addEventListener).mock.calls) hear('active');
  expect(shown?.title).toBe('登录已失效');
  press('好的');
  await told;
  expect(await answer).toBe(false);
  expect(shown).toBeUndefined();
});
