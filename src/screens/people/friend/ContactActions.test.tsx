import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { setMerchantInfoBatch } from '../../../services/chat/merchantCache';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { ContactProfile } from '../../../services/people/contactProfile';
import { OpenChatButton } from './ContactActions';

jest.mock('../../../services/navigation/useAppNavigation');

test.each([
  ['owner-1', '花溪牛肉粉（云栖店）', 'https://cdn/shop.jpg'],
  ['friend-1', '许佳宁', 'https://cdn/person.jpg'],
])('opens a chat with the name of the friend, or of their shop: %s → %s', async (userId, nickname, faceUrl) => {
  const popTo = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ popTo } as never);
  setMerchantInfoBatch({ 'owner-1': { store_name: '花溪牛肉粉（云栖店）', store_avatar: 'https://cdn/shop.jpg' } });
  render(<OpenChatButton contact={{ userId, name: '许佳宁', picture: 'https://cdn/person.jpg' } as ContactProfile} />);
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  fireEvent.press(screen.getByText('发送消息'));
  expect(popTo).toHaveBeenCalledWith('SingleChat', { userId, nickname, faceUrl });
});
