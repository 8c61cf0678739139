/*
 * Presses through the sheet over a small list that prints its days as JSON, so that each step
 * shows in this text or in the calls to the two mocks. The steps build on one another within a
 * single render.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { usePeriod } from '../../hooks/usePeriod';
import { showAlert } from '../../platform/alerts/alert';
import { PeriodSheet } from './PeriodSheet';

jest.mock('../../platform/alerts/alert', () => ({ showAlert: jest.fn() }));

const onClose = jest.fn();

function List() {
  const period = usePeriod(['all']);
  return (
    <>
      <Text>{JSON.stringify(period.days())}</Text>
      <PeriodSheet visible clears of={period} missing="请选择两个日期" onClose={onClose} />
    </>
  );
}

const press = (label: string | RegExp) => fireEvent.press(screen.getByLabelText(label));

test('one day alone is refused with words, twice the same one is a range, and cleared days stay open to a choice', () => {
  // Month 11 is December. Today is also the sheet's latest day, so the pressed days, the 10th to
  // the 15th, all lie before it.
  jest.useFakeTimers({ now: new Date(2026, 11, 24) });
  render(<List />);
  press(/12月15日/);
  press('确定');
  expect(showAlert).toHaveBeenCalledWith('提示', '请选择两个日期');
  expect(onClose).not.toHaveBeenCalled();

  // The refused day is still held as the first one, so this press fills the last.
  press(/12月15日/);
  press('确定');
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(screen.getByText('{"first":"2026-12-15","last":"2026-12-15"}')).toBeTruthy();

  press('清除');
  expect(screen.getByText('{}')).toBeTruthy();
  expect(onClose).toHaveBeenCalledTimes(1);
  press(/12月10日/);
  press(/12月12日/);
  press('确定');
  expect(screen.getByText('{"first":"2026-12-10","last":"2026-12-12"}')).toBeTruthy();
});
