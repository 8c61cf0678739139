/*
 * Checks the delayed phone call of `ShopInfo`: the number is still loading when the user passes
 * the slider, and may arrive after the page has lost focus.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { SlideVerify } from '../../components/controls/SlideVerify';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { ShopInfo } from './ShopInfo';
import type { ShopPublicDetail } from './useShopDetail';

jest.mock('expo-video', () => ({}));
jest.mock('../../services/navigation/useAppNavigation');

/**
 * Has no phone, so the number can only come from `loadDetail`.
 */
const SHOP = { id: '1', name: '花溪牛肉粉', rating: 4.8, distance: 1, sales: 1, image: '', isGold: false };

test.each([
  [true, ['tel:085185512345']],
  [false, []],
])('calls the shop only if its page is still open when the number has loaded: %s', async (isFocused, called) => {
  jest.useFakeTimers();
  jest.mocked(useAppNavigation).mockReturnValue({ isFocused: () => isFocused } as ReturnType<typeof useAppNavigation>);
  const opened = jest.spyOn(Linking, 'openURL').mockReset().mockResolvedValue();
  const loadDetail = jest
    .fn()
    .mockResolvedValue({ success: true, data: { contact_phone: '0851-85512345' } as ShopPublicDetail });
  render(<ShopInfo loading shop={SHOP} detail={undefined} loadDetail={loadDetail} />);
  fireEvent.press(screen.getByText('电话联系'));
  // The query fails unless exactly one slider is rendered, so the closed certificate dialog must
  // not render its own.
  await act(async () => screen.UNSAFE_getByType(SlideVerify).props.onVerifySuccess());
  // The expected link has no hyphen although the loaded number has one: it is removed after
  // `ShopInfo` has passed the number on.
  expect(opened.mock.calls.flat()).toEqual(called);
});
