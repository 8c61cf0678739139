/*
 * Checks the date range sheet together with the real period filter, by pressing days and buttons
 * and reading the filter's days from the screen. The first test covers confirming and clearing,
 * the second what happens to an existing range when each press applies at once.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { usePeriodFilter } from '../../hooks/usePeriodFilter';
import { presentAlert } from '../../platform/alerts/alert';
import { DateRangeSheet } from './DateRangeSheet';

// Replaced so that the test can check the message without opening an alert.
jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

const onClose = jest.fn();

/**
 * Prints the filter's days as JSON, which makes the hook's state visible to the tests. `props`
 * come last and can override the defaults.
 */
function List(props: Partial<React.ComponentProps<typeof DateRangeSheet>>) {
  const period = usePeriodFilter(['all']);
  return (
    <>
      <Text>{JSON.stringify(period.days())}</Text>
      <DateRangeSheet
        visible
        hasClearButton
        filter={period}
        missingDaysMessage="请选择两个日期"
        onClose={onClose}
        {...props}
      />
    </>
  );
}

const press = (label: string | RegExp) => fireEvent.press(screen.getByLabelText(label));

test('asks for a second date if the user has chosen only one', () => {
  // Months count from 0, so this is 24 December.
  jest.useFakeTimers({ now: new Date(2026, 11, 24) });
  render(<List />);
  press(/12月15日/);
  press('确定');
  expect(presentAlert).toHaveBeenCalledWith('提示', '请选择两个日期');
  expect(onClose).not.toHaveBeenCalled();

  // The first press set the first day only. The same day again becomes the last day, which gives a
  // range of one day.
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

test.each([
  ['two new days replace both', {}, [/12月12日/, /12月15日/], '12', '15'],
  ['one new day replaces both', {}, [/12月8日/], '08', undefined],
  ['a new first day', {}, [/开始日期/, /12月7日/], '07', '10'],
  ['a new last day', {}, [/结束日期/, /12月12日/], '05', '12'],
  ['a new last day, after opening the sheet for it', { initialEnd: 'last' }, [/12月12日/], '05', '12'],
] as const)('changes the selected dates when the user taps other days: %s', (_what, opened, presses, first, last) => {
  jest.useFakeTimers({ now: new Date(2026, 11, 24) });
  render(
    <List appliesImmediately allowsOpenEnd initialRange={{ first: '2026-12-05', last: '2026-12-10' }} {...opened} />,
  );
  presses.forEach(press);
  const day = (date?: string) => date && `2026-12-${date}`;
  // `JSON.stringify` leaves out an undefined `last`, so a single new day is expected as
  // `{"first":"2026-12-08"}`.
  expect(screen.getByText(JSON.stringify({ first: day(first), last: day(last) }))).toBeTruthy();
});
