/*
 * Runs the browser's AlertHost against the real alert queue and answers alerts by pressing their
 * buttons. Alerts enter through `presentAlert` or the promise-based dialogs, and each test checks
 * which alert is on screen and what its caller receives. Calls that change the queue while the
 * host is mounted mostly run inside `act`, so that it has rendered again before the next check.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { presentAlert } from '../../platform/alerts/alert.web';
import { createDialogOrigin, nameDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { setCurrentPageGetter } from '../../platform/alerts/dialogValidity';
import { rootNavigationRef } from '../../services/navigation/rootNavigationRef';
import { AlertHost } from './AlertHost.web';

// Jest loads the alerts of phones by default, but this test needs the alerts of the browser.
jest.mock('../../platform/alerts/alert', () => jest.requireActual('../../platform/alerts/alert.web'));

const choose = (name: string) => fireEvent.press(screen.getByLabelText(name));

it('shows the next alert only after the user has closed the first one', async () => {
  await render(<AlertHost />);
  // Both alerts are queued before the host renders again, so the second one really has to wait.
  await act(() => {
    presentAlert('付款成功');
    presentAlert('余额不足');
  });
  expect(screen.queryByText('余额不足')).toBeNull();
  await choose('好的');
  expect(screen.getByText('余额不足')).toBeTruthy();
  await choose('好的');
  expect(screen.queryByText('余额不足')).toBeNull();
});

it("shows an alert instead of crashing if the server's message isn't text", async () => {
  await render(<AlertHost />);
  // The casts let an object and an array through the type check, as a malformed response would at
  // runtime.
  await act(() => presentAlert({ code: 1 } as never, ['x'] as never, [{ text: '知道了' }]));
  expect(screen.getByText('提示')).toBeTruthy();
  await choose('知道了');
  expect(screen.queryByText('提示')).toBeNull();
});

it('keeps an alert open until the user presses its only button', async () => {
  const onPress = jest.fn();
  await render(<AlertHost />);
  await act(() => presentAlert('已提交', '', [{ text: '返回', onPress }]));
  // The event climbs from the text to the `onRequestClose` of the surrounding `Modal`.
  await fireEvent(screen.getByText('已提交'), 'requestClose');
  expect(screen.getByText('已提交')).toBeTruthy();
  await choose('返回');
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('已提交')).toBeNull();
});

it('the message 付款成功 closes the question whether to pay', async () => {
  await render(<AlertHost />);
  const payment = nameDialogOrigin('付款', 'payment', createDialogOrigin());
  // Not awaited here: the promise settles only when the question closes, which the next alert
  // brings about.
  const answer = showConfirm(payment, '仍要付款？', '上一笔付款结果未知', { no: '暂不付款' });
  let isRead = false;
  // `void` keeps `act` from waiting for this promise, which stays pending until "好的" is pressed
  // below.
  await act(() => void showAlertAndWait(payment, '付款成功', '').then(() => (isRead = true)));
  expect(await answer).toBe(false);
  expect(isRead).toBe(false);
  await choose('好的');
  expect(isRead).toBe(true);
});

it('answers an open question with "no" when the user leaves its page', async () => {
  let navigationChanges = () => {};
  // Captures the host's listener, so that the test can report a navigation change itself. This has
  // to happen before rendering, because the host subscribes when it mounts.
  jest.spyOn(rootNavigationRef, 'addListener').mockImplementation((_event, listener) => {
    navigationChanges = listener as () => void;
    return () => {};
  });
  setCurrentPageGetter(() => 'exchange');
  await render(<AlertHost />);
  const answer = showConfirm(createDialogOrigin(), '确认兑换', '将花费 380 钻石', { no: '取消' });
  // This alert belongs to no dialog origin. It waits behind the question and must survive the page
  // change.
  await act(() => presentAlert('兑换结果未知'));
  expect(screen.getByText('确认兑换')).toBeTruthy();

  setCurrentPageGetter(() => 'home');
  // A new page alone closes nothing; the host looks for obsolete alerts only when its listener is
  // called.
  await act(() => navigationChanges());
  expect(await answer).toBe(false);
  expect(screen.getByText('兑换结果未知')).toBeTruthy();
});
