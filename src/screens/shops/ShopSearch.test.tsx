/*
 * Checks that a shop search on Android reaches the server even when locating is difficult: once
 * when only the less accurate request finds a position, and once when no request answers at all.
 * The keyword comes from the screen's parameters, but it must still be submitted, since it only
 * fills the field.
 */
import Geolocation from '@react-native-community/geolocation';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { PermissionsAndroid, Platform } from 'react-native';

import { apiService } from '../../api/ApiService';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { ShopSearch } from './ShopSearch';

jest.mock('expo-video', () => ({}));
jest.mock('../../services/navigation/useParams');
jest.mock('../../services/navigation/useAppNavigation');

test('finds nearby shops on an Android phone without a GPS signal', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
  const coords = { latitude: 39.908, longitude: 116.397, accuracy: 20 } as GeolocationCoordinates;
  // Requests for high accuracy fail with code 3, a timeout. The search can thus only get these
  // coordinates through a second request without that option.
  jest.mocked(Geolocation.getCurrentPosition).mockImplementation((found, failed, options) => {
    if (options?.enableHighAccuracy) failed?.({ code: 3, message: 'timeout' } as GeolocationPositionError);
    else found({ coords } as GeolocationPosition);
  });
  jest.mocked(useAppNavigation).mockReturnValue({} as ReturnType<typeof useAppNavigation>);
  jest.mocked(useParams).mockReturnValue({ initialKeyword: '咖啡' });
  const search = jest.spyOn(apiService, 'searchShops').mockResolvedValue({ success: true, data: [] });
  render(<ShopSearch />);
  fireEvent(screen.getByPlaceholderText('全站搜索店铺（名称/地址）'), 'submitEditing');
  await waitFor(() => expect(search).toHaveBeenCalled());
  // One decimal place allows a difference of less than 0.05, so 39.908 matches 39.9.
  expect(search.mock.lastCall![0].latitude).toBeCloseTo(39.9, 1);
});

test("searches for shops although an Android phone can't be located", async () => {
  jest.useFakeTimers();
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
  // Neither callback is ever called, so only the app's own time limit can end the wait.
  jest.mocked(Geolocation.getCurrentPosition).mockImplementation(() => {});
  jest.mocked(useAppNavigation).mockReturnValue({} as ReturnType<typeof useAppNavigation>);
  jest.mocked(useParams).mockReturnValue({ initialKeyword: '咖啡' });
  // The first test has spied on the same method. Without clearing, its recorded call could satisfy
  // the assertion below.
  const search = jest.spyOn(apiService, 'searchShops').mockClear().mockResolvedValue({ success: true, data: [] });
  render(<ShopSearch />);
  fireEvent(screen.getByPlaceholderText('全站搜索店铺（名称/地址）'), 'submitEditing');
  // The first step reaches the time limit for locating. Only when React has rendered the resulting
  // position does the short delay before the request begin, so the second step needs an `act` of
  // its own.
  for (const ms of [22_000, 1000]) await act(() => jest.advanceTimersByTimeAsync(ms));
  expect(search).toHaveBeenCalled();
});
