import { act, renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { useMapPicker } from './useMapPicker';

const mockAnswer = jest.fn();
jest.mock('../../hooks/useChooserScreen', () => ({ useReturnChoice: () => ({ returnChoice: mockAnswer }) }));

const sandbox = sandboxForEachTest();

const REGION = { pname: '贵州省', cityname: '贵阳市', adname: '云岩区', location: '106.63,26.65' };
const RESTAURANT = { ...REGION, name: '老凯里酸汤鱼', address: '省府路55号' };
const DISTRICT = { ...REGION, name: '云岩区', address: [] };
const NEIGHBOUR = { ...REGION, name: '一树药业', address: '省府路53号', distance: '9' };

const renderPicker = () =>
  renderHook(() =>
    useMapPicker({ compact: false, isPermitted: false, onPermissionRefused: () => {}, onMove: () => {} }),
  );

test.each([
  ['a restaurant', RESTAURANT, '省府路55号'],
  ['a mere district', DISTRICT, '省府路53号'],
])('whoever looks for %s, and taps it, hands over the right place', async (_what, place, street) => {
  sandbox.server.fakeReplies.add({ path: '/v3/place/text', body: { status: '1', pois: [place] } });
  sandbox.server.fakeReplies.add({ path: '/v3/place/around', body: { status: '1', pois: [NEIGHBOUR] } });
  const { result } = renderPicker();
  act(() => result.current.changeText(place.name));
  await waitFor(() => expect(result.current.results).not.toEqual([]));
  act(() => result.current.chooseResult(result.current.results.find(({ name }) => name === place.name)!));
  await waitFor(() => expect(result.current.nearby.map(({ name }) => name)).toContain(NEIGHBOUR.name));
  act(result.current.confirm);
  expect(mockAnswer).toHaveBeenLastCalledWith(expect.objectContaining({ address: `贵州省贵阳市云岩区${street}` }));
});

it('hands nothing over while search results hide what was chosen', async () => {
  sandbox.server.fakeReplies.add({ path: '/v3/place/text', body: { status: '1', pois: [RESTAURANT] } });
  const { result } = renderPicker();
  const search = async () => {
    act(() => result.current.changeText(RESTAURANT.name));
    act(result.current.confirm);
    await waitFor(() => expect(result.current.results).not.toEqual([]));
  };
  await search();
  act(() => result.current.chooseResult(result.current.results[0]!));
  mockAnswer.mockClear();
  await search();
  act(result.current.confirm);
  expect(mockAnswer).not.toHaveBeenCalled();

  act(() => result.current.changeText(''));
  act(result.current.confirm);
  expect(mockAnswer).toHaveBeenCalledTimes(1);
});
