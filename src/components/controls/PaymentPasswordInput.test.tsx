/*
 * Plays one whole round with the keypad and the hidden text field: a full password, its refusal,
 * then a second try.
 */
import { act, fireEvent, render } from '@testing-library/react-native';

import { PaymentPasswordInput } from './PaymentPasswordInput';

test('submits the payment password automatically after the sixth digit', async () => {
  // Keeps the submission pending until the test calls `answer`, so that keys can be pressed in the
  // meantime.
  let answer: (refusal?: string) => void = () => {};
  const submit = jest.fn((_password: string) => new Promise<string | void>((resolve) => (answer = resolve)));
  const { getByLabelText, findByText, queryByText } = render(<PaymentPasswordInput onFilled={submit} />);
  const press = (keys: string) => [...keys].forEach((key) => fireEvent.press(getByLabelText(key)));

  press('129');
  fireEvent.press(getByLabelText('删除'));
  // After the deletion "12" is left, so 6 completes "123456". The 7 comes while the answer is
  // pending and must not count.
  press('34567');
  expect(submit.mock.calls).toEqual([['123456']]);

  await act(async () => answer('支付密码错误'));
  await findByText('支付密码错误');
  // Digits from a hardware keyboard count, other characters are ignored.
  fireEvent.changeText(getByLabelText('支付密码'), '65a4');
  expect(queryByText('支付密码错误')).toBeNull();
  press('321');
  expect(submit).toHaveBeenLastCalledWith('654321');
});
