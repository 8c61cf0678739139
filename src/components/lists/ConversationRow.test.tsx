/*
 * Checks the avatar of a chat row without a picture.
 */
import { render, screen } from '@testing-library/react-native';

import { ConversationRow } from './ConversationRow';

test('shows a whole emoji instead of a missing profile picture if the name begins with it', () => {
  // 🌸 takes two UTF-16 units, so `name[0]` would be only half of it.
  render(<ConversationRow name="🌸小花" text="到楼下了" time="刚刚" />);
  expect(screen.getByText('🌸')).toBeTruthy();
});
