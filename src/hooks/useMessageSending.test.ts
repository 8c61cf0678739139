/*
 * Checks with a store that refuses each message that a failed emoji stays silent at first but
 * raises an alert when it is sent again.
 */
import { act, renderHook } from '@testing-library/react-native';

import { presentAlert } from '../platform/alerts/alert';
import type { ConversationStore } from '../services/chat/store/ConversationStore';
import type { Entry } from '../services/chat/store/entries';
import { useMessageSending } from './useMessageSending';

jest.mock('../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
// Failures are only shown while the conversation is focused.
jest.mock('../services/navigation/useAppNavigation', () => ({ useAppNavigation: () => ({ isFocused: () => true }) }));

test('shows an error if an emoji fails again when the user resends it', async () => {
  // Both calls fail alike, so the different outcome comes from the type that the hook passes on.
  const fail = async () => ({ reason: 'failed' });
  const { result } = renderHook(() => useMessageSending({ send: fail, resend: fail } as unknown as ConversationStore));
  await act(async () => result.current.send({ type: 'emoji', content: '😀' }));
  expect(presentAlert).not.toHaveBeenCalled();
  await act(async () => result.current.resend({ key: 'smile', type: 'emoji' } as Entry));
  expect(presentAlert).toHaveBeenCalledWith('错误', '发送消息失败，请重试');
});
