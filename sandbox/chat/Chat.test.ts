/*
 * Tests that a receiver's read position stays right when a failed message is replaced by its
 * resend.
 */
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { Chat, textContent } from './Chat';

const sandbox = sandboxForEachTest();

test('a refused message counts as unread once it has been sent again', () => {
  const chat = sandbox.server.getState(Chat);
  const message = { ...textContent('在吗'), msgID: 'refused', userID: 'person-chen' };
  expect(chat.send('person-lin', message).code).not.toBe(0);
  // The length includes the failed message, so `readCount` becomes 1. Resending must lower it to
  // 0, or the new copy would count as read.
  chat.updateView('person-chen', 'c2c_person-lin', (view, length) => (view.readCount = length));
  chat.contacts.befriend('person-lin', 'person-chen');
  expect(chat.send('person-lin', message).code).toBe(0);
  expect(chat.getConversation('person-chen', 'c2c_person-lin').unreadCount).toBe(1);
});
