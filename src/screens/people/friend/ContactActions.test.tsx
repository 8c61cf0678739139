/*
 * Checks which name and picture the chat button passes to the chat screen. Both cases render the
 * same contact details and differ only in the user id, so the result depends on whether a shop is
 * stored for that id.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { setMerchantInfoBatch } from '../../../services/chat/merchantCache';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { ContactProfile } from '../../../services/people/contactProfile';
import { OpenChatButton } from './ContactActions';

jest.mock('../../../services/navigation/useAppNavigation');

test.each([
  ["shows the shop's name above a chat with its owner", 'owner-1', '花溪牛肉粉（云栖店）', 'https://cdn/shop.jpg'],
  ["shows the friend's name above a chat", 'friend-1', '许佳宁', 'https://cdn/person.jpg'],
])('%s', async (_title, userId, nickname, faceUrl) => {
  const popTo = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ popTo } as never);
  // Only owner-1 gets a shop, so friend-1 has to fall back to the contact's own name and picture.
  setMerchantInfoBatch({ 'owner-1': { store_name: '花溪牛肉粉（云栖店）', store_avatar: 'https://cdn/shop.jpg' } });
  render(<OpenChatButton contact={{ userId, name: '许佳宁', picture: 'https://cdn/person.jpg' } as ContactProfile} />);
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  fireEvent.press(screen.getByText('发送消息'));
  expect(popTo).toHaveBeenCalledWith('SingleChat', { userId, nickname, faceUrl });
});
