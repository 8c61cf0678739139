/*
 * Runs the picker's hook against fake map replies, from the typed text to the address passed to
 * the mocked `returnChoice`. A search starts only after a pause in typing, so the tests wait for
 * `results` before they choose one.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { useMapPicker } from './useMapPicker';

/**
 * Jest moves `jest.mock` above this line, and its factory may use outer variables only if their
 * names start with `mock`.
 */
const mockReturnChoice = jest.fn();
jest.mock('../../hooks/useChooserScreen', () => ({ useReturnChoice: () => ({ returnChoice: mockReturnChoice }) }));

const sandbox = sandboxForEachTest();

const REGION = { pname: '贵州省', cityname: '贵阳市', adname: '云岩区', location: '106.63,26.65' };
const RESTAURANT = { ...REGION, name: '老凯里酸汤鱼', address: '省府路55号' };
/**
 * Without a street, the name is used, but 云岩区 is already in the address. So `isOnlyRegion` is
 * true, and the nearest place is selected instead.
 */
const DISTRICT = { ...REGION, name: '云岩区', address: [] };
const NEIGHBOUR = { ...REGION, name: '一树药业', address: '省府路53号', distance: '9' };

/**
 * Without the permission, the hook doesn't locate the phone, so places load only after a search or
 * a choice.
 */
const renderPicker = () =>
  renderHook(() =>
    useMapPicker({ compact: false, isPermitted: false, onPermissionRefused: () => {}, onMove: () => {} }),
  );

test.each([
  ['a restaurant', RESTAURANT, '省府路55号'],
  ['a district, with its nearest street', DISTRICT, '省府路53号'],
])('returns the address of the search result that the user taps: %s', async (_what, place, street) => {
  sandbox.server.fakeReplies.add({ path: '/v3/place/text', body: { status: '1', pois: [place] } });
  sandbox.server.fakeReplies.add({ path: '/v3/place/around', body: { status: '1', pois: [NEIGHBOUR] } });
  const { result } = renderPicker();
  act(() => result.current.changeText(place.name));
  await waitFor(() => expect(result.current.results).not.toEqual([]));
  act(() => result.current.chooseResult(result.current.results.find(({ name }) => name === place.name)!));
  await waitFor(() => expect(result.current.nearby.map(({ name }) => name)).toContain(NEIGHBOUR.name));
  act(result.current.confirm);
  expect(mockReturnChoice).toHaveBeenLastCalledWith(
    expect.objectContaining({ address: `贵州省贵阳市云岩区${street}` }),
  );
});

it("after a new search, the button 确定 doesn't return the place that was chosen before", async () => {
  sandbox.server.fakeReplies.add({ path: '/v3/place/text', body: { status: '1', pois: [RESTAURANT] } });
  const { result } = renderPicker();
  const search = async () => {
    act(() => result.current.changeText(RESTAURANT.name));
    // Confirms during the typing pause, when the text differs from the searched text. In the
    // second search, the restaurant is still selected but mustn't be returned.
    act(result.current.confirm);
    await waitFor(() => expect(result.current.results).not.toEqual([]));
  };
  await search();
  act(() => result.current.chooseResult(result.current.results[0]!));
  mockReturnChoice.mockClear();
  await search();
  act(result.current.confirm);
  expect(mockReturnChoice).not.toHaveBeenCalled();

  // Clearing the text ends the search, so the earlier selection can be confirmed again.
  act(() => result.current.changeText(''));
  act(result.current.confirm);
  expect(mockReturnChoice).toHaveBeenCalledTimes(1);
});
