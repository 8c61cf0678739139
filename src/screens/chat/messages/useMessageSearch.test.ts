/*
 * Runs the search hook against a mocked chat service and compares the snippets it finds. Each case
 * stores one text notice and one order notice, searches for a word and expects the titles of the
 * matching cards.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { IMessage } from '../../../services/chat/IMessage';
import type { ConversationItem } from './useConversationRows';
import { useMessageSearch } from './useMessageSearch';

/**
 * The mock reads this object only when a search asks for messages, so the test can fill it later.
 */
const messagesByUser: Record<string, IMessage[]> = {};
jest.mock('../../../services/chat', () => ({
  imService: { getC2CHistoryMessages: (user: string) => Promise.resolve(messagesByUser[user]) },
}));

const message = (senderId: string, more: Partial<IMessage>): IMessage => ({
  id: senderId,
  type: 'text',
  content: '',
  senderId,
  isMe: false,
  time: '',
  timestamp: 1,
  ...more,
});

// The order number is stored as LM2026, so the lower-case query shows that case is ignored. The
// word "details" occurs in the stored JSON but not on the card, so it must find nothing.
test.each([
  // Shop, amount and order number are shown on the card, so the search finds them.
  ['老街面馆', ['付款成功']],
  ['38.50', ['付款成功']],
  ['已到账', ['付款成功']],
  ['lm2026', ['[消息]']],
  // All cards have these labels, so the search ignores them.
  ['付款商家', []],
  ['details', []],
])('searches notifications by the text on their cards: %s', async (words, found) => {
  const paid = {
    title: '付款成功',
    content: '款项已到账',
    details: [
      { key: '付款商家', value: '老街面馆' },
      { key: '金额', value: '¥38.50' },
    ],
  };
  messagesByUser.vaxo_services = [message('vaxo_services', { content: JSON.stringify(paid) })];
  messagesByUser.vaxo_orders = [message('vaxo_orders', { type: 'order', orderData: { orderId: 'LM2026' } })];
  const rows = Object.keys(messagesByUser).map((userID) => ({ userID }) as ConversationItem);
  const { result } = renderHook(() => useMessageSearch(rows));
  // Waits for the whole search, because the hook publishes its results only after the last
  // conversation.
  await act(() => result.current.search(words));
  expect(result.current.found.map(({ snippet }) => snippet)).toEqual(found);
});
