/*
 * Tests the shipping sheet from the choice of a carrier to the confirmed parcel. Before each test,
 * the sheet is rendered with a sample order and a carrier is chosen, so the tests start at the
 * choice of the number's source.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { presentAlert } from '../../../platform/alerts/alert';
import { SAMPLE_ORDERS } from './orders';
import { SampleShippingSheet } from './SampleShippingSheet';

// Replaces the alert with a mock that shows nothing, so a test has to call the button's callback
// itself.
jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

const order = SAMPLE_ORDERS[0]!;
const onShipped = jest.fn();
const sheet = (of?: typeof order) => <SampleShippingSheet order={of} onClose={() => {}} onShipped={onShipped} />;
const press = (label: string) => fireEvent.press(screen.getByLabelText(label));
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

beforeEach(() => {
  // The fixed clock has 13 digits, which the pattern for the tracking number below relies on.
  jest.useFakeTimers({ now: 1_766_543_210_123 });
  render(sheet(order));
  press('顺丰速运');
});

test('fills in the tracking number of the newly chosen carrier, not of the previous one', () => {
  press('自动下单');
  wait(1000);
  // Closes the sheet halfway through the 2000 ms. The 5000 ms that follow would let the old timer
  // fire if it were still running.
  screen.rerender(sheet());
  wait(5000);
  screen.rerender(sheet(order));
  press('EMS');
  press('自动下单');
  expect(screen.getByText('正在自动下单，请稍候...')).toBeTruthy();
  wait(2000);
  expect(screen.getByLabelText('物流单号').props.value).toMatch(/^EMS\d{13}$/);
});

test('sends a typed tracking number without the spaces around it', () => {
  press('手动输入单号');
  fireEvent.changeText(screen.getByLabelText('物流单号'), '  ');
  press('确认发货');
  expect(presentAlert).toHaveBeenLastCalledWith('提示', '请输入物流单号');
  fireEvent.changeText(screen.getByLabelText('物流单号'), ' SF2026122301 ');
  press('确认发货');
  const [, message, buttons] = jest.mocked(presentAlert).mock.lastCall!;
  expect(message).toBe('发货成功');
  expect(onShipped).not.toHaveBeenCalled();
  // Stands for the user pressing the alert's button; until then, the parcel must not be reported.
  buttons![0]!.onPress!();
  expect(onShipped).toHaveBeenCalledWith({ logisticsCompany: '顺丰速运', logisticsNumber: 'SF2026122301' });
});
