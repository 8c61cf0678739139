/*
 * Tests the region picker through what a user sees and presses: rows and buttons are found by
 * their labels, and the result is read from the two mocked callbacks. The first test uses the
 * built-in table, the others pass small ones. All tests share the mocks, so their calls are
 * cleared before each one.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

// Imported here so that the test doesn't have to wait until the picker loads this large table.
import '../../services/location/chinaRegionData';

import { RegionPicker } from './RegionPicker';

const onConfirm = jest.fn();
const onClose = jest.fn();
beforeEach(() => jest.clearAllMocks());

const tap = (name: string) => fireEvent.press(screen.getByLabelText(name));
const confirm = () => tap('确定');

it('lets the user choose a province, city and district', async () => {
  await render(<RegionPicker visible onClose={onClose} onConfirm={onConfirm} initProvince="贵州省" />);
  // Has to wait, since even a table that is already loaded reaches the picker through a promise.
  await screen.findByText('城市 (9)');
  await confirm();
  expect(onConfirm).not.toHaveBeenCalled();

  await tap('贵阳市');
  await tap('云岩区');
  await tap('搜索区域');
  await fireEvent.changeText(screen.getByPlaceholderText('搜索区域'), ' 花 ');
  // The search hides the selected district but doesn't deselect it, as the confirmed names show.
  expect(screen.queryByText('云岩区')).toBeNull();
  await confirm();
  expect(onConfirm).toHaveBeenCalledWith('贵州省', '贵阳市', '云岩区');
  expect(onClose).toHaveBeenCalled();
});

it('clears the district when the user chooses another city', async () => {
  const data = { 贵州省: { 贵阳市: ['云岩区'], 仙桃市: [] } };
  await render(
    <RegionPicker
      visible
      data={data}
      onClose={onClose}
      onConfirm={onConfirm}
      initProvince="贵州省"
      initCity="贵阳市"
      initDistrict="云岩区"
    />,
  );
  await tap('仙桃市');
  expect(screen.queryByText(/区县/)).toBeNull();
  await confirm();
  expect(onConfirm).toHaveBeenCalledWith('贵州省', '仙桃市', '');

  // Pressing the selected province again clears it, which also removes the city column.
  await tap('贵州省');
  expect(screen.queryByText('仙桃市')).toBeNull();
});

it('lets the user choose a city and district without a province', async () => {
  const data = { 贵阳市: { 贵阳市: ['云岩区'] }, 安顺市: { 安顺市: [] } };
  await render(<RegionPicker visible mode="city-district" data={data} onClose={onClose} onConfirm={onConfirm} />);
  await tap('安顺市');
  expect(screen.getByText('该城市暂无区域数据')).toBeTruthy();
  await tap('贵阳市');
  await tap('云岩区');
  await confirm();
  expect(onConfirm).toHaveBeenCalledWith('', '贵阳市', '云岩区');
});
