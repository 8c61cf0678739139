import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { showAlert } from '../../platform/alerts/alert.web';
import { AlertHost } from './AlertHost.web';

// Everybody else in the app gets the phone's own; here the browser's is tried.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Until no tap can mean the alert before. */
const read = () => act(() => jest.advanceTimersByTime(600));
const press = (name: string) => fireEvent.press(screen.getByLabelText(name));

it('a double tap closes one alert, and never the next one unread', async () => {
  await render(<AlertHost />);
  await act(() => {
    showAlert('付款成功');
    showAlert('余额不足');
  });
  await press('好的');
  await press('好的');
  expect(screen.getByText('余额不足')).toBeTruthy();
  await read();
  await press('好的');
  expect(screen.queryByText('余额不足')).toBeNull();
});

it('what is no text breaks nothing', async () => {
  await render(<AlertHost />);
  await act(() => showAlert({ code: 1 } as never, ['x'] as never, [{ text: '知道了' }]));
  expect(screen.getByText('提示')).toBeTruthy();
  await read();
  await press('知道了');
  expect(screen.queryByText('提示')).toBeNull();
});

it('one whose only button does something closes only by it', async () => {
  const goOn = jest.fn();
  await render(<AlertHost />);
  await act(() => showAlert('已提交', '', [{ text: '返回', onPress: goOn }]));
  await read();
  await fireEvent(screen.getByText('已提交'), 'requestClose');
  expect(screen.getByText('已提交')).toBeTruthy();
  await press('返回');
  expect(goOn).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('已提交')).toBeNull();
});
